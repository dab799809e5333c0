using System.Text.Json.Nodes;

namespace Gloamhold;

// The hero's ranks, and his duels in the arena.
public sealed partial class Player
{
    const int DuelsRemembered = 10, TokensPerPurchase = 5;

    /// <summary>The number of duels that the hero has begun in the arena.</summary>
    [Saved] public RandomData._UINT _uPVPCnt;

    /// <summary>The hero's current and his best rank in the arena. Before he has one, the current rank is the highest number, and the best is 0.</summary>
    [Saved] public RandomData._UINT _uPVPRank = uint.MaxValue.Guarded(), _uPVPRankMax;

    /// <summary>The server times at which the hero last got the arena's daily reward, and new opponents; 0 if he can get them now.</summary>
    [Saved] public RandomData._UINT _uPVPGetRewardTime, _uLastFlashPVPTargetListTime;

    /// <summary>The hero's ranks by depth and by power, as the server last sent them; 0 before that.</summary>
    public RandomData._UINT _uExploreMapLevelRank, _uPowerRank;

    /// <summary>The hero's last duels in the arena, the newest first.</summary>
    [Saved("pvprd")] public readonly List<PVPRecord> _arrPVPRecord = [];

    /// <summary>The number of the last challenge by a rival that the hero knows of.</summary>
    [Saved("pvpknown")] public uint _lastChallenge;

    public bool IsRanked => _uPVPRank is { data: > 0 and < Network.Unranked };

    /// <summary>True if the hero's level is high enough for the arena.</summary>
    public bool IsArenaOpen => GetLevel() >= DataManager.Instance().GetGameConfig()._uArenaOpenLevel;

    /// <summary>True if the hero can take the arena's daily reward for his rank.</summary>
    public bool HasArenaReward => IsArenaOpen && GameApplication.Instance.GetServerTime() != 0 && _uPVPGetRewardTime == 0;

    /// <summary>Takes the arena's daily reward. Returns false if the hero has had it, or has no room for it.</summary>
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

    /// <summary>The price of new opponents in gems; 0 if the hero has paid and they haven't come yet, or if he has never had any.</summary>
    public int NewOpponentsPrice => _uLastFlashPVPTargetListTime.data == 0 ? 0 : DataManager.Instance().GetGameConfig()._pvpReflashTargetListCostGem;

    /// <summary>The price of a pack of arena tickets, in gems.</summary>
    public static int TokensPrice => DataManager.Instance().GetGameConfig()._pvp5TokensCostGem;

    /// <summary>Buys a pack of arena tickets. Returns false if the hero lacks the gems.</summary>
    public bool BuyPvpTokens()
    {
        if (!Pay(TokensPrice, nameof(BuyPvpTokens)))
            return false;
        GetReward(Resource.PvpTokens, TokensPerPurchase, nameof(BuyPvpTokens), GainKind.Bought);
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

    /// <summary>Remembers a duel that the hero began. Must be called before his new rank is set, because the record contains the places won.</summary>
    public void AddPVPRecord(PlayerInfo player, bool bWin) =>
        AddRecord(PVPRecord.OfAttack(player, bWin, bWin && IsRanked && player._keyvalue < GetPVPRank() ? GetPVPRank() - player._keyvalue : 0));

    /// <summary>Remembers a duel that a rival began.</summary>
    public void AddPVPRecord(JsonNode data)
    {
        _lastChallenge = data["id"].As(_lastChallenge);
        AddRecord(PVPRecord.OfDefence(data));
    }

    void AddRecord(PVPRecord record)
    {
        _arrPVPRecord.Insert(0, record);
        if (_arrPVPRecord.Count > DuelsRemembered)
            _arrPVPRecord.RemoveAt(DuelsRemembered);
        DataManager.Instance().SaveUserData();
    }
}
