/*
 * Saves an announcement's view count as an array of id, count and end time; Unpack reads by
 * position and returns null unless there are exactly three cells.
 */
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>How often a hero has seen an announcement.</summary>
public sealed class CAnnouceRecord : ISavedRecord<CAnnouceRecord>
{
    public uint _uID, _uEndTime;
    public int _uHaveShowTime;

    public JsonArray PackJsonData() => [_uID.ToJsonText(), _uHaveShowTime.ToJsonText(), _uEndTime.ToJsonText()];

    public static CAnnouceRecord? Unpack(JsonNode? data) => data is JsonArray and [var id, var shown, var end]
        ? new() { _uID = id.As(0u), _uHaveShowTime = shown.As(0), _uEndTime = end.As(0u) }
        : null;
}
