using System.Text.Json.Nodes;

namespace Gloamhold;

// How he stands among others, and whom he remembers from the arena.
public sealed partial class Player
{
    const int DuelsRemembered = 10, TokensAtOnce = 5;

    /// <summary>Duels that he has fought.</summary>
    [Saved] public RandomData._UINT _uPVPCnt;

    /// <summary>His place in the arena, which he may not have yet, and the best one that he ever had.</summary>
    [Saved] public RandomData._UINT _uPVPRank = uint.MaxValue.Guarded(), _uPVPRankMax;

    /// <summary>When the arena last rewarded him, and showed him other foes.</summary>
    [Saved] public RandomData._UINT _uPVPGetRewardTime, _uLastFlashPVPTargetListTime;

    /// <summary>His other places, as the server last told them; 0 before that.</summary>
    public RandomData._UINT _uExploreMapLevelRank, _uPowerRank;

    /// <summary>The newest one is the first.</summary>
    [Saved("pvprd")] public readonly List<PVPRecord> _arrPVPRecord = [];

    /// <summary>The number of the last one who challenged him, as far as he knows.</summary>
    [Saved("pvpknown")] public uint _lastChallenge;

    public bool IsRanked => _uPVPRank is { data: > 0 and < Network.Unranked };

    /// <summary>Lady Fanfare lets him in.</summary>
    public bool IsArenaOpen => GetLevel() >= DataManager.Instance().GetGameConfig()._uArenaOpenLevel;

    /// <summary>Once a day the arena pays for the place that he has.</summary>
    public bool HasArenaReward => IsArenaOpen && GameApplication.Instance.GetServerTime() != 0 && _uPVPGetRewardTime == 0;

    /// <summary>Takes the day's reward. False if he has had it, or finds no room for it.</summary>
    public bool TakeArenaReward()
    {
        if (!HasArenaReward || DataManager.Instance().GetPvpRewardDataByRank(GetPVPRank()) is not { } reward || Refuses(reward.Prizes))
            return false;
        _uPVPGetRewardTime.data = GameApplication.Instance.GetServerTime();
        foreach (var prize in reward.Prizes)
            GetReward(prize._uItemID, prize._nItemNum, nameof(TakeArenaReward), GainKind.Promised);
        Did(Deed.TookArenaReward);
        return true;
    }

    /// <summary>The gems for others whom he can challenge; 0 if he has paid for them and they haven't come yet, or has never seen any.</summary>
    public int PriceOfRivals => _uLastFlashPVPTargetListTime.data == 0 ? 0 : DataManager.Instance().GetGameConfig()._pvpReflashTargetListCostGem;

    /// <summary>The gems for some tickets of the arena.</summary>
    public static int PriceOfTokens => DataManager.Instance().GetGameConfig()._pvp5TokensCostGem;

    /// <summary>Buys them. False if he lacks the gems.</summary>
    public bool BuyPvpTokens()
    {
        if (!Pay(PriceOfTokens, nameof(BuyPvpTokens)))
            return false;
        GetReward(Resource.PvpTokens, TokensAtOnce, nameof(BuyPvpTokens), GainKind.Bought);
        return true;
    }

    public uint GetPVPRank() => _uPVPRank.data;

    public void SetPVPRank(uint rank)
    {
        _uPVPRank.data = rank;
        if (!IsRanked)
            return;
        if (_uPVPRankMax == 0 || rank < _uPVPRankMax)
            _uPVPRankMax.data = rank;
        Did(Deed.ReachedRank, rank);
    }

    public void SetRank(eC2SRankType kind, uint rank)
    {
        if (kind == eC2SRankType.eC2SRTPlayerPower)
            _uPowerRank.data = rank;
        else if (kind == eC2SRankType.eC2SRTPlayerMapLevel)
            _uExploreMapLevelRank.data = rank;
        else
            SetPVPRank(rank);
    }

    /// <summary>Remembers a duel that he began. Call it before his new place is known.</summary>
    public void AddPVPRecord(PlayerInfo player, bool bWin) =>
        Remember(PVPRecord.OfAttack(player, bWin, bWin && IsRanked && player._keyvalue < GetPVPRank() ? GetPVPRank() - player._keyvalue : 0));

    /// <summary>Remembers somebody who challenged him while he was away.</summary>
    public void AddPVPRecord(JsonNode data)
    {
        _lastChallenge = data["id"].As(_lastChallenge);
        Remember(PVPRecord.OfDefence(data));
    }

    void Remember(PVPRecord record)
    {
        _arrPVPRecord.Insert(0, record);
        if (_arrPVPRecord.Count > DuelsRemembered)
            _arrPVPRecord.RemoveAt(DuelsRemembered);
        DataManager.Instance().SaveUserData();
    }
}
