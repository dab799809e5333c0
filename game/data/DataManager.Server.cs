namespace Gloamhold;

// What servers told, and when. Times are the server's, in seconds.
public sealed partial class DataManager
{
    // Ranks and opponents of the hero's own server.
    public readonly List<PlayerInfo> _arrCombatRank = [], _arrExploreMapLevelRank = [], _arrPvpRank = [];
    public readonly List<PlayerInfo> _arrCurrentPvpTargetList = [], _arrOtherPlayer = [];
    public readonly Dictionary<uint, List<PlayerInfo>> _dicRideRank = [];
    public readonly Dictionary<uint, uint> _lastRequestRideRankTime = [];

    // Those of all servers together.
    public readonly List<PlayerInfo> _arrWorldMineWarRank = [];
    public uint _worldMineWarRankRefreshTime;
    public readonly List<PlayerInfo> _ListWorldPvpRank = [], _ListWorldPowerRank = [], _ListWorldExploreMapLevelRank = [], _ListWorldOtherPlayer = [];

    /// <summary>Who else was on a layer, by its number.</summary>
    public readonly Dictionary<uint, List<PlayerInfo>> _dicLevelPlayInfo = [], _dicSpecialLevelPlayInfo = [];

    /// <summary>What each town is called, in all languages.</summary>
    public readonly Dictionary<uint, string> _dicServerList = [];

    /// <summary>Which heroes of this machine live in each town.</summary>
    public readonly Dictionary<uint, string> _dicTownHeroes = [];

    public readonly ArrayTemplate_FLOAT _arrRandomAttrRate = new(7);

    /// <summary>The archive of changed tables that was applied last, and its password.</summary>
    public string _patchName = "";
    public string? _patchKeyWord;

    /// <summary>What the hero got and paid, by its number, until the server has taken note.</summary>
    public readonly SortedDictionary<ulong, Loginfo> _dicLogData = [];

    /// <summary>Each step of a purchase, until the server has taken note.</summary>
    public readonly List<string> _dicPayStep = [];

    /// <summary>What a town is called in the player's language; nothing if the server hasn't told.</summary>
    public string GetTownName(uint town)
    {
        string names = _dicServerList.GetValueOrDefault(town, "");
        return GetGameTextByStr(names, names);
    }

    public void AddBuyLog(string log)
    {
        _dicPayStep.Add(log);
        SaveCacheData();
    }

    /// <summary>Forgets the first steps, which are known now.</summary>
    public void ClearBuyLog(int known)
    {
        _dicPayStep.RemoveRange(0, Math.Min(known, _dicPayStep.Count));
        SaveCacheData();
    }

    /// <summary>Forgets what belonged to another hero.</summary>
    public void ResetDataMgr()
    {
        _arrCurrentPvpTargetList.Clear();
        (_topBattle, _topBattleLog, _monsterAttack, _sealedLand) = (null, null, null, null);
        _arrCombatRank.Clear();
        _arrPvpRank.Clear();
        _arrExploreMapLevelRank.Clear();
        _arrOtherPlayer.Clear();
        _arrWorldMineWarRank.Clear();
        _worldMineWarRankRefreshTime = 0;
        _ListWorldPvpRank.Clear();
        _ListWorldPowerRank.Clear();
        _ListWorldExploreMapLevelRank.Clear();
        _ListWorldOtherPlayer.Clear();
        _dicRideRank.Clear();
        _lastRequestRideRankTime.Clear();
        _dicLevelPlayInfo.Clear();
        _dicSpecialLevelPlayInfo.Clear();
        _dicRaceRankUntil.Clear();
        _dicRace.Clear();
        _monsterAttackRank = [];
        Array.Clear(_sealedLandRanks);
        _isSealedLandShut = false;
        _ListShowAnnounce.Clear();
        _listMyInvitePlayer.Clear();
        _inviteVersion = "";
        _dicLogData.Clear();
        _oldMails.Clear();
        _arrShowEvent.Clear();
        _showSealedLandStory.data = 0;
        _useRaidTicket = _bAutoRecast = false;
        _arrAutoRecastSettings = null;
    }
}
