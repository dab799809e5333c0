using System.Globalization;

namespace Gloamhold;

public sealed partial class DataManager
{
    const float ShownPoint = .001f;

    public readonly Dictionary<uint, CVipLevelData> _dicVipLevelData = [];

    public CVipLevelData? GetVipLevelData(uint nID) => _dicVipLevelData.GetValueOrDefault(nID);

    public int GetVipMaxLevel() => _dicVipLevelData.Count;

    public int GetVipLevelCount() => _dicVipLevelData.Count;

    /// <summary>The level that so many points reach.</summary>
    public uint GetVipLevel(uint uPoint) => _dicVipLevelData.Values.LastOrDefault(level => level._uNeedPoint <= uPoint)?._idLevel ?? 0;

    /// <summary>Adds up the rights of all levels to this one, by type.</summary>
    public void GetCurVipRightInfo(uint nLv, Dictionary<int, RightData> _dicRight)
    {
        for (uint level = nLv; level >= 1; level--)
            foreach (var (id, _) in GetVipLevelData(level)?._ListRight ?? [])
                if (GetRightData(id) is { } right)
                    Add(right);

        void Add(RightData right)
        {
            // Of these the player reads whole points, not the share that counts; a thousandth keeps sums apart from single ones.
            bool points = right._type is eAddonEffectType.eAETAddRoleAttrAttack or eAddonEffectType.eAETAddRoleAttrDefense or eAddonEffectType.eAETAddRoleAttrPenetrate;
            float value = !points ? right._value : float.TryParse(right.strshowvalue, CultureInfo.InvariantCulture, out float shown) ? shown : 0;
            if (_dicRight.TryGetValue((int)right._type, out var sum))
                sum._value += value + (points ? ShownPoint : 0);
            else
                _dicRight.Add((int)right._type, new() { _type = right._type, _value = value });
        }
    }

    [Loads(43, "@viplevel", "load viplevel failed!")]
    bool LoadVipLevels() => CVipLevelData.Load(_dicVipLevelData);
}
