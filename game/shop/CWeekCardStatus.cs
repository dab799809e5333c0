using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A week card that the hero has bought.</summary>
public sealed class CWeekCardStatus : ISavedRecord<CWeekCardStatus>
{
    /// <summary>Its last second, and up to when its gifts have been paid: 0 if none was.</summary>
    public uint _uExpiryTime, _uLastGetTime;

    /// <summary>Counts the gifts that are due, one for each day that has begun since it was bought. They are paid with that.</summary>
    /// <param name="days">It lasts so long.</param>
    public uint Pay(uint days, uint now)
    {
        uint bought = Bought(days), paid = Paid(days), due = Math.Min(days, Calendar.DayOf(Math.Max(now, bought)) - Calendar.DayOf(bought) + 1);
        if (due <= paid)
            return 0; // the clock may have gone back
        _uLastGetTime = bought + due * Calendar.Day;
        return due - paid;
    }

    public bool IsPaid(uint days) => Paid(days) >= days;

    public JsonArray PackJsonData() => [_uExpiryTime.Digits(), _uLastGetTime.Digits()];

    public static CWeekCardStatus Unpack(JsonNode? data) => data is JsonArray and [var expiry, var got]
        ? new() { _uExpiryTime = expiry.As(0u), _uLastGetTime = got.As(0u) }
        : new();

    uint Bought(uint days) => _uExpiryTime + 1 - days * Calendar.Day;

    uint Paid(uint days) => _uLastGetTime == 0 ? 0 : (_uLastGetTime - Bought(days)) / Calendar.Day;
}
