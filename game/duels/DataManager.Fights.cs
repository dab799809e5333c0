using System.Text.Json.Nodes;

namespace Gloamhold;

public sealed partial class DataManager
{
    /// <summary>Returns the numbers of the last fight, for the server.</summary>
    public JsonObject PackFightJson() => new()
    {
        ["monsterID"] = _targetMonsterID,
        ["playerID"] = _targetPlayerID,
        ["tarHpBegin"] = _targetHpBegin,
        ["tarHpEnd"] = _targetHpEnd,
        ["myHpBegin"] = _myHpBegin,
        ["myHpEnd"] = _myHpEnd,
        ["beginTime"] = _enterFightTime,
        ["endTime"] = _leaveFightTime,
        ["plaDefense"] = _plaDefense,
        ["plaPiercing"] = _plaPiercing,
        ["tarDefense"] = _tarDefense,
        ["tarPiercing"] = _tarPiercing,
        ["fightval"] = Hero?.GetRankingPower(),
        ["tarDamage"] = new JsonArray([.. _tarDamageList.Select(static change => JsonValue.Create(change))]),
        ["myDamage"] = new JsonArray([.. _myDamageList.Select(static change => JsonValue.Create(change))]),
    };
}
