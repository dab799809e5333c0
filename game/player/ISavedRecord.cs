using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Something of which the save keeps a list: it writes and reads itself.</summary>
public interface ISavedRecord<T> where T : ISavedRecord<T>
{
    JsonArray PackJsonData();

    /// <summary>What <see cref="PackJsonData"/> wrote. A damaged one becomes an empty record.</summary>
    static abstract T Unpack(JsonNode? data);
}
