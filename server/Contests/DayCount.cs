using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Counts what a hero uses up on each day, so that turning back the clock doesn't renew a daily allowance.</summary>
sealed class DayCount
{
    const int MaxDays = 60;

    readonly List<(uint Day, uint Used)> _days = [];

    public uint this[uint day]
    {
        get => _days.Find(one => one.Day == day).Used;
        set
        {
            _days.RemoveAll(one => one.Day == day);
            _days.Add((day, value));
            _days.RemoveRange(0, Math.Max(0, _days.Count - MaxDays));
        }
    }

    public static DayCount Read(JsonNode? kept)
    {
        var count = new DayCount();
        foreach (var one in kept as JsonArray ?? [])
            if (one is JsonArray and [var day, var used])
                count[day.As(0u)] = used.As(0u);
        return count;
    }

    public JsonArray Write() => [.. _days.Select(static one => new JsonArray(one.Day, one.Used))];
}
