using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The size of which the hero is offered a group of boxes.</summary>
public sealed class CGiftBoxGroupLevelInfo : ISavedRecord<CGiftBoxGroupLevelInfo>
{
    public const uint Grown = 1, Shrunk = 2;

    /// <summary>The group, its size, when that was looked at last, from which layer on its boxes come, and what happened to the size then.</summary>
    public uint _uID, _uLevel, _uTime, _uLimitLevLow, _uType;

    public JsonArray PackJsonData() => [_uID.Digits(), _uLevel.Digits(), _uTime.Digits(), _uLimitLevLow.Digits(), _uType.Digits()];

    public static CGiftBoxGroupLevelInfo? Unpack(JsonNode? data) => data is JsonArray and [var id, var level, var time, ..] row
        ? new() { _uID = id.As(0u), _uLevel = level.As(0u), _uTime = time.As(0u), _uLimitLevLow = row.ElementAtOrDefault(3).As(0u), _uType = row.ElementAtOrDefault(4).As(0u) }
        : null;
}
