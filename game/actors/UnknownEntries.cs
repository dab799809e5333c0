using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Saved entries that are missing from the tables, for example after a faulty patch. They are saved again unchanged, so they return when the tables have them again.</summary>
sealed class UnknownEntries
{
    readonly List<JsonNode> _saved = [];

    public void Add(JsonNode? saved)
    {
        if (saved is not null)
            _saved.Add(saved.DeepClone());
    }

    /// <summary>Returns the list to save: the known entries, followed by the unknown ones.</summary>
    public JsonArray AppendTo(IEnumerable<JsonNode?> known) => [.. known, .. _saved.Select(static one => one.DeepClone())];
}
