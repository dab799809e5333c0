namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, RebuildData> _arrRebuildData = new(static data => data._idOrder);

    public RebuildData? GetRebuildData(uint order) => _arrRebuildData.Of(order);

    [Loads(36, "@rebuild", "Load alchemy.txt failed!")]
    bool LoadRebuilding() => RebuildData.Load(_arrRebuildData);
}
