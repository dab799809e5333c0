/*
 * Keeps the rebuild data in a list keyed by _idOrder, which is what GetRebuildData compares its
 * grade with.
 */
namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, RebuildData> _arrRebuildData = new(static data => data._idOrder);

    public RebuildData? GetRebuildData(uint grade) => _arrRebuildData.Of(grade);

    [Loads(36, "@rebuild", "Load alchemy.txt failed!")]
    bool LoadRebuilding() => RebuildData.Load(_arrRebuildData);
}
