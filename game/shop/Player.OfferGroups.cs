namespace Gloamhold;

// Groups of store boxes that differ in size. The hero is offered one size at a time: next time a larger one if he took as many as he could, a smaller one if he took none.
public sealed partial class Player
{
    /// <summary>The server times at which the current day, week and month of offers began.</summary>
    [Saved("DayTimes")] public RandomData._UINT _uDayRefreshTime;
    [Saved("WeekTimes")] public RandomData._UINT _uWeekRefreshTime;
    [Saved("MonthTimes")] public RandomData._UINT _uMonthRefreshTime;

    /// <summary>The size that is offered from each group, by the group's id; 1 if a group is missing.</summary>
    [Saved("gblevelinfo")] readonly Dictionary<uint, CGiftBoxGroupLevelInfo> _dicGiftBoxLevel = [];

    /// <summary>Returns the current size of a box's group. A daily group grows as soon as the hero has taken all of a size.</summary>
    public uint GetCurGiftBoxGroupLevel(GiftBoxData gb)
    {
        uint size = GetGroupSize(gb._uGiftGroup);
        while (gb._uSubGiftType == eGiftPackeType.eGiftDay && FindBoxOfSize(gb, size) is { } now && GetBuysLeft(now) == 0 && FindBoxOfSize(gb, size + 1) is not null)
            size++;
        return size;
    }

    uint GetGroupSize(uint group) => Math.Max(1, _dicGiftBoxLevel.GetValueOrDefault(group)?._uLevel ?? 1);

    /// <summary>True if a box has the current size of its group, or the one before if the group has just grown.</summary>
    bool HasRightSize(GiftBoxData box) => box._uBuyCycle == 0 || GameApplication.Instance._bShowAllGiftBox || (GetCurGiftBoxGroupLevel(box) - box._uGiftLevel) switch
    {
        0 => true,
        1 => _dicGiftBoxLevel.GetValueOrDefault(box._uGiftGroup)?._uType == CGiftBoxGroupLevelInfo.Grown,
        _ => false,
    };

    /// <summary>Changes the size of each group whose day, week or month is over, depending on how much of it the hero took.</summary>
    internal void ResizeOffers()
    {
        ResizeGroups(eGiftPackeType.eGiftDay, "day", Calendar.Day, ref _uDayRefreshTime);
        ResizeGroups(eGiftPackeType.eGiftWeek, "week", Calendar.Week * Calendar.Day, ref _uWeekRefreshTime);
        ResizeGroups(eGiftPackeType.eGiftMonth, "month", 210 * Calendar.Day, ref _uMonthRefreshTime); // looks back further than a month, so that one month without a purchase changes nothing
    }

    void ResizeGroups(eGiftPackeType shelf, string period, uint periodSeconds, ref RandomData._UINT lastStart)
    {
        if (GetNewFreshTime(period) is var start && start == lastStart.data)
            return; // an earlier start counts as a new one too: the clock may have been ahead
        lastStart.data = start;
        foreach (var group in DataManager.Instance()._arrGiftBoxData.Where(box => box._uBuyCycle > 0 && box._uSubGiftType == shelf).GroupBy(static box => box._uGiftGroup))
        {
            uint size = GetGroupSize(group.Key);
            if (group.FirstOrDefault(box => box._uGiftLevel == size) is not { } box)
                continue;
            int taken = Purchases(box._sProductId).Count(record => record._Time >= start - box._uBuyCycle * periodSeconds && record._Time < start);
            var (next, change) = taken == 0 ? (size - Math.Min(size - 1, box._uDownLevel), CGiftBoxGroupLevelInfo.Shrunk)
                : taken < box._uLimitBuyTimes ? (size, 0)
                : (Math.Min(size + box._uUpLevel, group.Max(static box => box._uGiftLevel)), CGiftBoxGroupLevelInfo.Grown);
            _dicGiftBoxLevel[group.Key] = new() { _uID = group.Key, _uLevel = next, _uTime = start, _uLimitLevLow = box._uLimitLevLow, _uType = change };
        }
    }

    static GiftBoxData? FindBoxOfSize(GiftBoxData group, uint size) =>
        DataManager.Instance()._arrGiftBoxData.Find(box => box._uGiftGroup == group._uGiftGroup && box._uGiftLevel == size);
}
