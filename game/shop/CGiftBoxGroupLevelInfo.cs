using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Which box of a group the store offers to the hero. The boxes differ in size, and the offered size changes with what he takes.</summary>
public sealed class CGiftBoxGroupLevelInfo : ISavedRecord<CGiftBoxGroupLevelInfo>
{
    public const uint Grown = 1, Shrunk = 2;

    /// <summary>The group, its size, the server time of the last check, the first layer of its box, and how the check changed the size; 0 for no change.</summary>
    public uint _uID, _uLevel, _uTime, _uLimitLevLow, _uType;

    public JsonArray PackJsonData() => [_uID.ToJsonText(), _uLevel.ToJsonText(), _uTime.ToJsonText(), _uLimitLevLow.ToJsonText(), _uType.ToJsonText()];

    public static CGiftBoxGroupLevelInfo? Unpack(JsonNode? data) => data is JsonArray and [var id, var level, var time, ..] row
        ? new() { _uID = id.As(0u), _uLevel = level.As(0u), _uTime = time.As(0u), _uLimitLevLow = row.ElementAtOrDefault(3).As(0u), _uType = row.ElementAtOrDefault(4).As(0u) }
        : null;
}
