using System.Text.Json.Nodes;

namespace Gloamhold;

static class OldSaves
{
    const int Longest = 10_000; // whatever a damaged save says

    /// <summary>A saved list. The oldest saves hold its length under one name, and each entry under another name and its number; one may be missing.</summary>
    public static IEnumerable<JsonNode?> Entries(this JsonNode? saved, string length, string entry) => saved switch
    {
        JsonArray list => list,
        JsonObject old => Enumerable.Range(0, Math.Clamp(old[length].As(0), 0, Longest)).Select(i => old[$"{entry}{i}"]).Where(static one => one is not null),
        _ => [],
    };
}
