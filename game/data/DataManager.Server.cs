using System.Reflection;

namespace Gloamhold;

// Data from the server, and when it came. Times are in seconds by the server's clock.
public sealed partial class DataManager
{
    static readonly FieldInfo[] _heroFields =
        [.. typeof(DataManager).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Where(static field => field.IsDefined(typeof(OfHeroAttribute)))];

    // Rankings and opponents of the hero's own town.
    [OfHero] public List<PlayerInfo> _arrCombatRank = [], _arrExploreMapLevelRank = [], _arrPvpRank = [];
    [OfHero] public List<PlayerInfo> _arrCurrentPvpTargetList = [], _arrOtherPlayer = [];
    [OfHero] public Dictionary<uint, List<PlayerInfo>> _dicRideRank = [];
    [OfHero] public Dictionary<uint, uint> _lastRequestRideRankTime = [];

    // Rankings of all towns together.
    [OfHero] public List<PlayerInfo> _arrWorldMineWarRank = [];
    [OfHero] public uint _worldMineWarRankRefreshTime;
    [OfHero] public List<PlayerInfo> _ListWorldPvpRank = [], _ListWorldPowerRank = [], _ListWorldExploreMapLevelRank = [], _ListWorldOtherPlayer = [];

    /// <summary>Other heroes who have beaten a layer, by its number, and the best runners of each race, by its id.</summary>
    [OfHero] public Dictionary<uint, List<PlayerInfo>> _dicLevelPlayInfo = [], _dicSpecialLevelPlayInfo = [];

    /// <summary>The name of each town in all languages, by the id of the town.</summary>
    public readonly Dictionary<uint, string> _dicServerList = [];

    /// <summary>The names of this machine's heroes in each town, by the id of the town.</summary>
    public readonly Dictionary<uint, string> _dicTownHeroes = [];

    public readonly ArrayTemplate_FLOAT _arrRandomAttrRate = new(7); // how likely new gear has 0 to 6 properties that can be recast

    /// <summary>The name and the password of the current patch; empty without one.</summary>
    public string _patchName = "";
    public string? _patchKeyWord;

    /// <summary>The log of what the hero got and paid, by entry number. An entry is removed when the server has confirmed it.</summary>
    [OfHero] public SortedDictionary<ulong, Loginfo> _dicLogData = [];

    /// <summary>The steps of purchases that the server has not confirmed yet.</summary>
    public readonly List<string> _dicPayStep = [];

    /// <summary>Returns the name of a town in the player's language; empty if it is unknown.</summary>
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

    /// <summary>Removes the oldest steps, which the server has confirmed.</summary>
    public void ClearBuyLog(int confirmed)
    {
        _dicPayStep.RemoveRange(0, Math.Min(confirmed, _dicPayStep.Count));
        SaveCacheData();
    }

    /// <summary>Resets all data that belongs to one hero.</summary>
    public void ResetDataMgr()
    {
        var defaults = new DataManager();
        foreach (var field in _heroFields)
            field.SetValue(this, field.GetValue(defaults));
    }
}
