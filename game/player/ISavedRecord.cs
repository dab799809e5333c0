using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Something of which the save keeps one, a list or a map: it writes itself, and is made anew from what it wrote. In a map each lies under the number that its own list begins with.</summary>
public interface ISavedRecord<T> where T : ISavedRecord<T>
{
    JsonArray PackJsonData();

    /// <summary>What <see cref="PackJsonData"/> wrote. A damaged one is null, and left out.</summary>
    static abstract T? Unpack(JsonNode? data);
}
