namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, RightData> _dicRightData = [];
    public readonly Dictionary<uint, CRightType> _dicRightType = [];

    public RightData? GetRightData(uint id) => _dicRightData.GetValueOrDefault(id);

    public CRightType? GetRightType(int id) => _dicRightType.GetValueOrDefault((uint)id);

    /// <summary>Returns a price from the tables after the hero's advantages; the full price while there is no hero.</summary>
    public uint PriceFor(uint price, eAddonEffectType reduced) => Hero?.GetRoleRight().Price(price, reduced) ?? price;

    [Loads(29, "@right", "Load right.txt failed!")]
    bool LoadRights() => RightData.Load(_dicRightData);

    [Loads(44, "@righttype", "Load righttype.txt failed!")]
    bool LoadRightTypes() => CRightType.LoadRigthType(_dicRightType);
}
