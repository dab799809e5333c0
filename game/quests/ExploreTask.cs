using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The explorer pass: for a season he is asked for some things, whose steps lift its level, and each level has its prizes.</summary>
public sealed class ExploreTask(Player hero) : ISavedPart<JsonObject>
{
    const uint SomeLevels = 20, ManyLevels = 40, AllLevels = 60;
    const uint LongEvery = 8, LongWeek = 4; // in every eighth week a long season may begin

    readonly SortedDictionary<uint, ExploreTaskIns> _tasks = []; // by their lists
    readonly List<ExplorePrize> _prizes = [];

    /// <summary>When the season began, how long it lasts, up to which level its second row is open, and the experience that packs have brought.</summary>
    RandomData._UINT _startTime, _days, _unlockLevel, _extExp;

    /// <summary>The season before this one, as the save tells it: a clock that was wrong may go back to it.</summary>
    JsonObject? _last;

    static DataManager Data => DataManager.Instance();

    static GameConfig Config => Data.GetGameConfig();

    public IEnumerable<ExploreTaskIns> Tasks => _tasks.Values;

    public IReadOnlyList<ExplorePrize> Prizes => _prizes;

    /// <summary>Who has the pass for good finds its second row open in every season, and some levels done.</summary>
    public bool IsForever => hero.GetRoleRight().GetAddVauleByType(eAddonEffectType.eAETExploredForever) > 0;

    /// <summary>Up to this level he may take the prizes of the second row.</summary>
    public uint UnlockLevel => IsForever ? AllLevels : _unlockLevel.data;

    /// <summary>The pack that would bring him further now; null if there is none.</summary>
    public string? Pack => _prizes.Count == 0 || IsForever ? null : (_days.data, _unlockLevel.data) switch
    {
        (Calendar.Week, 0) => "iap_explore5",
        (Calendar.Week, _) => null,
        (_, 0) => "iap_newexplore5",
        (_, SomeLevels) => GetLevel() >= SomeLevels ? "iap_newexplore6" : null,
        _ => GetLevel() is >= ManyLevels and < AllLevels && !hero.IsBuy("iap_newexplore10", _startTime.data) ? "iap_newexplore10" : null,
    };

    /// <summary>Begins a new season when there is none, or the last one is over. Call it as often as you like.</summary>
    public void CheckUpdate()
    {
        if (GameApplication.Instance.GetServerTime() is not (not 0 and var now) || hero.GetMaxMapLev() < Config._exploreStartLayer || Data._exploreLevel.Count == 0)
            return;
        if (GetLeftTime() == 0)
            Turn(now);
        if (IsForever)
            _extExp.data = Math.Max(_extExp.data, TotalExp((uint)Config._exploreVipLevel15));
        foreach (uint list in Data._exploreTaskList.Values.Select(static row => row.list).Distinct())
            if (!_tasks.ContainsKey(list))
                Draw(list); // what can't be done yet may be possible later
    }

    /// <summary>Seconds until the season ends; 0 if there is none.</summary>
    public uint GetLeftTime()
    {
        uint now = GameApplication.Instance.GetServerTime(), end = _startTime.data + _days.data * Calendar.Day;
        // A clock that is put right by some hours ends none. One that begins further ahead was begun by a wrong clock.
        return _startTime.data <= now + Calendar.Day && now < end ? end - now : 0;
    }

    /// <summary>Begins a season at once, without a word about the last one.</summary>
    /// <param name="days">Its length; 0 for the one that is due.</param>
    internal void Restart(uint days = 0)
    {
        uint now = GameApplication.Instance.GetServerTime();
        Begin(now, days > 0 ? days : LengthFrom(now));
        CheckUpdate();
    }

    /// <summary>He did something that a task may count.</summary>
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

    public uint GetMaxLevel() => (uint)Steps.Count();

    public uint GetLevel() => Climb().Level;

    /// <summary>What he has of the experience for the next level, and how much that takes.</summary>
    public (uint Has, uint Needs) GetExp() => (Climb().Left, Steps.ElementAtOrDefault((int)GetLevel()));

    /// <summary>The prize of a level in one of the rows; null if it has none there.</summary>
    public ExplorePrize? GetPrize(uint level, bool more) => _prizes.Find(prize => prize.Level == level && prize.More == more);

    public bool CanTake(ExplorePrize prize) => !prize.Taken && prize.Level <= GetLevel() && (!prize.More || prize.Level <= UnlockLevel);

    public bool HaveReward() => _prizes.Exists(CanTake);

    /// <summary>Takes a prize. False if he may not, has had it, or finds no room for it, which he is told.</summary>
    public bool Take(ExplorePrize prize)
    {
        if (!CanTake(prize) || hero.Refuses(new CItemInfo(prize.Id, (int)prize.Count)))
            return false;
        Give(prize, shows: false);
        return true;
    }

    /// <summary>Takes all that he can, and says what that was. What finds no room waits.</summary>
    public List<CItemInfo> GetReward() => [.. _prizes.Where(Take).Select(static prize => new CItemInfo(prize.Id, (int)prize.Count))];

    /// <summary>He has got a pack for the pass.</summary>
    internal void OnBuyFinish(string product)
    {
        uint level = GetLevel();
        (uint unlocks, uint exp) = product switch
        {
            "iap_newexplore5" => (SomeLevels, 0u),
            "iap_explore5" => (SomeLevels, TotalExp((uint)Config._exploreVipLevel7)),
            "iap_newexplore6" or "iap_newexplore10" => (AllLevels, TotalExp(level + (uint)Config._exploreVipLevel15) - TotalExp(level)),
            _ => (0u, 0u),
        };
        _unlockLevel.data = Math.Max(_unlockLevel.data, unlocks);
        _extExp.data += exp;
    }

    public JsonObject PackJsonData()
    {
        var data = PackSeason();
        if (_last is not null)
            data["last"] = _last.DeepClone();
        return data;
    }

    public void UnpackFromJsonData(JsonNode data)
    {
        UnpackSeason(data);
        _last = data["last"]?.DeepClone() as JsonObject;
    }

    JsonObject PackSeason() => new()
    {
        ["startTime"] = _startTime.data,
        ["task"] = new JsonArray([.. _tasks.Select(static task => new JsonArray(task.Key.Digits(), task.Value.Data.id.Digits(), task.Value.Count.Digits()))]),
        ["explorereward"] = new JsonArray(
            new JsonObject { ["rewardtype"] = 1, ["starttime"] = "", ["days"] = _days.data, ["reward"] = Written(more: false) },
            new JsonObject { ["rewardtype"] = 2, ["reward"] = Written(more: true) }),
        ["extExp"] = _extExp.data,
        ["unlockLevel"] = _unlockLevel.data,
    };

    void UnpackSeason(JsonNode data)
    {
        _startTime.data = data["startTime"].As(0u);
        _extExp.data = data["extExp"].As(0u);
        _unlockLevel.data = data["vip"] is { } paid ? paid.As(0) == 1 ? SomeLevels : 0 : data["unlockLevel"].As(0u); // the oldest passes knew only one pack
        _days.data = Calendar.Week;
        _prizes.Clear();
        foreach (var row in data["explorereward"] as JsonArray ?? [])
        {
            bool more = row?["rewardtype"].As(0) == 2;
            _days.data = row?["days"].As(_days.data) ?? _days.data;
            foreach (string prize in row?["reward"].Text().Split(';') ?? [])
                if (prize.Split('_') is [var level, var id, var count, .. var state] && Number(id) != 0)
                    _prizes.Add(new(Number(level), Number(id), Number(count), more) { Taken = state is ["2"] });
        }
        _tasks.Clear();
        foreach (var saved in data["task"] as JsonArray ?? [])
            if (saved is JsonArray and [var list, var id, var count])
                Restore(list.As(0u), id.As(0u), count.As(0u));

        static uint Number(string text) => uint.TryParse(text, out uint number) ? number : 0;
    }

    void Give(ExplorePrize prize, bool shows = true)
    {
        prize.Taken = true;
        hero.GetReward(prize.Id, prize.Count, "ExploreTask.GetReward", prize.More ? GainKind.Bought : GainKind.Promised, shows);
    }

    /// <summary>The experience from each level to the next one.</summary>
    IEnumerable<uint> Steps => Data._exploreLevel.Where(row => row._days == _days.data).Select(static row => row._exp);

    /// <summary>The season is over: what he has earned is his, and another one begins, or the one before goes on if the clock has gone back to it.</summary>
    void Turn(uint now)
    {
        foreach (var prize in _prizes.Where(CanTake))
            Give(prize);
        var last = PackSeason();
        if (_last is not null)
            UnpackSeason(_last);
        if (GetLeftTime() == 0)
            Begin(now, LengthFrom(now));
        _last = last;
    }

    void Begin(uint now, uint days)
    {
        _startTime.data = Calendar.StartOf(Calendar.DayOf(now));
        _days.data = days;
        _unlockLevel.data = 0;
        _extExp.data = 0;
        _tasks.Clear();
        _prizes.Clear();
        foreach (var row in Data._exploreLevel.Where(row => row._days == _days.data))
            foreach (var ((id, count), more) in new[] { (row._prize, false), (row._morePrize, true) })
                if (id != 0)
                    _prizes.Add(new(row._level, id, count, more));
        uiManager.Instance.Changed();
    }

    /// <summary>Most seasons last a week. Now and then one is longer, though nobody's first.</summary>
    uint LengthFrom(uint now)
    {
        var lengths = Data._exploreLevel.Select(static row => row._days);
        return _last is not null && Calendar.WeekOf(now) % LongEvery == LongWeek ? lengths.Max() : lengths.Min();
    }

    /// <summary>Draws a list's task for this season, out of those that he can do.</summary>
    void Draw(uint list)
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

    /// <summary>The room for it is open to him, and wings that shall grow so often still can.</summary>
    bool CanBeDone(ExploreTaskData row) =>
        Tally.Of(row.type)?.IsOpen(hero.GetMaxMapLev()) == true && (row.type != _eExploreTaskType.WING || new WingGrowth(hero).Left >= row.Limit);

    /// <summary>In place of a task that the game doesn't know any more he has done another one of its list: that takes no experience from him.</summary>
    void Restore(uint list, uint id, uint count)
    {
        if (Data._exploreTaskList.GetValueOrDefault(id) is { } row && row.list == list)
            _tasks[list] = new(row) { Count = count };
        else if (Data._exploreTaskList.Values.FirstOrDefault(row => row.list == list && row.exploreCycle == _days.data) is { } other)
            _tasks[list] = new(other) { Count = other.Limit };
    }

    uint TotalExp(uint levels) => (uint)Steps.Take((int)levels).Sum(static step => step);

    (uint Level, uint Left) Climb()
    {
        uint level = 0, rest = _extExp.data + (uint)_tasks.Values.Sum(static task => task.GetExp());
        foreach (uint step in Steps)
        {
            if (rest < step)
                return (level, rest);
            rest -= step;
            level++;
        }
        return (level, 0);
    }

    string Written(bool more) => string.Join(';', _prizes.Where(prize => prize.More == more)
        .Select(prize => $"{prize.Level}_{prize.Id}_{prize.Count}_{(prize.Taken ? 2 : CanTake(prize) ? 1 : 0)}"));
}
