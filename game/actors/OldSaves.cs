using System.Text.Json.Nodes;

namespace Gloamhold;

static class OldSaves
{
    const int MaxEntries = 10_000; // limits the length that a damaged save claims

    /// <summary>Returns the entries of a saved list. The oldest saves have no list, but a key for the length and a numbered key for each entry; some entries may be missing.</summary>
    public static IEnumerable<JsonNode?> Entries(this JsonNode? saved, string length, string entry) => saved switch
    {
        JsonArray list => list,
        JsonObject old => Enumerable.Range(0, Math.Clamp(old[length].As(0), 0, MaxEntries)).Select(i => old[$"{entry}{i}"]).Where(static one => one is not null),
        _ => [],
    };
}
