namespace Gloamhold;

/// <summary>The game's calendar. Days are counted from 1970-01-01 and begin at midnight of the game's own clock; weeks begin on Monday.</summary>
public static class Calendar
{
    public const uint Minute = 60, Hour = 60 * Minute, Day = 24 * Hour; // seconds
    public const uint Week = 7, Saturday = 5;
    const uint FirstWeekday = 3; // 1970-01-01 was a Thursday

    /// <summary>The seconds by which the game's clock is ahead of the server's. The server keeps the value of the first start, so neither travel nor summer time shifts a day.</summary>
    public static int ClockOffset { get; set; } = (int)TimeZoneInfo.Local.BaseUtcOffset.TotalSeconds;

    /// <summary>Converts a time of the server's clock to the game's own clock.</summary>
    public static uint ToGameTime(uint time) => (uint)Math.Max(0, (long)time + ClockOffset);

    public static uint DayOf(uint time) => ToGameTime(time) / Day;

    /// <summary>Returns the time by the server's clock at which a day begins.</summary>
    public static uint StartOf(uint day) => (uint)Math.Max(0, (long)day * Day - ClockOffset);

    /// <summary>Returns the number of the week that contains a time. Week 0 contains 1970-01-01.</summary>
    public static uint WeekOf(uint time) => (DayOf(time) + FirstWeekday) / Week;

    /// <summary>Returns the time by the server's clock at which a week begins.</summary>
    public static uint StartOfWeek(uint week) => StartOf(week * Week - FirstWeekday);

    public static DateTime DateOf(uint day) => DateTime.UnixEpoch.AddDays(day);

    /// <summary>Returns the weekday of a day, from 0 for Monday to 6 for Sunday.</summary>
    public static uint WeekdayOf(uint day) => (day + FirstWeekday) % Week;

    /// <summary>Returns the first day of the "day", "week" or "month" that contains a day, and the first day after it.</summary>
    public static (uint First, uint Next) GetPeriod(uint day, string period) => period switch
    {
        "week" => (day - WeekdayOf(day), day - WeekdayOf(day) + Week),
        "month" when DateOf(day) is var date && day - (uint)date.Day + 1 is var first => (first, first + (uint)DateTime.DaysInMonth(date.Year, date.Month)),
        _ => (day, day + 1),
    };
}
