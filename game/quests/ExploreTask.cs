using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The explorer pass: in each season the hero's tasks bring experience, which raises the level of the pass, and each level has prizes.</summary>
public sealed class ExploreTask(Player hero) : ISavedPart<JsonObject>
{
    const uint FirstPackLevels = 20, LastPackFromLevel = 40, AllLevels = 60;
    const uint LongSeasonCycle = 8, LongSeasonWeek = 4; // a long season can only begin in every eighth week

    readonly SortedDictionary<uint, ExploreTaskIns> _tasks = []; // by list number: a season has one task from each list of the table
    readonly List<ExplorePrize> _prizes = [];

    /// <summary>When the season began, its length in days, the last level whose second prize is unlocked, and the experience from store packs.</summary>
    RandomData._UINT _startTime, _days, _unlockLevel, _extExp;

    /// <summary>The previous season as a save. It goes on if a wrong clock is set back to it.</summary>
    JsonObject? _previousSeason;

    static DataManager Data => DataManager.Instance();

    static GameConfig Config => Data.GetGameConfig();

    public IEnumerable<ExploreTaskIns> Tasks => _tasks.Values;

    public IReadOnlyList<ExplorePrize> Prizes => _prizes;

    /// <summary>True if the hero has the pass for ever. Each season then begins with all second prizes unlocked and some levels reached.</summary>
    public bool IsForever => hero.GetRoleRight().GetAddVauleByType(eAddonEffectType.eAETExploredForever) > 0;

    /// <summary>The last level whose second prize the hero can take.</summary>
    public uint UnlockLevel => IsForever ? AllLevels : _unlockLevel.data;

    /// <summary>The store pack that would help the hero now; null if there is none. A season of a week has one pack, a longer one has three, sold one after the other.</summary>
    public string? OfferedPack => _prizes.Count == 0 || IsForever ? null : (_days.data, _unlockLevel.data) switch
    {
        (Calendar.Week, 0) => "iap_explore5",
        (Calendar.Week, _) => null,
        (_, 0) => "iap_newexplore5",
        (_, FirstPackLevels) => GetLevel() >= FirstPackLevels ? "iap_newexplore6" : null,
        _ => GetLevel() is >= LastPackFromLevel and < AllLevels && !hero.IsBuy("iap_newexplore10", _startTime.data) ? "iap_newexplore10" : null,
    };

    /// <summary>Begins a new season if there is none or the last one is over. Can be called at any time.</summary>
    public void CheckUpdate()
    {
        if (GameApplication.Instance.GetServerTime() is not (not 0 and var now) || hero.GetMaxMapLev() < Config._exploreStartLayer || Data._exploreLevel.Count == 0)
            return;
        if (GetLeftTime() == 0)
            ChangeSeason(now);
        if (IsForever)
            _extExp.data = Math.Max(_extExp.data, TotalExp((uint)Config._exploreVipLevel15));
        foreach (uint list in Data._exploreTaskList.Values.Select(static row => row.list).Distinct())
            if (!_tasks.ContainsKey(list))
                DrawTask(list); // a list without a possible task may get one later
    }

    /// <summary>Returns the seconds until the season ends; 0 if there is none.</summary>
    public uint GetLeftTime()
    {
        uint now = GameApplication.Instance.GetServerTime(), end = _startTime.data + _days.data * Calendar.Day;
        // Setting the clock back by some hours doesn't end a season. One that begins more than a day ahead comes from a wrong clock.
        return _startTime.data <= now + Calendar.Day && now < end ? end - now : 0;
    }

    /// <summary>Begins a new season at once. Prizes not yet taken are lost.</summary>
    /// <param name="days">The length in days; 0 for the usual one.</param>
    internal void Restart(uint days = 0)
    {
        uint now = GameApplication.Instance.GetServerTime();
        BeginSeason(now, days > 0 ? days : SeasonLengthAt(now));
        CheckUpdate();
    }

    /// <summary>Counts a deed for the tasks of this type.</summary>
    public void AddTaskVal(_eExploreTaskType type, long val)
    {
        foreach (var task in _tasks.Values.Where(task => task.Data.type == type && !task.IsAllFinish()))
        {
            uint before = task.GetExp();
            task.Count += (uint)Math.Clamp(val, 0, task.Data.Limit);
            if (task.GetExp() > before)
                uiManager.Instance.HintText(GameApplication.Instance.Texts["991023"] + (task.GetExp() - before));
        }
    }

    public uint GetMaxLevel() => (uint)LevelCosts.Count();

    public uint GetLevel() => CalculateLevel().Level;

    /// <summary>Returns the hero's experience towards the next level, and how much that level takes.</summary>
    public (uint Has, uint Needs) GetExp() => (CalculateLevel().Left, LevelCosts.ElementAtOrDefault((int)GetLevel()));

    public ExplorePrize? GetPrize(uint level, bool needsPack) => _prizes.Find(prize => prize.Level == level && prize.NeedsPack == needsPack);

    public bool CanTake(ExplorePrize prize) => !prize.Taken && prize.Level <= GetLevel() && (!prize.NeedsPack || prize.Level <= UnlockLevel);

    public bool HaveReward() => _prizes.Exists(CanTake);

    /// <summary>Takes a prize. Returns false if the hero can't have it or his bag is too full.</summary>
    public bool Take(ExplorePrize prize)
    {
        if (!CanTake(prize) || hero.Refuses(new CItemInfo(prize.Id, (int)prize.Count)))
            return false;
        GivePrize(prize, shows: false);
        return true;
    }

    /// <summary>Takes all available prizes that fit into the bag, and returns them.</summary>
    public List<CItemInfo> GetReward() => [.. _prizes.Where(Take).Select(static prize => new CItemInfo(prize.Id, (int)prize.Count))];

    /// <summary>Adds the unlocked prizes and the experience from a store pack.</summary>
    internal void OnBuyFinish(string product)
    {
        uint level = GetLevel();
        (uint unlocks, uint exp) = product switch
        {
            "iap_newexplore5" => (FirstPackLevels, 0u),
            "iap_explore5" => (FirstPackLevels, TotalExp((uint)Config._exploreVipLevel7)),
            "iap_newexplore6" or "iap_newexplore10" => (AllLevels, TotalExp(level + (uint)Config._exploreVipLevel15) - TotalExp(level)),
            _ => (0u, 0u),
        };
        _unlockLevel.data = Math.Max(_unlockLevel.data, unlocks);
        _extExp.data += exp;
    }

    public JsonObject PackJsonData()
    {
        var data = PackSeason();
        if (_previousSeason is not null)
            data["last"] = _previousSeason.DeepClone();
        return data;
    }

    public void UnpackFromJsonData(JsonNode data)
    {
        UnpackSeason(data);
        _previousSeason = data["last"]?.DeepClone() as JsonObject;
    }

    JsonObject PackSeason() => new()
    {
        ["startTime"] = _startTime.data,
        ["task"] = new JsonArray([.. _tasks.Select(static task => new JsonArray(task.Key.ToJsonText(), task.Value.Data.id.ToJsonText(), task.Value.Count.ToJsonText()))]),
        ["explorereward"] = new JsonArray(
            new JsonObject { ["rewardtype"] = 1, ["starttime"] = "", ["days"] = _days.data, ["reward"] = PrizesAsText(needsPack: false) },
            new JsonObject { ["rewardtype"] = 2, ["reward"] = PrizesAsText(needsPack: true) }),
        ["extExp"] = _extExp.data,
        ["unlockLevel"] = _unlockLevel.data,
    };

    void UnpackSeason(JsonNode data)
    {
        _startTime.data = data["startTime"].As(0u);
        _extExp.data = data["extExp"].As(0u);
        _unlockLevel.data = data["vip"] is { } paid ? paid.As(0) == 1 ? FirstPackLevels : 0 : data["unlockLevel"].As(0u); // the oldest saves only know one pack
        _days.data = Calendar.Week;
        _prizes.Clear();
        foreach (var row in data["explorereward"] as JsonArray ?? [])
        {
            bool needsPack = row?["rewardtype"].As(0) == 2;
            _days.data = row?["days"].As(_days.data) ?? _days.data;
            foreach (string prize in row?["reward"].Text().Split(';') ?? [])
                if (prize.Split('_') is [var level, var id, var count, .. var state] && Number(id) != 0)
                    _prizes.Add(new(Number(level), Number(id), Number(count), needsPack) { Taken = state is ["2"] });
        }
        _tasks.Clear();
        foreach (var saved in data["task"] as JsonArray ?? [])
            if (saved is JsonArray and [var list, var id, var count])
                RestoreTask(list.As(0u), id.As(0u), count.As(0u));

        static uint Number(string text) => uint.TryParse(text, out uint number) ? number : 0;
    }

    void GivePrize(ExplorePrize prize, bool shows = true)
    {
        prize.Taken = true;
        hero.GetReward(prize.Id, prize.Count, "ExploreTask.GetReward", prize.NeedsPack ? GainKind.Bought : GainKind.Promised, shows);
    }

    /// <summary>The experience for each level, in seasons of this length.</summary>
    IEnumerable<uint> LevelCosts => Data._exploreLevel.Where(row => row._days == _days.data).Select(static row => row._exp);

    /// <summary>Ends the season: gives the hero the prizes that he has earned, and begins a new one. If the clock was set back, the previous one goes on.</summary>
    void ChangeSeason(uint now)
    {
        foreach (var prize in _prizes.Where(CanTake))
            GivePrize(prize);
        var last = PackSeason();
        if (_previousSeason is not null)
            UnpackSeason(_previousSeason);
        if (GetLeftTime() == 0)
            BeginSeason(now, SeasonLengthAt(now));
        _previousSeason = last;
    }

    void BeginSeason(uint now, uint days)
    {
        _startTime.data = Calendar.StartOf(Calendar.DayOf(now));
        _days.data = days;
        _unlockLevel.data = 0;
        _extExp.data = 0;
        _tasks.Clear();
        _prizes.Clear();
        foreach (var row in Data._exploreLevel.Where(row => row._days == _days.data))
            foreach (var ((id, count), needsPack) in new[] { (row._prize, false), (row._morePrize, true) })
                if (id != 0)
                    _prizes.Add(new(row._level, id, count, needsPack));
        uiManager.Instance.Changed();
    }

    /// <summary>Returns the days of a season that begins now. Most last a week; some are longer, but never the first.</summary>
    uint SeasonLengthAt(uint now)
    {
        var lengths = Data._exploreLevel.Select(static row => row._days);
        return _previousSeason is not null && Calendar.WeekOf(now) % LongSeasonCycle == LongSeasonWeek ? lengths.Max() : lengths.Min();
    }

    /// <summary>Draws the season's task from a list, out of those that the hero can do.</summary>
    void DrawTask(uint list)
    {
        uint layer = hero.GetMaxMapLev();
        var rows = Data._exploreTaskList.Values.Where(row => row.list == list && row.exploreCycle == _days.data
            && row.layerLimit <= layer && layer <= row.layerLimitMax && CanBeDone(row)).ToArray();
        float left = GameApplication.Instance.GetRandom().Between(0, rows.Sum(static row => row.rate));
        foreach (var row in rows)
            if ((left -= row.rate) <= 0)
            {
                _tasks[list] = new(row);
                return;
            }
    }

    /// <summary>True if the hero can do a task: its window is open to him, and his wings can grow as often as it asks.</summary>
    bool CanBeDone(ExploreTaskData row) =>
        Tally.Of(row.type)?.IsOpen(hero.GetMaxMapLev()) == true && (row.type != _eExploreTaskType.WING || new WingGrowth(hero).StepsLeft >= row.Limit);

    /// <summary>Restores a saved task. For one that no longer exists, the hero gets a finished one of the same list, and so loses no experience.</summary>
    void RestoreTask(uint list, uint id, uint count)
    {
        if (Data._exploreTaskList.GetValueOrDefault(id) is { } row && row.list == list)
            _tasks[list] = new(row) { Count = count };
        else if (Data._exploreTaskList.Values.FirstOrDefault(row => row.list == list && row.exploreCycle == _days.data) is { } other)
            _tasks[list] = new(other) { Count = other.Limit };
    }

    uint TotalExp(uint levels) => (uint)LevelCosts.Take((int)levels).Sum(static step => step);

    (uint Level, uint Left) CalculateLevel()
    {
        uint level = 0, rest = _extExp.data + (uint)_tasks.Values.Sum(static task => task.GetExp());
        foreach (uint step in LevelCosts)
        {
            if (rest < step)
                return (level, rest);
            rest -= step;
            level++;
        }
        return (level, 0);
    }

    string PrizesAsText(bool needsPack) => string.Join(';', _prizes.Where(prize => prize.NeedsPack == needsPack)
        .Select(prize => $"{prize.Level}_{prize.Id}_{prize.Count}_{(prize.Taken ? 2 : CanTake(prize) ? 1 : 0)}"));
}
