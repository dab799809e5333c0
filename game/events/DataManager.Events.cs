namespace Gloamhold;

// Which events go on: those that servers told, and after them those of the game's own calendar.
public sealed partial class DataManager
{
    public readonly List<CEventData> _ListEventData = [];

    readonly List<CalendarRow> _calendar = [];
    uint _calendarDay;

    public CEventData? GetEventData(uint idItem) => _ListEventData.Find(data => data._uID == idItem);

    /// <summary>The event of a kind that goes on for the hero; 0 if there is none.</summary>
    public uint GetCurEventIDByType(eEventType eType)
    {
        TurnCalendar();
        if (Hero is null)
            return 0;
        uint now = GameApplication.Instance.GetServerTime();
        uint depth = eType == eEventType.eEventNewYear && GetEventData(Hero._uNewYearID.data) is not null ? Hero._uNewYearLayer.data : Hero.GetMaxMapLev();
        foreach (var data in _ListEventData)
            if (data._eEventType == eType && data.IsOpenTo(Hero, now, depth))
            {
                if (eType == eEventType.eEventNewYear && Hero._uNewYearID.data != data._uID)
                {
                    (Hero._uNewYearID.data, Hero._uNewYearLayer.data) = (data._uID, depth); // it stays the same event for him, however deep he goes
                    SaveUserData();
                }
                return data._uID;
            }
        return 0;
    }

    /// <summary>All that goes on for the hero and ends some day, the next to end first.</summary>
    public IEnumerable<CEventData> GetCurEvents()
    {
        TurnCalendar();
        uint now = GameApplication.Instance.GetServerTime();
        return Hero is not { } hero ? [] : _ListEventData.Where(data => data._uEndTime != uint.MaxValue && data.IsOpenTo(hero, now, hero.GetMaxMapLev())).OrderBy(static data => data._uEndTime);
    }

    /// <summary>How many times over a box of the stores holds what it holds.</summary>
    public int GetStoreMulti(uint box) => GetEventData(GetCurEventIDByType(eEventType.eEventStoreMulti)) is { } data && data._ListIAPItemID.Contains(box) ? data._nStoreMutli.data : 1;

    /// <summary>Opens the calendar at today's page.</summary>
    void TurnCalendar()
    {
        uint now = GameApplication.Instance.GetServerTime(), today = now == 0 ? 0 : Calendar.DayOf(now);
        if (today == _calendarDay)
            return;
        _calendarDay = today;
        _ListEventData.RemoveAll(static data => data.IsOwn);
        if (today != 0)
            _ListEventData.AddRange(_calendar.Select(row => row.On(today)).OfType<CEventData>());
    }

    [Loads(54, "@event", "Load event.txt failed!")]
    bool LoadCalendar() => CalendarRow.Load(_calendar);
}
