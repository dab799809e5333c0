namespace Gloamhold;

// Which events go on: those that servers told, and after them those of the game's own calendar.
public sealed partial class DataManager
{
    const uint Ahead = 30; // days

    public readonly List<CEventData> _ListEventData = [];

    /// <summary>Those that he has looked at.</summary>
    [OfHero] List<uint> _arrShowEvent = [];

    /// <summary>How the races stand that he has looked at, the first one first, and until when that holds.</summary>
    [OfHero] public Dictionary<uint, (List<PlayerInfo> Standing, uint Until)> _dicRace = [];

    readonly List<CEventData> _coming = [];
    readonly List<CalendarRow> _calendar = [];
    uint _calendarDay;

    public CEventData? GetEventData(uint idItem) => _ListEventData.Find(data => data._uID == idItem);

    /// <summary>The event of a kind that goes on for the hero.</summary>
    public CEventData? GetCurEvent(eEventType eType)
    {
        TurnCalendar();
        uint now = GameApplication.Instance.GetServerTime();
        return Hero is not { } hero ? null : _ListEventData.Find(data => data._eEventType == eType && GoesOn(data, hero, now));
    }

    /// <summary>The event of a kind that goes on until then, even if the hero has come too deep for it meanwhile.</summary>
    public CEventData? GetCurEvent(eEventType eType, uint until)
    {
        TurnCalendar();
        uint now = GameApplication.Instance.GetServerTime();
        return Hero is not { } hero ? null : _ListEventData.Find(data => data._eEventType == eType && data._uEndTime == until && data.IsOpenTo(hero, now, data._uOpenLevel));
    }

    /// <summary>All that goes on for the hero and ends some day, one of each kind.</summary>
    public IEnumerable<CEventData> GetCurEvents()
    {
        TurnCalendar();
        uint now = GameApplication.Instance.GetServerTime();
        return Hero is not { } hero ? [] : _ListEventData.Where(data => data._uEndTime != uint.MaxValue && GoesOn(data, hero, now)).DistinctBy(static data => data._eEventType);
    }

    /// <summary>What begins in the next weeks, the first one first. What comes again and again is named once, and what is for other depths than his never.</summary>
    public IEnumerable<CEventData> GetComingEvents()
    {
        TurnCalendar();
        uint? depth = Hero?.GetMaxMapLev();
        return _coming.Where(data => data._uOpenLevel <= depth && depth <= data._uEndLevel);
    }

    /// <summary>Seconds until the next event of a kind; 0 if one goes on, or none is known.</summary>
    public uint GetWaitFor(eEventType kind) =>
        GetCurEvent(kind) is null && _coming.Find(data => data._eEventType == kind) is { } next ? next._uStartTime - GameApplication.Instance.GetServerTime() : 0;

    /// <summary>The event of a kind that the calendar names for a day.</summary>
    public CEventData? GetCalendarEvent(eEventType kind, uint day) =>
        _calendar.Where(row => row._kind == kind).Select(row => row.On(day)).FirstOrDefault(static data => data is not null);

    /// <summary>The letters that follow it and bring what a place was worth, the best first: each is for all places after those of the one before it, up to its own.</summary>
    public IEnumerable<LetterData> GetPrizes(eEventType kind) => _arrLetter.Where(letter => letter._place > 0 && letter._event == kind).OrderBy(static letter => letter._place);

    /// <summary>The same in words: each says the first and the last place, and then what they get, such as "4_10_1_60".</summary>
    public IEnumerable<string> TellPrizes(eEventType kind)
    {
        uint from = 1;
        foreach (var letter in GetPrizes(kind))
        {
            yield return $"{from}_{letter._place}_{string.Join('_', letter._gifts.Select(static gift => $"{gift._uItemID}_{gift._nItemNum}"))}";
            from = letter._place + 1;
        }
    }

    /// <summary>He hasn't looked at this event yet.</summary>
    public bool IsNew(CEventData data) => !_arrShowEvent.Contains(data._uID);

    /// <summary>He looks at it. Events that are over are forgotten.</summary>
    public void See(CEventData data)
    {
        if (!IsNew(data))
            return;
        _arrShowEvent.RemoveAll(id => GetEventData(id) is null);
        _arrShowEvent.Add(data._uID);
        SaveCacheData();
    }

    /// <summary>How many times over a box of the stores holds what it holds.</summary>
    public int GetStoreMulti(uint box) => GetCurEvent(eEventType.eEventStoreMulti) is { } data && data._ListIAPItemID.Contains(box) ? data._nStoreMutli.data : 1;

    /// <summary>A price as it is while an event of that kind changes it.</summary>
    public int GetEventPrice(eEventType kind, int price) => GetCurEvent(kind) is { } data ? (int)MathF.Floor(data._activeRecharge.data * price + .001f) : price;

    /// <summary>One of the new year counts from where it met him, and stays the same for him, however deep he goes. So does a fund that he has taken.</summary>
    bool GoesOn(CEventData data, Player hero, uint now)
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

    /// <summary>Opens the calendar at today's page.</summary>
    void TurnCalendar()
    {
        uint now = GameApplication.Instance.GetServerTime(), today = now == 0 ? 0 : Calendar.DayOf(now);
        if (today == _calendarDay)
            return;
        _calendarDay = today;
        _ListEventData.RemoveAll(static data => data.IsOwn);
        _coming.Clear();
        if (today == 0)
            return;
        _ListEventData.AddRange(On(today));
        for (uint day = today + 1; day <= today + Ahead; day++)
            _coming.AddRange(On(day).DistinctBy(static data => data._eEventType)
                .Where(data => data._uStartTime == Calendar.StartOf(day) && !_coming.Exists(known => known._uTitleID1 == data._uTitleID1)));

        IEnumerable<CEventData> On(uint day) => _calendar.Select(row => row.On(day)).OfType<CEventData>();
    }

    [Loads(54, "@event", "Load event.txt failed!")]
    bool LoadCalendar() => CalendarRow.Load(_calendar);
}
