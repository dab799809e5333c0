using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Saved things that no table knows at the moment, after a bad patch for example. They go back into the save as they were, and are there again once a table knows them.</summary>
sealed class Strays
{
    readonly List<JsonNode> _saved = [];

    public void Add(JsonNode? saved)
    {
        if (saved is not null)
            _saved.Add(saved.DeepClone());
    }

    /// <summary>A list for the save: what is known, and behind it what is not.</summary>
    public JsonArray After(IEnumerable<JsonNode?> known) => [.. known, .. _saved.Select(static one => one.DeepClone())];
}
