using System.Text.Json.Nodes;

namespace Gloamhold;

// How the last fight went.
public sealed partial class DataManager
{
    /// <summary>The last fight in numbers, for the server.</summary>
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
        ["fightval"] = Hero?.GetFightVaule(),
        ["tarDamage"] = new JsonArray([.. _tarDamageList.Select(static change => JsonValue.Create(change))]),
        ["myDamage"] = new JsonArray([.. _myDamageList.Select(static change => JsonValue.Create(change))]),
    };
}
