using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Something that a hero has from the start, such as his bag: it writes itself, and is filled with what it wrote.</summary>
public interface ISavedPart<out T> where T : JsonNode
{
    T PackJsonData();

    void UnpackFromJsonData(JsonNode data);
}
