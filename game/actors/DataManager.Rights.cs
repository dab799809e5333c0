namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, RightData> _dicRightData = [];
    public readonly Dictionary<uint, CRightType> _dicRightType = [];

    public RightData? GetRightData(uint id) => _dicRightData.GetValueOrDefault(id);

    public CRightType? GetRightType(int id) => _dicRightType.GetValueOrDefault((uint)id);

    /// <summary>A price as the hero's advantages make it. He never pays a part of one, though a tenth less of one thing is still one. The plain price while there is no hero.</summary>
    public uint PriceFor(uint price, eAddonEffectType reduced) =>
        (decimal)(Hero?.GetRoleRight().Effect(1f, reduced) ?? 1) * price is var left && left is > 0 and < 1 ? 1 : (uint)left;

    [Loads(29, "@right", "Load right.txt failed!")]
    bool LoadRights() => RightData.Load(_dicRightData);

    [Loads(44, "@righttype", "Load righttype.txt failed!")]
    bool LoadRightTypes() => CRightType.LoadRigthType(_dicRightType);
}
