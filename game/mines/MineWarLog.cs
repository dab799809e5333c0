using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Something that has happened to the hero in the war for the mines.</summary>
public sealed class MineWarLog : ISavedRecord<MineWarLog>
{
    public enum _logEvent { none, defence_success, defence_fail, finish, challenge_success, challenge_fail, occupy }

    public _logEvent _event;
    public uint time, minetype;

    /// <summary>The other one.</summary>
    public string attacker_name = "";

    /// <summary>Gold, iron, copper or silver, from 1 on.</summary>
    public uint outputtype;

    /// <summary>What the other one took, or the seconds for which the hero had held the place.</summary>
    public long mineTake;

    /// <summary>What the hero gets.</summary>
    public long mineRemain;

    /// <summary>He knows of it, and has what it brings.</summary>
    public bool _read;

    /// <summary>The world's entry: he doesn't know of it yet.</summary>
    public static MineWarLog Read(JsonObject told) => new()
    {
        _event = (_logEvent)told["event"].As(0),
        time = told["time"].As(0u),
        minetype = told["minetype"].As(0u),
        attacker_name = told["attacker_name"].Text(),
        outputtype = told["outputtype"].As(0u),
        mineTake = told["mineTake"].As(0L),
        mineRemain = told["mineRemain"].As(0L),
    };

    public JsonArray PackJsonData() => [((int)_event).Digits(), time.Digits(), minetype.Digits(), attacker_name, outputtype.Digits(), mineTake.Digits(), mineRemain.Digits(), _read ? "1" : "0"];

    public static MineWarLog? Unpack(JsonNode? data) => data is JsonArray and [var kind, var time, var size, var who, var metal, var take, var remain, var read] ? new()
    {
        _event = (_logEvent)kind.As(0),
        time = time.As(0u),
        minetype = size.As(0u),
        attacker_name = who.Text(),
        outputtype = metal.As(0u),
        mineTake = take.As(0L),
        mineRemain = remain.As(0L),
        _read = read.Text() == "1",
    } : null;
}
