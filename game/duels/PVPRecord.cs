using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A past duel in the arena.</summary>
public sealed class PVPRecord : PlayerInfo, ISavedRecord<PVPRecord>
{
    public const int AttackLost = 0, AttackWon = 1, DefenceLost = 2, DefenceHeld = 3;

    public int _result;
    public string _time = "";

    /// <summary>Creates the record of a duel that the hero began.</summary>
    /// <param name="gain">The number of places that the hero has won.</param>
    public static PVPRecord OfAttack(PlayerInfo foe, bool won, uint gain) => new()
    {
        _idPlayer = foe._idPlayer,
        _uFace = foe._uFace,
        _uFrame = foe._uFrame,
        _level = foe._level,
        _name = foe._name,
        _strPFKey = foe._strPFKey,
        _playerdata = foe._playerdata,
        _combat = foe._combat,
        _keyvalue = gain,
        _result = won ? AttackWon : AttackLost,
        _time = DateTime.Now.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture),
    };

    /// <summary>Reads the record of a duel that a rival began. If the hero kept his place, both places in it are 0.</summary>
    public static PVPRecord OfDefence(JsonNode data)
    {
        long before = data["fromrank"].As(0L), after = data["torank"].As(0L);
        return new()
        {
            _idPlayer = data["playerid"].As(0u),
            _uFace = data["face"].As(0u),
            _uFrame = data["frame"].As(0u),
            _level = data["level"].As(1u),
            _name = data["name"].Text(),
            _combat = data["power"].As(0u),
            _keyvalue = (uint)Math.Abs(after - before),
            _result = before == 0 && after == 0 ? DefenceHeld : DefenceLost,
            _time = data["time"].Text(),
        };
    }

    public JsonArray PackJsonData() =>
        [_idPlayer.ToJsonText(), _keyvalue.ToJsonText(), _combat.ToJsonText(), _name, _strPFKey, _result.ToJsonText(), _time, _level.ToJsonText(), _uFace.ToJsonText(), _uFrame.ToJsonText()];

    public static PVPRecord? Unpack(JsonNode? data) => data is JsonArray { Count: >= 8 } cells && cells[0].TryAs(out uint id) && cells[5].TryAs(out int result)
        ? new()
        {
            _idPlayer = id,
            _keyvalue = cells[1].As(0u),
            _combat = cells[2].As(0u),
            _name = cells[3].Text(),
            _strPFKey = cells[4].Text(),
            _result = result,
            _time = cells[6].Text(),
            _level = cells[7].As(1u),
            _uFace = cells.ElementAtOrDefault(8).As(0u),
            _uFrame = cells.ElementAtOrDefault(9).As(0u),
        }
        : null;
}
