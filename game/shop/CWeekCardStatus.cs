using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A week card that the hero has bought.</summary>
public sealed class CWeekCardStatus : ISavedRecord<CWeekCardStatus>
{
    /// <summary>The last second of the card, and the time up to which its gifts are paid; 0 if none are. Only old versions of the game paid day by day.</summary>
    public uint _uExpiryTime, _uLastGetTime;

    /// <summary>Returns the number of days whose gifts are not paid yet.</summary>
    /// <param name="days">The length of a week card.</param>
    public uint CountUnpaidDays(uint days) => _uLastGetTime == 0 ? days : Math.Min(days, (_uExpiryTime + 1 - _uLastGetTime) / Calendar.Day);

    public JsonArray PackJsonData() => [_uExpiryTime.ToJsonText(), _uLastGetTime.ToJsonText()];

    public static CWeekCardStatus? Unpack(JsonNode? data) => data is JsonArray and [var expiry, var got]
        ? new() { _uExpiryTime = expiry.As(0u), _uLastGetTime = got.As(0u) }
        : null;
}
