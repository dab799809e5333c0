using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>An entry in the hero's log of a war for mines.</summary>
public sealed class MineWarLog : ISavedRecord<MineWarLog>
{
    /// <summary>The kinds of events. <see cref="_logEvent.occupy"/> is a victory in a mine that nobody held.</summary>
    public enum _logEvent { none, defence_success, defence_fail, finish, challenge_success, challenge_fail, occupy }

    public _logEvent _event;
    public uint time, minetype; // the server time, and the size of the mine: 1 for huge to 4 for small

    /// <summary>The opponent's name and town; empty for a monster.</summary>
    public string attacker_name = "";

    /// <inheritdoc cref="attacker_name"/>
    public uint serverid;

    /// <summary>True if the mine has changed hands.</summary>
    public bool occupie;

    /// <summary>The metal: 1 for gold, 2 for iron, 3 for copper, 4 for silver.</summary>
    public uint outputtype;

    /// <summary>The amount that the opponent took. For <see cref="_logEvent.finish"/>, the seconds for which the hero had held the mine.</summary>
    public long mineTake;

    /// <summary>The amount that the hero gets.</summary>
    public long mineRemain;

    /// <summary>True if the player has read the entry and the hero has his reward.</summary>
    public bool _read;

    public static MineWarLog Read(JsonObject entry) => new()
    {
        _event = (_logEvent)entry["event"].As(0),
        time = entry["time"].As(0u),
        minetype = entry["minetype"].As(0u),
        attacker_name = entry["attacker_name"].Text(),
        serverid = entry["serverid"].As(0u),
        occupie = entry["occupie"].As(0) == 1,
        outputtype = entry["outputtype"].As(0u),
        mineTake = entry["mineTake"].As(0L),
        mineRemain = entry["mineRemain"].As(0L),
    };

    /// <summary>Returns the entry in the form in which the server sends it.</summary>
    public JsonObject Write(uint id) => new()
    {
        ["id"] = id.ToJsonText(),
        ["event"] = ((int)_event).ToJsonText(),
        ["time"] = time.ToJsonText(),
        ["minetype"] = minetype.ToJsonText(),
        ["attacker_name"] = attacker_name,
        ["serverid"] = serverid.ToJsonText(),
        ["occupie"] = occupie ? "1" : "0",
        ["outputtype"] = outputtype.ToJsonText(),
        ["mineTake"] = mineTake.ToJsonText(),
        ["mineRemain"] = mineRemain.ToJsonText(),
    };

    public JsonArray PackJsonData() =>
    [
        ((int)_event).ToJsonText(), time.ToJsonText(), minetype.ToJsonText(), attacker_name, outputtype.ToJsonText(),
        mineTake.ToJsonText(), mineRemain.ToJsonText(), _read ? "1" : "0", serverid.ToJsonText(), occupie ? "1" : "0",
    ];

    public static MineWarLog? Unpack(JsonNode? data) => data is JsonArray { Count: >= 8 } cells ? new()
    {
        _event = (_logEvent)cells[0].As(0),
        time = cells[1].As(0u),
        minetype = cells[2].As(0u),
        attacker_name = cells[3].Text(),
        outputtype = cells[4].As(0u),
        mineTake = cells[5].As(0L),
        mineRemain = cells[6].As(0L),
        _read = cells[7].Text() == "1",
        serverid = cells.ElementAtOrDefault(8).As(0u),
        occupie = cells.ElementAtOrDefault(9).As(1) == 1,
    } : null;
}
