using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A saved value of which a hero has one, a list or a map. Loading creates new objects. In a map, the first number of a record is its key.</summary>
public interface ISavedRecord<T> where T : ISavedRecord<T>
{
    JsonArray PackJsonData();

    /// <summary>Reads what <see cref="PackJsonData"/> wrote. Returns null if the record is damaged; it is then left out.</summary>
    static abstract T? Unpack(JsonNode? data);
}
