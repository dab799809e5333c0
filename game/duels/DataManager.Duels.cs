namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<PVPRewardData> _arrPVPReward = [];
    public readonly List<TopBattleShopData> _arrTopBattleShopData = [];

    /// <summary>The state of the summit duel, and the hero's last duels there; null until the server has sent them.</summary>
    [OfHero] public TopBattleState? _topBattle;
    [OfHero] public IReadOnlyList<TopBattleDuel>? _topBattleLog;

    /// <summary>The rival whom the hero has beaten in his last duel in the arena; null if he has lost it, or if it doesn't count.</summary>
    [OfHero] public PlayerInfo? _beatenRival;

    /// <summary>The rivals whom the hero can challenge in the arena. Until the server has counted a victory there are none, because it changes his rank and brings others.</summary>
    public IReadOnlyList<PlayerInfo> ArenaRivals => _beatenRival is not null && _arrCurrentPvpTargetList.Contains(_beatenRival) ? [] : _arrCurrentPvpTargetList;

    /// <summary>Returns the arena's reward for a rank. Ranks below the last range get the same as that one.</summary>
    public PVPRewardData? GetPvpRewardDataByRank(uint uRank) =>
        _arrPVPReward.Find(reward => reward._uRankBegin <= uRank && uRank <= reward._uRankEnd) ?? _arrPVPReward.LastOrDefault();

    [Loads(18, "@pvpreward", "LoadPvpRewardData failed!")]
    bool LoadPvpRewards() => PVPRewardData.Load(_arrPVPReward);

    [Loads(55, "@topbattleshop", "Load topbattleshop.txt failed!")]
    bool LoadTopBattleShop() => TopBattleShopData.Load(_arrTopBattleShopData);
}
