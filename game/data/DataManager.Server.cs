using System.Reflection;

namespace Gloamhold;

// What servers told, and when. Times are the server's, in seconds.
public sealed partial class DataManager
{
    static readonly FieldInfo[] _ofHero =
        [.. typeof(DataManager).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(static field => field.IsDefined(typeof(OfHeroAttribute)))];

    // Ranks and opponents of the hero's own server.
    [OfHero] public List<PlayerInfo> _arrCombatRank = [], _arrExploreMapLevelRank = [], _arrPvpRank = [];
    [OfHero] public List<PlayerInfo> _arrCurrentPvpTargetList = [], _arrOtherPlayer = [];
    [OfHero] public Dictionary<uint, List<PlayerInfo>> _dicRideRank = [];
    [OfHero] public Dictionary<uint, uint> _lastRequestRideRankTime = [];

    // Those of all servers together.
    [OfHero] public List<PlayerInfo> _arrWorldMineWarRank = [];
    [OfHero] public uint _worldMineWarRankRefreshTime;
    [OfHero] public List<PlayerInfo> _ListWorldPvpRank = [], _ListWorldPowerRank = [], _ListWorldExploreMapLevelRank = [], _ListWorldOtherPlayer = [];

    /// <summary>Who else was on a layer, by its number.</summary>
    [OfHero] public Dictionary<uint, List<PlayerInfo>> _dicLevelPlayInfo = [], _dicSpecialLevelPlayInfo = [];

    /// <summary>What each town is called, in all languages.</summary>
    public readonly Dictionary<uint, string> _dicServerList = [];

    /// <summary>Which heroes of this machine live in each town.</summary>
    public readonly Dictionary<uint, string> _dicTownHeroes = [];

    public readonly ArrayTemplate_FLOAT _arrRandomAttrRate = new(7);

    /// <summary>The archive of changed tables that was applied last, and its password.</summary>
    public string _patchName = "";
    public string? _patchKeyWord;

    /// <summary>What the hero got and paid, by its number, until the server has taken note.</summary>
    [OfHero] public SortedDictionary<ulong, Loginfo> _dicLogData = [];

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
        var anew = new DataManager();
        foreach (var field in _ofHero)
            field.SetValue(this, field.GetValue(anew));
    }
}
