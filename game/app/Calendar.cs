namespace Gloamhold;

/// <summary>The game's days, counted from 1970-01-01. They begin at midnight of its own clock, and weeks with a Monday.</summary>
public static class Calendar
{
    public const uint Minute = 60, Hour = 60 * Minute, Day = 24 * Hour; // seconds
    public const uint Week = 7, Saturday = 5;
    const uint FirstWeekday = 3; // it was a Thursday

    /// <summary>
    /// The seconds by which the game's own clock is ahead of the server's: its days are those of whoever plays.
    /// The world keeps what this machine says at its first start, so neither a journey nor the summer shifts a day.
    /// </summary>
    public static int Ahead { get; set; } = (int)TimeZoneInfo.Local.BaseUtcOffset.TotalSeconds;

    /// <summary>A moment of the server's clock as the game's own clock shows it.</summary>
    public static uint OwnTime(uint time) => (uint)Math.Max(0, (long)time + Ahead);

    public static uint DayOf(uint time) => OwnTime(time) / Day;

    /// <summary>The moment at which a day begins, by the server's clock.</summary>
    public static uint StartOf(uint day) => (uint)Math.Max(0, (long)day * Day - Ahead);

    /// <summary>Weeks are counted from the one that holds 1970-01-01.</summary>
    public static uint WeekOf(uint time) => (DayOf(time) + FirstWeekday) / Week;

    /// <summary>The moment at which a week begins, by the server's clock.</summary>
    public static uint StartOfWeek(uint week) => StartOf(week * Week - FirstWeekday);

    public static DateTime DateOf(uint day) => DateTime.UnixEpoch.AddDays(day);

    /// <summary>From 0 for Monday to 6.</summary>
    public static uint WeekdayOf(uint day) => (day + FirstWeekday) % Week;

    /// <summary>The first day of the "day", "week" or "month" that holds this one, and the first one after it.</summary>
    public static (uint First, uint Next) Around(uint day, string period) => period switch
    {
        "week" => (day - WeekdayOf(day), day - WeekdayOf(day) + Week),
        "month" when DateOf(day) is var date && day - (uint)date.Day + 1 is var first => (first, first + (uint)DateTime.DaysInMonth(date.Year, date.Month)),
        _ => (day, day + 1),
    };
}
