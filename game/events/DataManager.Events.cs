namespace Gloamhold;

// The current events: first those from the server, then those from the game's own calendar.
public sealed partial class DataManager
{
    const uint DaysAhead = 30;

    public readonly List<CEventData> _ListEventData = [];

    /// <summary>The events that the player has looked at.</summary>
    [OfHero] List<uint> _arrShowEvent = [];

    /// <summary>The rankings of races, best hero first, and until when each is valid.</summary>
    [OfHero] public Dictionary<uint, (List<PlayerInfo> Standing, uint Until)> _dicRace = [];

    readonly List<CEventData> _coming = [];
    readonly List<CalendarRow> _calendar = [];
    uint _calendarDay;

    public CEventData? GetEventData(uint idItem) => _ListEventData.Find(data => data._uID == idItem);

    /// <summary>Returns the current event of a type for the hero; null if there is none.</summary>
    public CEventData? GetCurEvent(eEventType eType)
    {
        UpdateCalendar();
        uint now = GameApplication.Instance.GetServerTime();
        return Hero is not { } hero ? null : _ListEventData.Find(data => data._eEventType == eType && IsCurrent(data, hero, now));
    }

    /// <summary>Returns the current event of a type that ends at this time, even if the hero is too deep for it by now.</summary>
    public CEventData? GetCurEvent(eEventType eType, uint until)
    {
        UpdateCalendar();
        uint now = GameApplication.Instance.GetServerTime();
        return Hero is not { } hero ? null : _ListEventData.Find(data => data._eEventType == eType && data._uEndTime == until && data.IsOpenTo(hero, now, data._uOpenLevel));
    }

    /// <summary>Returns all current events for the hero that will end, one of each type.</summary>
    public IEnumerable<CEventData> GetCurEvents()
    {
        UpdateCalendar();
        uint now = GameApplication.Instance.GetServerTime();
        return Hero is not { } hero ? [] : _ListEventData.Where(data => data._uEndTime != uint.MaxValue && IsCurrent(data, hero, now)).DistinctBy(static data => data._eEventType);
    }

    /// <summary>Returns the coming events for the hero, soonest first. An event that returns several times is listed once.</summary>
    public IEnumerable<CEventData> GetComingEvents()
    {
        UpdateCalendar();
        uint? depth = Hero?.GetMaxMapLev();
        return _coming.Where(data => data._uOpenLevel <= depth && depth <= data._uEndLevel);
    }

    /// <summary>Returns the seconds until the next event of a type; 0 if one is open or none is known.</summary>
    public uint GetWaitFor(eEventType kind) =>
        GetCurEvent(kind) is null && _coming.Find(data => data._eEventType == kind) is { } next ? next._uStartTime - GameApplication.Instance.GetServerTime() : 0;

    public CEventData? GetCalendarEvent(eEventType kind, uint day) =>
        _calendar.Where(row => row._kind == kind).Select(row => row.EventOn(day)).FirstOrDefault(static data => data is not null);

    /// <summary>Returns the letters with the prizes of a race, best place first. A letter goes to all places after those of the previous letter, up to its own.</summary>
    public IEnumerable<LetterData> GetPrizes(eEventType kind) => _arrLetter.Where(letter => letter._place > 0 && letter._event == kind).OrderBy(static letter => letter._place);

    /// <summary>Returns the prizes of a race as text. Each part has the first and last place, then their prizes: "4_10_1_60".</summary>
    public IEnumerable<string> PrizesAsText(eEventType kind)
    {
        uint from = 1;
        foreach (var letter in GetPrizes(kind))
        {
            yield return $"{from}_{letter._place}_{string.Join('_', letter._gifts.Select(static gift => $"{gift._uItemID}_{gift._nItemNum}"))}";
            from = letter._place + 1;
        }
    }

    /// <summary>True if the player hasn't looked at the event yet.</summary>
    public bool IsNew(CEventData data) => !_arrShowEvent.Contains(data._uID);

    /// <summary>Notes that the player has looked at an event. Events that are over are forgotten.</summary>
    public void MarkSeen(CEventData data)
    {
        if (!IsNew(data))
            return;
        _arrShowEvent.RemoveAll(id => GetEventData(id) is null);
        _arrShowEvent.Add(data._uID);
        SaveCacheData();
    }

    /// <summary>Returns the multiplier for the contents of a store box.</summary>
    public int GetStoreMulti(uint box) => GetCurEvent(eEventType.eEventStoreMulti) is { } data && data._ListIAPItemID.Contains(box) ? data._nStoreMutli.data : 1;

    /// <summary>Returns a price after the discount of the current event of this type.</summary>
    public int GetEventPrice(eEventType kind, int price) => GetCurEvent(kind) is { } data ? (int)MathF.Floor(data._activeRecharge.data * price + .001f) : price;

    /// <summary>True if an event is open to the hero. A new year event that he has begun, or a fund that he has, stays open however deep he goes.</summary>
    bool IsCurrent(CEventData data, Player hero, uint now)
    {
        bool newYear = data._eEventType == eEventType.eEventNewYear;
        uint depth = newYear && GetEventData(hero._uNewYearID.data) is not null ? hero._uNewYearLayer.data : hero.GetMaxMapLev();
        if (data._eEventType is eEventType.eEventNewPlayer or eEventType.eEventLifeLong && hero.IsActive(data))
            depth = Math.Min(depth, data._uEndLevel);
        if (!data.IsOpenTo(hero, now, depth))
            return false;
        if (newYear && hero._uNewYearID.data != data._uID)
        {
            (hero._uNewYearID.data, hero._uNewYearLayer.data) = (data._uID, depth);
            SaveUserData();
        }
        return true;
    }

    void UpdateCalendar()
    {
        uint now = GameApplication.Instance.GetServerTime(), today = now == 0 ? 0 : Calendar.DayOf(now);
        if (today == _calendarDay)
            return;
        _calendarDay = today;
        _ListEventData.RemoveAll(static data => data.IsFromCalendar);
        _coming.Clear();
        if (today == 0)
            return;
        _ListEventData.AddRange(On(today));
        for (uint day = today + 1; day <= today + DaysAhead; day++)
            _coming.AddRange(On(day).DistinctBy(static data => data._eEventType)
                .Where(data => data._uStartTime == Calendar.StartOf(day) && !_coming.Exists(known => known._uTitleID1 == data._uTitleID1)));

        IEnumerable<CEventData> On(uint day) => _calendar.Select(row => row.EventOn(day)).OfType<CEventData>();
    }

    [Loads(54, "@event", "Load event.txt failed!")]
    bool LoadCalendar() => CalendarRow.Load(_calendar);
}
