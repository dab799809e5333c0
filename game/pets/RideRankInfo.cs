using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A place in the ranking of those who own a ride.</summary>
public sealed class RideRankInfo
{
    public uint _idPlayer, _uFace, _uFrame, _vipLev, _fightVal;
    public string _name = "";

    /// <summary>Who stands there, as any list tells of him.</summary>
    public PlayerInfo Player => new() { _idPlayer = _idPlayer, _uFace = _uFace, _uFrame = _uFrame, _viplev = _vipLev, _name = _name, _keyvalue = _fightVal };

    public static RideRankInfo UnpacketFromJson(JsonNode data) => new()
    {
        _idPlayer = data["playerid"].As(0u),
        _name = data["name"].Text(),
        _uFace = data["face"].As(0u),
        _uFrame = data["frame"].As(0u),
        _vipLev = data["viplev"].As(0u),
        _fightVal = data["fightval"].As(0u),
    };

    public JsonObject PacketToJson() =>
        new() { ["playerid"] = _idPlayer, ["name"] = _name, ["face"] = _uFace, ["frame"] = _uFrame, ["viplev"] = _vipLev, ["fightval"] = _fightVal };
}
