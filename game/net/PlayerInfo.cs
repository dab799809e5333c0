using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A rival, as the server describes him.</summary>
public class PlayerInfo
{
    public uint _idPlayer, _serverid, _uFace, _uFrame, _viplev, _lastUpdateTime;
    public uint _level = 1;

    /// <summary>The value that a list is ordered by, the place in a ranking, and the hero's power.</summary>
    public uint _keyvalue, _uWorldRank, _combat;

    /// <summary>The damage to a boss whom all heroes fight, or the wool given to altars.</summary>
    public long _damage;

    public string _name = "", _strPFKey = ""; // for an opponent in a summit duel, _strPFKey is the id of that duel

    /// <summary>The hero's build; empty until it was requested.</summary>
    public string _playerdata = "";

    /// <summary>Reads an entry of a list.</summary>
    /// <param name="key">The name of the value that the list is ordered by.</param>
    public static PlayerInfo Read(JsonNode data, string key) => new()
    {
        _idPlayer = (data["playerid"] ?? data["id"]).As(0u),
        _serverid = data["serverid"].As(0u),
        _uFace = (data["face"] ?? data["faceid"]).As(0u),
        _uFrame = data["frame"].As(0u),
        _viplev = data["viplev"].As(0u),
        _level = (data["playerlev"] ?? data["playerlevel"] ?? data["level"]).As(1u),
        _keyvalue = data[key].As(0u),
        _uWorldRank = data["rank"].As(0u),
        _combat = data["power"].As(0u),
        _name = data["name"].Text(),
        _playerdata = (data["pvpdata"] ?? data["data"]).Text(),
    };

    /// <summary>Reads a hero from his build alone.</summary>
    /// <exception cref="FormatException">The build contains no hero.</exception>
    public static PlayerInfo OfBuild(string build)
    {
        var basics = Json.ParseObject(build)["basedata"] ?? throw new FormatException("The build has nobody in it.");
        return new()
        {
            _idPlayer = basics["_idPlayer"].As(0u),
            _serverid = basics["_idServer"].As(0u),
            _name = basics["NAME"].Text(),
            _uFace = basics["FACE"].As(0u),
            _uFrame = basics["FRAME"].As(0u),
            _viplev = basics["viplv"].As(0u),
            _level = basics["LEV"].As(1u),
            _playerdata = build,
        };
    }

    /// <summary>Reads all entries of a list. Those that aren't heroes are left out.</summary>
    public static List<PlayerInfo> ReadAll(JsonNode? list, string key) => [.. (list as JsonArray ?? []).OfType<JsonObject>().Select(one => Read(one, key))];
}
