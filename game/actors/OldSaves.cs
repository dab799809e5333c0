using System.Text.Json.Nodes;

namespace Gloamhold;

static class OldSaves
{
    /// <summary>A saved list. The oldest saves hold its length under one name, and each entry under another name and its number.</summary>
    public static IEnumerable<JsonNode?> Entries(this JsonNode? saved, string length, string entry) => saved switch
    {
        JsonArray list => list,
        JsonObject old => Enumerable.Range(0, Math.Max(0, old[length].As(0))).Select(i => old[$"{entry}{i}"]).TakeWhile(static one => one is not null),
        _ => [],
    };
}
