namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, RightData> _dicRightData = [];
    public readonly Dictionary<uint, CRightType> _dicRightType = [];

    public RightData? GetRightData(uint id) => _dicRightData.GetValueOrDefault(id);

    public CRightType? GetRightType(int id) => _dicRightType.GetValueOrDefault((uint)id);

    /// <summary>A price as the hero's advantages make it, to the nearest whole: a tenth less of one thing is still one. The plain price while there is no hero.</summary>
    public uint PriceFor(uint price, eAddonEffectType reduced) =>
        Hero is { } hero ? (uint)decimal.Ceiling((decimal)hero.GetRoleRight().Effect(1f, reduced) * price - .5m) : price;

    [Loads(29, "@right", "Load right.txt failed!")]
    bool LoadRights() => RightData.Load(_dicRightData);

    [Loads(44, "@righttype", "Load righttype.txt failed!")]
    bool LoadRightTypes() => CRightType.LoadRigthType(_dicRightType);
}
