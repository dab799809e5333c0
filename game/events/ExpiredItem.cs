using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>An expired item, how many there were, and when they expired.</summary>
public sealed record ExpiredItem(uint Id, uint Count, uint Time) : ISavedRecord<ExpiredItem>
{
    public JsonArray PackJsonData() => [Id.ToJsonText(), Count.ToJsonText(), Time.ToJsonText()];

    public static ExpiredItem? Unpack(JsonNode? data) => data is JsonArray and [var id, var count, var time] ? new(id.As(0u), count.As(0u), time.As(0u)) : null;
}
