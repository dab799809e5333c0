using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A saved part that every hero has from the start, such as the bag. Loading fills the existing object.</summary>
public interface ISavedPart<out T> where T : JsonNode
{
    T PackJsonData();

    void UnpackFromJsonData(JsonNode data);
}
