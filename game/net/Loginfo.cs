using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A log entry about something that the hero got or paid.</summary>
/// <param name="Id">The number of the entry; each hero has numbers of his own.</param>
/// <param name="Time">The server time, in seconds.</param>
/// <param name="Res">The id of the currency or item.</param>
/// <param name="Source">The name of the action that gave or took it.</param>
public sealed record Loginfo(ulong Id, uint Player, uint Time, uint Res, long Count, string Source)
{
    /// <summary>Returns the entry as the server and the cache get it: seven texts, of which the sixth is unused.</summary>
    public JsonArray PackJsonData() => [Id.ToJsonText(), Time.ToJsonText(), Res.ToJsonText(), Count.ToJsonText(), Source, "", Player.ToJsonText()];

    /// <summary>Reads a packed entry; null if the data is something else.</summary>
    public static Loginfo? Unpack(JsonNode? data) => data is JsonArray { Count: 7 } cells && cells[0].TryAs(out ulong id)
        ? new(id, cells[6].As(0u), cells[1].As(0u), cells[2].As(0u), cells[3].As(0L), cells[4].Text())
        : null;
}
