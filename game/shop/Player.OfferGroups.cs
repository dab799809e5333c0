namespace Gloamhold;

// Boxes of which he is offered one size at a time: who takes all of it finds a larger one next time, and who wants none a smaller one.
public sealed partial class Player
{
    /// <summary>When the offers of this day, week and month began.</summary>
    [Saved("DayTimes")] public RandomData._UINT _uDayRefreshTime;
    [Saved("WeekTimes")] public RandomData._UINT _uWeekRefreshTime;
    [Saved("MonthTimes")] public RandomData._UINT _uMonthRefreshTime;

    /// <summary>The size that each group has reached; none is 1.</summary>
    [Saved("gblevelinfo")] readonly Dictionary<uint, CGiftBoxGroupLevelInfo> _dicGiftBoxLevel = [];

    /// <summary>The size that a box's group has now. One that begins anew each day grows at once when he has taken all of it.</summary>
    public uint GetCurGiftBoxGroupLevel(GiftBoxData gb)
    {
        uint level = LevelOf(gb._uGiftGroup);
        while (gb._uSubGiftType == eGiftPackeType.eGiftDay && SizeOf(gb, level) is { } now && GetBuysLeft(now) == 0 && SizeOf(gb, level + 1) is not null)
            level++;
        return level;
    }

    uint LevelOf(uint group) => Math.Max(1, _dicGiftBoxLevel.GetValueOrDefault(group)?._uLevel ?? 1);

    /// <summary>The box is of the size that he is offered, or of the one before it if the group has just grown.</summary>
    bool HasRightSize(GiftBoxData box) => box._uBuyCycle == 0 || GameApplication.Instance._bShowAllGiftBox || (GetCurGiftBoxGroupLevel(box) - box._uGiftLevel) switch
    {
        0 => true,
        1 => _dicGiftBoxLevel.GetValueOrDefault(box._uGiftGroup)?._uType == CGiftBoxGroupLevelInfo.Grown,
        _ => false,
    };

    /// <summary>Looks what he has taken of each group whose day, week or month is over.</summary>
    internal void ResizeOffers()
    {
        Resize(eGiftPackeType.eGiftDay, "day", Calendar.Day, ref _uDayRefreshTime);
        Resize(eGiftPackeType.eGiftWeek, "week", Calendar.Week * Calendar.Day, ref _uWeekRefreshTime);
        Resize(eGiftPackeType.eGiftMonth, "month", 210 * Calendar.Day, ref _uMonthRefreshTime); // one month without a purchase doesn't count yet
    }

    void Resize(eGiftPackeType rhythm, string period, uint length, ref RandomData._UINT begun)
    {
        if (GetNewFreshTime(period) is var start && start == begun.data)
            return; // it begins with another one also after a clock was ahead
        begun.data = start;
        foreach (var group in DataManager.Instance()._arrGiftBoxData.Where(box => box._uBuyCycle > 0 && box._uSubGiftType == rhythm).GroupBy(static box => box._uGiftGroup))
        {
            uint level = LevelOf(group.Key);
            if (group.FirstOrDefault(box => box._uGiftLevel == level) is not { } box)
                continue;
            int taken = Purchases(box._sProductId).Count(record => record._Time >= start - box._uBuyCycle * length && record._Time < start);
            var (next, change) = taken == 0 ? (level - Math.Min(level - 1, box._uDownLevel), CGiftBoxGroupLevelInfo.Shrunk)
                : taken < box._uLimitBuyTimes ? (level, 0)
                : (Math.Min(level + box._uUpLevel, group.Max(static box => box._uGiftLevel)), CGiftBoxGroupLevelInfo.Grown);
            _dicGiftBoxLevel[group.Key] = new() { _uID = group.Key, _uLevel = next, _uTime = start, _uLimitLevLow = box._uLimitLevLow, _uType = change };
        }
    }

    static GiftBoxData? SizeOf(GiftBoxData group, uint level) =>
        DataManager.Instance()._arrGiftBoxData.Find(box => box._uGiftGroup == group._uGiftGroup && box._uGiftLevel == level);
}
