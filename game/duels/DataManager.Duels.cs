namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<PVPRewardData> _arrPVPReward = [];
    public readonly List<TopBattleShopData> _arrTopBattleShopData = [];

    /// <summary>The state of the summit duel, and the hero's last duels there; null until the server has sent them.</summary>
    [OfHero] public TopBattleState? _topBattle;
    [OfHero] public IReadOnlyList<TopBattleDuel>? _topBattleLog;

    /// <summary>Returns the arena's reward for a rank. Ranks below the last range get the same as that one.</summary>
    public PVPRewardData? GetPvpRewardDataByRank(uint uRank) =>
        _arrPVPReward.Find(reward => reward._uRankBegin <= uRank && uRank <= reward._uRankEnd) ?? _arrPVPReward.LastOrDefault();

    [Loads(18, "@pvpreward", "LoadPvpRewardData failed!")]
    bool LoadPvpRewards() => PVPRewardData.Load(_arrPVPReward);

    [Loads(55, "@topbattleshop", "Load topbattleshop.txt failed!")]
    bool LoadTopBattleShop() => TopBattleShopData.Load(_arrTopBattleShopData);
}
