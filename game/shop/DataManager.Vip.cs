namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly Dictionary<uint, CVipLevelData> _dicVipLevelData = [];

    public CVipLevelData? GetVipLevelData(uint nID) => _dicVipLevelData.GetValueOrDefault(nID);

    /// <summary>The level that so many points reach.</summary>
    public uint GetVipLevel(uint uPoint) => _dicVipLevelData.Values.LastOrDefault(level => level._uNeedPoint <= uPoint)?._idLevel ?? 0;

    [Loads(43, "@viplevel", "load viplevel failed!")]
    bool LoadVipLevels() => CVipLevelData.Load(_dicVipLevelData);
}
