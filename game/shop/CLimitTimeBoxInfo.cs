using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>An offer of a store box for a limited time.</summary>
public sealed class CLimitTimeBoxInfo : ISavedRecord<CLimitTimeBoxInfo>
{
    /// <summary>The id of the box, and the first and the last second of the offer.</summary>
    public uint _uID, _uStartTime, _uEndTime;

    public bool IsRunningAt(uint now) => _uStartTime <= now && now <= _uEndTime;

    /// <summary>True if the offer began before a time, or at most a day after it. If it begins later, it comes from a wrong clock.</summary>
    public bool HasBegunBy(uint now) => _uStartTime <= now + Calendar.Day;

    public JsonArray PackJsonData() => [_uID.ToJsonText(), _uStartTime.ToJsonText(), _uEndTime.ToJsonText()];

    public static CLimitTimeBoxInfo? Unpack(JsonNode? data) => data is JsonArray and [var id, var start, var end]
        ? new() { _uID = id.As(0u), _uStartTime = start.As(0u), _uEndTime = end.As(0u) }
        : null;
}
