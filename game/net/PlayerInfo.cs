using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>What the server tells of another player.</summary>
public class PlayerInfo
{
    public uint _idPlayer, _serverid, _uFace, _uFrame, _viplev, _lastUpdateTime;
    public uint _level = 1;

    /// <summary>What a list is ordered by, his place in a world list, and his power.</summary>
    public uint _keyvalue, _uWorldRank, _combat;

    /// <summary>What he has dealt the world boss.</summary>
    public long _damage;

    public string _name = "", _strPFKey = "";

    /// <summary>His build; nothing until somebody has asked for it.</summary>
    public string _playerdata = "";

    /// <summary>Somebody in a list, as the server writes him.</summary>
    /// <param name="key">What the list is ordered by.</param>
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

    /// <summary>Somebody of whom only his build is known.</summary>
    /// <exception cref="FormatException">Nobody is in it.</exception>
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

    /// <summary>All in a list. An entry that is no player is left out.</summary>
    public static List<PlayerInfo> ReadAll(JsonNode? list, string key) => [.. (list as JsonArray ?? []).OfType<JsonObject>().Select(one => Read(one, key))];
}
