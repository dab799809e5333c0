using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The result of a run through the dungeon.</summary>
/// <param name="Time">The server time at which the hero came home, in seconds.</param>
/// <param name="Layer">The layer on which the run ended; 0 if an old save doesn't tell it.</param>
/// <param name="Finds">The ids of the items found, with their counts.</param>
public sealed record GameResult(uint Time, uint Layer, long Exp, uint Levels, long Gold, (uint Id, uint Count)[] Finds) : ISavedRecord<GameResult>
{
    public JsonArray PackJsonData() =>
    [
        Time.ToJsonText(), Layer.ToJsonText(), Exp.ToJsonText(), Levels.ToJsonText(), Gold.ToJsonText(),
        new JsonArray([.. Finds.SelectMany(static find => new JsonNode[] { find.Id.ToJsonText(), find.Count.ToJsonText() })]),
    ];

    public static GameResult? Unpack(JsonNode? data) => data is JsonArray and [var time, var layer, var exp, var levels, var gold, var finds]
        ? new(time.As(0u), layer.As(0u), exp.As(0L), levels.As(0u), gold.As(0L),
            [.. (finds as JsonArray ?? []).Chunk(2).Where(static pair => pair.Length == 2).Select(static pair => (pair[0].As(0u), pair[1].As(0u)))])
        : null;
}
