using System.Text.Json.Nodes;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold.Server;

/// <summary>
/// The mines of a mine war. Rivals of about the hero's power hold most of them for some hours each, and now and then one attacks the hero's mine.
/// Nothing runs in the background: each request first simulates what has happened since the last one.
/// </summary>
sealed partial class MineWarState
{
    const uint Minute = Calendar.Minute, Hour = Calendar.Hour;
    const uint AttackPause = 2 * Hour; // the least time between two attacks on the hero's mine
    const uint FightTime = Hour / 4; // a rival stays in his mine for this time once the hero fights for it
    const uint LongestStay = 8 * Hour;
    const uint RankCacheSeconds = 300;
    const int MaxLogEntries = 20;
    const double FullTimeHeroes = 12; // all rivals together win as much metal in a week as this many heroes who use all their time

    /// <summary>For each size of mine: the chance that it is free, and the lowest and highest power of its holder in relation to the hero's.</summary>
    static readonly (float Free, float Weakest, float Strongest)[] _holderRules = [(0, 1, 1.12f), (.2f, .88f, 1.04f), (.45f, .7f, .95f), (0, .65f, .95f)];

    static readonly StateTable _stateTable = new("minewar");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly MineWarRules _rules;
    readonly Participants _participants;
    readonly MineState[] _mines;
    Contender[]? _possibleHolders;
    JsonArray _log = [];
    DayCount _used = new(); // the seconds of each day for which the hero has held mines
    uint _areaId, _attackCount, _lastFight, _lastLogNumber, _weekStart;
    int _heldMine; // the index of the hero's mine; -1 for none
    long _weekMetal;

    public static void Prepare(Database data)
    {
        _stateTable.Prepare(data);
        Participants.Prepare(data);
    }

    public MineWarState(Ask ask, Contender hero, MineWarRules rules)
    {
        (_ask, _hero, _rules, _participants, _mines) = (ask, hero, rules, new(ask, rules.Name, hero), new MineState[rules.Mines.Count]);
        Read();
        if (Calendar.GetPeriod(Calendar.DayOf(ask.Now), "week").First is var weekStart && weekStart != _weekStart)
        {
            _weekMetal = _stateTable.SwitchEvent(ask, KeyOf(ask, rules), _weekStart, weekStart)["won"].As(0L);
            _weekStart = weekStart;
            _participants.Dismiss();
        }
        SimulateAttacks();
        uint area = Math.Max(1, Tables._arrMineWar.LastOrDefault(row => row._layer <= hero.Layer)?._id ?? 0);
        if (_heldMine < 0 && area != _areaId)
        {
            _areaId = area;
            Array.Clear(_mines);
        }
        ReplaceHolders();
        Save();
    }

    /// <summary>Returns the number of the hero's latest log entry; 0 for none.</summary>
    public static uint GetLastLogNumber(Ask ask, MineWarRules rules) =>
        _stateTable.Has(ask, KeyOf(ask, rules)) ? new MineWarState(ask, PlayedHeroTable.Update(ask), rules)._lastLogNumber : 0;

    static string KeyOf(Ask ask, MineWarRules rules) => rules == MineWarRules.Town ? ask.Player : $"{ask.Player} {rules.Name}";

    static DataManager Tables => DataManager.Instance();

    MineWarData Area => Tables._arrMineWar[(int)Math.Clamp(_areaId, 1, Tables._arrMineWar.Count) - 1];

    /// <summary>Begins a fight for a mine if the expected rival still holds it.</summary>
    public JsonObject BeginFight(int mineIndex, uint target)
    {
        if (!CanFightFor(mineIndex) || _mines[mineIndex].Owner != target || target == 0 && SecondsLeft(_ask.Now) == 0)
            return Refuse("infochange");
        if (_mines[mineIndex].SafeUntil > _ask.Now)
            return Refuse("protecttime");
        _mines[mineIndex].LeavesAt = Math.Max(_mines[mineIndex].LeavesAt, _ask.Now + FightTime);
        Save();
        if (Rivals.Find(_ask, target) is not { } rival)
            return MakeAnswer();
        Rivals.SaveMeeting(_ask, rival);
        return MakeAnswer(("data", RivalBuild.Of(rival)));
    }

    /// <summary>Ends a fight for a mine. A fight that is reported twice counts once.</summary>
    public JsonObject EndFight(int mineIndex, uint fight, bool won)
    {
        if (fight == _lastFight)
            return MakeAnswer();
        if (!CanFightFor(mineIndex))
            return Refuse("infochange");
        _lastFight = fight;
        if (won)
            Win(mineIndex);
        else
            LogEvent(challenge_fail, _ask.Now, mineIndex, _mines[mineIndex].Owner);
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

    bool CanFightFor(int mineIndex) => mineIndex >= 0 && mineIndex < _mines.Length && mineIndex != _heldMine;

    (uint Kind, uint Output) OutputOf(MineWar._MineType size) => Area._sizes[_rules.FirstYieldIndex + (int)size - 1];

    /// <summary>Returns the metal that a mine has yielded up to a time, without the part that has been paid out.</summary>
    long GetYield(int mineIndex, uint at) => _mines[mineIndex] is { Owner: not 0 } mine && at > mine.Since
        ? Math.Max(0, (at - mine.Since) / Minute * (long)OutputOf(_rules.Mines[mineIndex].Size).Output - mine.Paid) : 0;

    uint SecondsUsed(uint day) => Math.Min(_used[day], MineWarRules.MaxOccupyTime);

    /// <summary>Returns the seconds for which the hero can still hold mines on the day of the given time.</summary>
    uint SecondsLeft(uint at) => MineWarRules.MaxOccupyTime - SecondsUsed(Calendar.DayOf(at));

    void Win(int mineIndex)
    {
        var (mine, now, dug) = (_mines[mineIndex], _ask.Now, GetYield(mineIndex, _ask.Now));
        bool stays = _rules.CanBeTaken(mineIndex) && (mine.Owner == 0 || SecondsLeft(now) > 0);
        LogEvent(mine.Owner == 0 ? occupy : challenge_success, now, mineIndex, mine.Owner, takesMine: stays, taken: 0, gain: (long)(dug * MineWarRules.PlunderRate));
        if (stays)
        {
            if (_heldMine >= 0 && GetYield(_heldMine, now) == 0)
                FreeMine(now); // without a log entry, because the mine has yielded nothing
            else if (_heldMine >= 0)
                EndStay(now);
            (_heldMine, _attackCount, _mines[mineIndex]) = (mineIndex, 0, new(_hero.Id, now));
        }
        else
            _mines[mineIndex] = _rules.CanBeTaken(mineIndex) ? new(Owner: 0, Since: 0, LeavesAt: now + Hour) : mine with { Paid = mine.Paid + dug, SafeUntil = now + _rules.ShieldSeconds };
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
        var (mineIndex, dug) = (_heldMine, GetYield(_heldMine, at));
        LogEvent(finish, at, mineIndex, rival: 0, takesMine: false, taken: FreeMine(at), gain: dug); // this kind of entry has seconds in place of the taken metal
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
            LogEvent(defence_success, at, _heldMine, rival.Id);
            return;
        }
        var (mineIndex, dug, robbed) = (_heldMine, GetYield(_heldMine, at), _heldMine == _rules.ReservedMine);
        long taken = (long)(dug * MineWarRules.PlunderRate);
        LogEvent(defence_fail, at, mineIndex, rival.Id, takesMine: !robbed, taken, gain: dug - taken);
        if (robbed)
        {
            _mines[mineIndex] = _mines[mineIndex] with { Paid = _mines[mineIndex].Paid + dug, SafeUntil = at + _rules.ShieldSeconds };
            return;
        }
        FreeMine(at);
        _mines[mineIndex] = new(rival.Id, at, at + 4 * Hour);
    }

    /// <summary>Replaces rivals whose time in a mine is over by others, or by nobody.</summary>
    void ReplaceHolders()
    {
        for (int mineIndex = 0; mineIndex < _mines.Length; mineIndex++)
        {
            if (mineIndex == _heldMine || mineIndex == _rules.ReservedMine || _ask.Now < _mines[mineIndex].LeavesAt && _mines[mineIndex].LeavesAt <= _ask.Now + LongestStay) // a later end was set while the clock was ahead
                continue;
            uint seed = _ask.Now / Minute * (uint)_mines.Length + (uint)mineIndex;
            uint length = 3 * Hour + (uint)(5 * Hour * FixedRandom.Of(seed, 1)), since = _ask.Now - (uint)(length * .6f * FixedRandom.Of(seed, 2));
            var (free, weakest, strongest) = _holderRules[(int)_rules.Mines[mineIndex].Size - 1];
            uint owner = FixedRandom.Of(seed, 3) < free ? 0 : FindRival(weakest + (strongest - weakest) * FixedRandom.Of(seed, 4))?.Id ?? 0;
            _mines[mineIndex] = new(owner, since, since + length);
        }
    }

    /// <summary>Returns the rival without a mine whose power is closest to this share of the hero's.</summary>
    Contender? FindRival(float share) => (_possibleHolders ??= _rules == MineWarRules.Town ? Rivals.InOwnTown(_ask) : [.. Rivals.InAllTowns(_ask)])
        .Where(rival => !Array.Exists(_mines, mine => mine.Owner == rival.Id)).MinBy(rival => MathF.Abs(rival.Power - share * _hero.Power));

    void LogEvent(MineWarLog._logEvent what, uint time, int mineIndex, uint rival, bool takesMine = false, long taken = 0, long gain = 0)
    {
        var (size, kind) = (_rules.Mines[mineIndex].Size, OutputOf(_rules.Mines[mineIndex].Size).Kind);
        _lastLogNumber = Math.Max(_lastLogNumber + 1, _ask.Now); // higher than all numbers that the game has, even after the database was lost
        _weekMetal += MineWar.MetalOf(kind) == Resource.Gold ? 0 : gain;
        _log.Add((JsonNode)new MineWarLog
        {
            _event = what,
            time = time,
            minetype = (uint)size,
            attacker_name = rival == 0 ? "" : Rivals.Find(_ask, rival)?.Name ?? "",
            serverid = Career.TownOf(rival),
            occupie = takesMine,
            outputtype = kind,
            mineTake = taken,
            mineRemain = gain,
        }.Write(_lastLogNumber));
    }

    void Read()
    {
        var state = _stateTable.Read(_ask, KeyOf(_ask, _rules));
        (_areaId, _heldMine, _attackCount, _weekStart, _weekMetal) = (state["area"].As(0u), state["held"].As(-1), state["attacks"].As(0u), state["week"].As(0u), state["won"].As(0L));
        (_used, _lastFight, _lastLogNumber) = (DayCount.Read(state["used"]), state["fight"].As(0u), state["last"].As(0u));
        foreach (var (i, savedMine) in (state["places"] as JsonArray ?? []).Take(_mines.Length).Index())
            _mines[i] = MineState.Read(savedMine as JsonArray ?? []);
        if (_heldMine >= 0)
            (_mines[_heldMine].Owner, _mines[_heldMine].Since) = (_hero.Id, Math.Min(state["since"].As(0u), _ask.Now));
        _log = [.. (state["news"] as JsonArray ?? []).TakeLast(MaxLogEntries).Select(static one => one?.DeepClone())];
    }

    void Save() => _stateTable.Save(_ask, KeyOf(_ask, _rules), new()
    {
        ["area"] = _areaId,
        ["held"] = _heldMine,
        ["since"] = _heldMine < 0 ? 0 : _mines[_heldMine].Since,
        ["attacks"] = _attackCount,
        ["used"] = _used.Write(),
        ["week"] = _weekStart,
        ["won"] = _weekMetal,
        ["fight"] = _lastFight,
        ["last"] = _lastLogNumber,
        ["places"] = new JsonArray([.. _mines.Select(static mine => mine.Write())]),
        ["news"] = _log.DeepClone(),
    });

    /// <summary>A mine: the id of its holder (0 for none), the start and end of his stay, the metal already paid out, and the end of its protection. All times are seconds since 1970.</summary>
    record struct MineState(uint Owner, uint Since, uint LeavesAt = 0, long Paid = 0, uint SafeUntil = 0)
    {
        public static MineState Read(JsonArray kept) => new(At(kept, 0), At(kept, 1), At(kept, 2), At(kept, 3), At(kept, 4));

        public readonly JsonArray Write() => [Owner, Since, LeavesAt, Paid, SafeUntil];

        static uint At(JsonArray kept, int cell) => kept.ElementAtOrDefault(cell).As(0u);
    }
}
