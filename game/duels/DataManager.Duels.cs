namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<PVPRewardData> _arrPVPReward = [];
    public readonly List<TopBattleShopData> _arrTopBattleShopData = [];

    /// <summary>The summit duel and his last duels there; nothing until the world has told of them.</summary>
    [OfHero] public TopBattleState? _topBattle;
    [OfHero] public IReadOnlyList<TopBattleDuel>? _topBattleLog;

    /// <summary>What the arena pays for a rank. Who is below all ranks gets what the last ones get.</summary>
    public PVPRewardData? GetPvpRewardDataByRank(uint uRank) =>
        _arrPVPReward.Find(reward => reward._uRankBegin <= uRank && uRank <= reward._uRankEnd) ?? _arrPVPReward.LastOrDefault();

    [Loads(18, "@pvpreward", "LoadPvpRewardData failed!")]
    bool LoadPvpRewards() => PVPRewardData.Load(_arrPVPReward);

    [Loads(55, "@topbattleshop", "Load topbattleshop.txt failed!")]
    bool LoadTopBattleShop() => TopBattleShopData.Load(_arrTopBattleShopData);
}
