using System.Text.Json.Nodes;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold.Server;

/// <summary>
/// The mines of a mine war. Rivals of about the hero's power hold most of them for some hours each, and now and then one attacks the hero's mine.
/// Nothing runs in the background: each request first simulates what has happened since the last one.
/// </summary>
sealed partial class MineField
{
    const uint Minute = Calendar.Minute, Hour = Calendar.Hour;
    const uint AttackPause = 2 * Hour; // the least time between two attacks on the hero's mine
    const uint FightTime = Hour / 4; // a rival stays in his mine for this time once the hero fights for it
    const uint LongestStay = 8 * Hour;
    const uint RankSeconds = 300;
    const int MaxNews = 20;
    const double BusyHeroes = 12; // all rivals together win as much metal in a week as this many heroes who use all their time

    /// <summary>For each size of mine: the chance that it is free, and the lowest and highest power of its holder in relation to the hero's.</summary>
    static readonly (float Free, float Weakest, float Strongest)[] _holderRules = [(0, 1, 1.12f), (.2f, .88f, 1.04f), (.45f, .7f, .95f), (0, .65f, .95f)];

    static readonly StateTable _memory = new("minewar");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly MineWarRules _rules;
    readonly Participants _others;
    readonly MineState[] _mines;
    Contender[]? _rivals;
    JsonArray _news = [];
    DayCount _used = new(); // the seconds of each day for which the hero has held mines
    uint _area, _attackCount, _lastFight, _lastNews, _week;
    int _heldMine; // the index of the hero's mine; -1 for none
    long _weekMetal;

    public static void Prepare(Database data)
    {
        _memory.Prepare(data);
        Participants.Prepare(data);
    }

    public MineField(Ask ask, Contender hero, MineWarRules rules)
    {
        (_ask, _hero, _rules, _others, _mines) = (ask, hero, rules, new(ask, rules.Name, hero), new MineState[rules.Places.Count]);
        Read();
        if (Calendar.GetPeriod(Calendar.DayOf(ask.Now), "week").First is var week && week != _week)
        {
            _weekMetal = _memory.SwitchEvent(ask, KeyOf(ask, rules), _week, week)["won"].As(0L);
            _week = week;
            _others.Dismiss();
        }
        SimulateAttacks();
        uint area = Math.Max(1, Tables._arrMineWar.LastOrDefault(row => row._layer <= hero.Layer)?._id ?? 0);
        if (_heldMine < 0 && area != _area)
        {
            _area = area;
            Array.Clear(_mines);
        }
        ReplaceHolders();
        Save();
    }

    /// <summary>Returns the number of the hero's latest log entry; 0 for none.</summary>
    public static uint LastNews(Ask ask, MineWarRules rules) =>
        _memory.Has(ask, KeyOf(ask, rules)) ? new MineField(ask, PlayedHeroTable.Update(ask), rules)._lastNews : 0;

    static string KeyOf(Ask ask, MineWarRules rules) => rules == MineWarRules.Town ? ask.Player : $"{ask.Player} {rules.Name}";

    static DataManager Tables => DataManager.Instance();

    MineWarData Area => Tables._arrMineWar[(int)Math.Clamp(_area, 1, Tables._arrMineWar.Count) - 1];

    /// <summary>Begins a fight for a mine if the expected rival still holds it.</summary>
    public JsonObject BeginFight(int place, uint target)
    {
        if (!CanFightFor(place) || _mines[place].Owner != target || target == 0 && SecondsLeft(_ask.Now) == 0)
            return Refuse("infochange");
        if (_mines[place].SafeUntil > _ask.Now)
            return Refuse("protecttime");
        _mines[place].LeavesAt = Math.Max(_mines[place].LeavesAt, _ask.Now + FightTime);
        Save();
        if (Rivals.Find(_ask, target) is not { } rival)
            return MakeAnswer();
        Rivals.SaveMeeting(_ask, rival);
        return MakeAnswer(("data", RivalBuild.Of(rival)));
    }

    /// <summary>Ends a fight for a mine. A fight that is reported twice counts once.</summary>
    public JsonObject EndFight(int place, uint fight, bool won)
    {
        if (fight == _lastFight)
            return MakeAnswer();
        if (!CanFightFor(place))
            return Refuse("infochange");
        _lastFight = fight;
        if (won)
            Win(place);
        else
            AddNews(challenge_fail, _ask.Now, place, _mines[place].Owner);
        Save();
        return MakeAnswer();
    }

    /// <summary>Withdraws the hero from his mine if he has held it for long enough.</summary>
    public JsonObject Retreat()
    {
        if (_heldMine < 0 || _ask.Now < _mines[_heldMine].Since + _rules.RetreatLimit)
            return Refuse("infochange");
        EndStay(_ask.Now);
        Save();
        return MakeAnswer();
    }

    bool CanFightFor(int place) => place >= 0 && place < _mines.Length && place != _heldMine;

    (uint Kind, uint Output) OutputOf(MineWar._MineType size) => Area._sizes[_rules.FirstYieldIndex + (int)size - 1];

    /// <summary>Returns the metal that a mine has yielded up to a time, without the part that has been paid out.</summary>
    long GetYield(int place, uint at) => _mines[place] is { Owner: not 0 } mine && at > mine.Since
        ? Math.Max(0, (at - mine.Since) / Minute * (long)OutputOf(_rules.Places[place].Size).Output - mine.Paid) : 0;

    uint SecondsUsed(uint day) => Math.Min(_used[day], MineWarRules.MaxOccupyTime);

    /// <summary>Returns the seconds for which the hero can still hold mines on the day of the given time.</summary>
    uint SecondsLeft(uint at) => MineWarRules.MaxOccupyTime - SecondsUsed(Calendar.DayOf(at));

    void Win(int place)
    {
        var (mine, now, dug) = (_mines[place], _ask.Now, GetYield(place, _ask.Now));
        bool stays = _rules.CanBeTaken(place) && (mine.Owner == 0 || SecondsLeft(now) > 0);
        AddNews(mine.Owner == 0 ? occupy : challenge_success, now, place, mine.Owner, takesMine: stays, taken: 0, left: (long)(dug * MineWarRules.PlunderRate));
        if (stays)
        {
            if (_heldMine >= 0 && GetYield(_heldMine, now) == 0)
                FreeMine(now); // without a log entry, because the mine has yielded nothing
            else if (_heldMine >= 0)
                EndStay(now);
            (_heldMine, _attackCount, _mines[place]) = (place, 0, new(_hero.Id, now));
        }
        else
            _mines[place] = _rules.CanBeTaken(place) ? new(Owner: 0, Since: 0, LeavesAt: now + Hour) : mine with { Paid = mine.Paid + dug, SafeUntil = now + _rules.ShieldSeconds };
    }

    /// <summary>Frees the hero's mine. Returns the seconds for which he has held it.</summary>
    uint FreeMine(uint at)
    {
        uint since = _mines[_heldMine].Since;
        for (uint from = since, next; from < at; from = next)
        {
            next = Math.Min(at, Calendar.StartOf(Calendar.DayOf(from) + 1));
            _used[Calendar.DayOf(from)] += next - from;
        }
        (_mines[_heldMine], _heldMine) = (new(Owner: 0, Since: 0, LeavesAt: at + Hour), -1);
        return at - since;
    }

    /// <summary>Ends the hero's stay in his mine. The log entry about it pays him the whole yield.</summary>
    void EndStay(uint at)
    {
        var (place, dug) = (_heldMine, GetYield(_heldMine, at));
        AddNews(finish, at, place, rival: 0, takesMine: false, taken: FreeMine(at), left: dug); // this kind of entry has seconds in place of the taken metal
    }

    /// <summary>Simulates the attacks on the hero's mine since the last request, and ends his stay once he has held mines for eight hours of a day.</summary>
    void SimulateAttacks()
    {
        if (_heldMine < 0)
            return;
        uint since = _mines[_heldMine].Since, midnight = Calendar.StartOf(Calendar.DayOf(since) + 1);
        uint end = since + SecondsLeft(since) <= midnight ? since + SecondsLeft(since) : midnight + MineWarRules.MaxOccupyTime; // at midnight the hero gets another eight hours
        while (_heldMine >= 0 && _rules.CanBeAttacked(_heldMine))
        {
            uint at = since + (_attackCount + 1) * AttackPause + (uint)(FixedRandom.Of(since, _attackCount) * Hour);
            if (at >= Math.Min(end, _ask.Now))
                break;
            _attackCount++;
            if (FindRival(.75f + .3f * FixedRandom.Of(at, 1)) is { } rival)
                SimulateAttack(rival, at);
        }
        if (_heldMine >= 0 && _ask.Now >= end)
            EndStay(end);
    }

    void SimulateAttack(Contender rival, uint at)
    {
        if (_hero.Power * (.9f + .2f * FixedRandom.Of(at, 2)) > rival.Power)
        {
            AddNews(defence_success, at, _heldMine, rival.Id);
            return;
        }
        var (place, dug, robbed) = (_heldMine, GetYield(_heldMine, at), _heldMine == _rules.ReservedMine);
        long taken = (long)(dug * MineWarRules.PlunderRate);
        AddNews(defence_fail, at, place, rival.Id, takesMine: !robbed, taken, left: dug - taken);
        if (robbed)
        {
            _mines[place] = _mines[place] with { Paid = _mines[place].Paid + dug, SafeUntil = at + _rules.ShieldSeconds };
            return;
        }
        FreeMine(at);
        _mines[place] = new(rival.Id, at, at + 4 * Hour);
    }

    /// <summary>Replaces rivals whose time in a mine is over by others, or by nobody.</summary>
    void ReplaceHolders()
    {
        for (int place = 0; place < _mines.Length; place++)
        {
            if (place == _heldMine || place == _rules.ReservedMine || _ask.Now < _mines[place].LeavesAt && _mines[place].LeavesAt <= _ask.Now + LongestStay) // a later end was set while the clock was ahead
                continue;
            uint seed = _ask.Now / Minute * (uint)_mines.Length + (uint)place;
            uint length = 3 * Hour + (uint)(5 * Hour * FixedRandom.Of(seed, 1)), since = _ask.Now - (uint)(length * .6f * FixedRandom.Of(seed, 2));
            var (free, weakest, strongest) = _holderRules[(int)_rules.Places[place].Size - 1];
            uint owner = FixedRandom.Of(seed, 3) < free ? 0 : FindRival(weakest + (strongest - weakest) * FixedRandom.Of(seed, 4))?.Id ?? 0;
            _mines[place] = new(owner, since, since + length);
        }
    }

    /// <summary>Returns the rival without a mine whose power is closest to this share of the hero's.</summary>
    Contender? FindRival(float share) => (_rivals ??= _rules == MineWarRules.Town ? Rivals.InOwnTown(_ask) : [.. Rivals.InAllTowns(_ask)])
        .Where(rival => !Array.Exists(_mines, place => place.Owner == rival.Id)).MinBy(rival => MathF.Abs(rival.Power - share * _hero.Power));

    void AddNews(MineWarLog._logEvent what, uint time, int place, uint rival, bool takesMine = false, long taken = 0, long left = 0)
    {
        var (size, kind) = (_rules.Places[place].Size, OutputOf(_rules.Places[place].Size).Kind);
        _lastNews = Math.Max(_lastNews + 1, _ask.Now); // higher than all numbers that the game has, even after the database was lost
        _weekMetal += MineWar.MetalOf(kind) == Resource.Gold ? 0 : left;
        _news.Add((JsonNode)new MineWarLog
        {
            _event = what,
            time = time,
            minetype = (uint)size,
            attacker_name = rival == 0 ? "" : Rivals.Find(_ask, rival)?.Name ?? "",
            serverid = Career.TownOf(rival),
            occupie = takesMine,
            outputtype = kind,
            mineTake = taken,
            mineRemain = left,
        }.Write(_lastNews));
    }

    void Read()
    {
        var state = _memory.Read(_ask, KeyOf(_ask, _rules));
        (_area, _heldMine, _attackCount, _week, _weekMetal) = (state["area"].As(0u), state["held"].As(-1), state["attacks"].As(0u), state["week"].As(0u), state["won"].As(0L));
        (_used, _lastFight, _lastNews) = (DayCount.Read(state["used"]), state["fight"].As(0u), state["last"].As(0u));
        foreach (var (i, place) in (state["places"] as JsonArray ?? []).Take(_mines.Length).Index())
            _mines[i] = MineState.Read(place as JsonArray ?? []);
        if (_heldMine >= 0)
            (_mines[_heldMine].Owner, _mines[_heldMine].Since) = (_hero.Id, Math.Min(state["since"].As(0u), _ask.Now));
        _news = [.. (state["news"] as JsonArray ?? []).TakeLast(MaxNews).Select(static one => one?.DeepClone())];
    }

    void Save() => _memory.Save(_ask, KeyOf(_ask, _rules), new()
    {
        ["area"] = _area,
        ["held"] = _heldMine,
        ["since"] = _heldMine < 0 ? 0 : _mines[_heldMine].Since,
        ["attacks"] = _attackCount,
        ["used"] = _used.Write(),
        ["week"] = _week,
        ["won"] = _weekMetal,
        ["fight"] = _lastFight,
        ["last"] = _lastNews,
        ["places"] = new JsonArray([.. _mines.Select(static place => place.Write())]),
        ["news"] = _news.DeepClone(),
    });

    /// <summary>A mine: the id of its holder (0 for none), the start and end of his stay, the metal already paid out, and the end of its protection. All times are seconds since 1970.</summary>
    record struct MineState(uint Owner, uint Since, uint LeavesAt = 0, long Paid = 0, uint SafeUntil = 0)
    {
        public static MineState Read(JsonArray kept) => new(At(kept, 0), At(kept, 1), At(kept, 2), At(kept, 3), At(kept, 4));

        public readonly JsonArray Write() => [Owner, Since, LeavesAt, Paid, SafeUntil];

        static uint At(JsonArray kept, int cell) => kept.ElementAtOrDefault(cell).As(0u);
    }
}
