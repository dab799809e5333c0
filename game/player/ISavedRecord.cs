using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A record in the hero's save: a single one, or part of a list or map. Loading creates new objects. In a map, a record's first number is its key.</summary>
public interface ISavedRecord<T> where T : ISavedRecord<T>
{
    JsonArray PackJsonData();

    /// <summary>Reads what <see cref="PackJsonData"/> wrote. Returns null if the record is damaged; it is then left out.</summary>
    static abstract T? Unpack(JsonNode? data);
}
