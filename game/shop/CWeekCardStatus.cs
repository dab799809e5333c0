using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A week card that the hero has bought.</summary>
public sealed class CWeekCardStatus : ISavedRecord<CWeekCardStatus>
{
    /// <summary>Its last second, and up to when its gifts have been paid: 0 if none was. Only older builds paid day by day.</summary>
    public uint _uExpiryTime, _uLastGetTime;

    /// <summary>The days whose gifts it still owes him.</summary>
    /// <param name="days">It lasts so long.</param>
    public uint Due(uint days) => _uLastGetTime == 0 ? days : Math.Min(days, (_uExpiryTime + 1 - _uLastGetTime) / Calendar.Day);

    public JsonArray PackJsonData() => [_uExpiryTime.Digits(), _uLastGetTime.Digits()];

    public static CWeekCardStatus? Unpack(JsonNode? data) => data is JsonArray and [var expiry, var got]
        ? new() { _uExpiryTime = expiry.As(0u), _uLastGetTime = got.As(0u) }
        : null;
}
