namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, CVipLevelData> _dicVipLevelData = [];

    public CVipLevelData? GetVipLevelData(uint nID) => _dicVipLevelData.GetValueOrDefault(nID);

    /// <summary>Returns the VIP level for a number of VIP points; 0 for none.</summary>
    public uint GetVipLevel(uint uPoint) => _dicVipLevelData.Values.LastOrDefault(level => level._uNeedPoint <= uPoint)?._idLevel ?? 0;

    /// <summary>True if players with a VIP level have a mark in all rankings.</summary>
    public bool HasRankingMark(uint level) => _dicVipLevelData.Values.Any(data => data._idLevel <= level
        && Array.Exists(data._ListRight, right => GetRightData(right)?._type == eAddonEffectType.eAETRankFlag));

    [Loads(43, "@viplevel", "load viplevel failed!")]
    bool LoadVipLevels() => CVipLevelData.Load(_dicVipLevelData);
}
