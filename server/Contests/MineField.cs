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
    const uint Peace = 2 * Hour; // the least time between two attacks on the hero's mine
    const uint FightTime = Hour / 4; // a rival stays in his mine for this time once the hero fights for it
    const uint Longest = 8 * Hour; // the longest time for which a rival holds a mine
    const uint RankSeconds = 300; // cache time of a ranking
    const int MostNews = 20;
    const double Busy = 12; // all rivals together win as much metal in a week as this many heroes who use all their time

    /// <summary>For each size of mine: the chance that it is free, and the lowest and highest power of its holder in relation to the hero's.</summary>
    static readonly (float Free, float Weakest, float Strongest)[] _sizes = [(0, 1, 1.12f), (.2f, .88f, 1.04f), (.45f, .7f, .95f), (0, .65f, .95f)];

    static readonly StateTable _memory = new("minewar");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly MineWarRules _rules;
    readonly Participants _others;
    readonly Seat[] _places;
    Contender[]? _all;
    JsonArray _news = [];
    DayCount _used = new(); // the seconds of each day for which the hero has held mines
    uint _area, _attacks, _fight, _lastNews, _week;
    int _held; // the index of the hero's mine; -1 for none
    long _won;

    public static void Prepare(Database data)
    {
        _memory.Prepare(data);
        Participants.Prepare(data);
    }

    public MineField(Ask ask, Contender hero, MineWarRules rules)
    {
        (_ask, _hero, _rules, _others, _places) = (ask, hero, rules, new(ask, rules.Name, hero), new Seat[rules.Places.Count]);
        Read();
        if (Calendar.Around(Calendar.DayOf(ask.Now), "week").First is var week && week != _week)
        {
            _won = _memory.Turn(ask, KeyOf(ask, rules), _week, week)["won"].As(0L);
            _week = week;
            _others.Leave();
        }
        Defend();
        uint area = Math.Max(1, Tables._arrMineWar.LastOrDefault(row => row._layer <= hero.Layer)?._id ?? 0);
        if (_held < 0 && area != _area)
        {
            _area = area;
            Array.Clear(_places);
        }
        Turn();
        Keep();
    }

    /// <summary>Returns the number of the latest news for the hero; 0 for none.</summary>
    public static uint LastNews(Ask ask, MineWarRules rules) =>
        _memory.Has(ask, KeyOf(ask, rules)) ? new MineField(ask, Guests.Note(ask), rules)._lastNews : 0;

    static string KeyOf(Ask ask, MineWarRules rules) => rules == MineWarRules.Town ? ask.Player : $"{ask.Player} {rules.Name}";

    static DataManager Tables => DataManager.Instance();

    MineWarData Area => Tables._arrMineWar[(int)Math.Clamp(_area, 1, Tables._arrMineWar.Count) - 1];

    /// <summary>Begins a fight for a mine if the expected rival still holds it.</summary>
    public JsonObject Enter(int place, uint target)
    {
        if (!IsGoal(place) || _places[place].Owner != target || target == 0 && Left(_ask.Now) == 0)
            return Refuse("infochange");
        if (_places[place].Safe > _ask.Now)
            return Refuse("protecttime");
        _places[place].Until = Math.Max(_places[place].Until, _ask.Now + FightTime);
        Keep();
        if (Rivals.Find(_ask, target) is not { } rival)
            return Tell();
        Rivals.Meet(_ask, rival);
        return Tell(("data", RivalBuild.Of(rival)));
    }

    /// <summary>Ends a fight for a mine. A fight that is reported twice counts once.</summary>
    public JsonObject End(int place, uint fight, bool won)
    {
        if (fight == _fight)
            return Tell();
        if (!IsGoal(place))
            return Refuse("infochange");
        _fight = fight;
        if (won)
            Win(place);
        else
            Note(challenge_fail, _ask.Now, place, _places[place].Owner);
        Keep();
        return Tell();
    }

    /// <summary>Withdraws the hero from his mine if he has held it for long enough.</summary>
    public JsonObject Leave()
    {
        if (_held < 0 || _ask.Now < _places[_held].Since + _rules.RetreatLimit)
            return Refuse("infochange");
        Finish(_ask.Now);
        Keep();
        return Tell();
    }

    /// <summary>True if there is such a mine and the hero doesn't hold it.</summary>
    bool IsGoal(int place) => place >= 0 && place < _places.Length && place != _held;

    (uint Kind, uint Output) OutputOf(MineWar._MineType size) => Area._sizes[_rules.Outputs + (int)size - 1];

    /// <summary>Returns the metal that a mine has yielded up to a time, without the part that has been paid out.</summary>
    long Dug(int place, uint at) => _places[place] is { Owner: not 0 } seat && at > seat.Since
        ? Math.Max(0, (at - seat.Since) / Minute * (long)OutputOf(_rules.Places[place].Size).Output - seat.Paid) : 0;

    uint Used(uint day) => Math.Min(_used[day], MineWarRules.MaxOccupyTime);

    /// <summary>Returns the seconds for which the hero can still hold mines on the day of a time.</summary>
    uint Left(uint at) => MineWarRules.MaxOccupyTime - Used(Calendar.DayOf(at));

    void Win(int place)
    {
        var (seat, now, dug) = (_places[place], _ask.Now, Dug(place, _ask.Now));
        bool stays = _rules.CanBeTaken(place) && (seat.Owner == 0 || Left(now) > 0);
        Note(seat.Owner == 0 ? occupy : challenge_success, now, place, seat.Owner, stays, 0, (long)(dug * MineWarRules.PlunderRate));
        if (stays)
        {
            if (_held >= 0 && Dug(_held, now) == 0)
                GiveUp(now); // without news, because the mine has yielded nothing
            else if (_held >= 0)
                Finish(now);
            (_held, _attacks, _places[place]) = (place, 0, new(_hero.Id, now));
        }
        else
            _places[place] = _rules.CanBeTaken(place) ? new(0, 0, now + Hour) : seat with { Paid = seat.Paid + dug, Safe = now + _rules.Shield };
    }

    /// <summary>Frees the hero's mine. Returns the seconds for which he has held it.</summary>
    uint GiveUp(uint at)
    {
        uint since = _places[_held].Since;
        for (uint from = since, next; from < at; from = next)
        {
            next = Math.Min(at, Calendar.StartOf(Calendar.DayOf(from) + 1));
            _used[Calendar.DayOf(from)] += next - from;
        }
        (_places[_held], _held) = (new(0, 0, at + Hour), -1);
        return at - since;
    }

    /// <summary>Ends the hero's stay in his mine. The news entry about it pays him the whole yield.</summary>
    void Finish(uint at)
    {
        var (place, dug) = (_held, Dug(_held, at));
        Note(finish, at, place, 0, false, GiveUp(at), dug);
    }

    /// <summary>Simulates the attacks on the hero's mine since the last request, and ends his stay after eight hours of a day.</summary>
    void Defend()
    {
        if (_held < 0)
            return;
        uint since = _places[_held].Since, midnight = Calendar.StartOf(Calendar.DayOf(since) + 1);
        uint end = since + Left(since) <= midnight ? since + Left(since) : midnight + MineWarRules.MaxOccupyTime;
        while (_held >= 0 && _rules.CanBeAttacked(_held))
        {
            uint at = since + (_attacks + 1) * Peace + (uint)(Luck.Of(since, _attacks) * Hour);
            if (at >= Math.Min(end, _ask.Now))
                break;
            _attacks++;
            if (Near(.75f + .3f * Luck.Of(at, 1)) is { } rival)
                Meet(rival, at);
        }
        if (_held >= 0 && _ask.Now >= end)
            Finish(end);
    }

    /// <summary>Simulates the attack of a rival on the hero's mine.</summary>
    void Meet(Contender rival, uint at)
    {
        if (_hero.Power * (.9f + .2f * Luck.Of(at, 2)) > rival.Power)
        {
            Note(defence_success, at, _held, rival.Id);
            return;
        }
        var (place, dug, robbed) = (_held, Dug(_held, at), _held == _rules.OwnPlace);
        long taken = (long)(dug * MineWarRules.PlunderRate);
        Note(defence_fail, at, place, rival.Id, !robbed, taken, dug - taken);
        if (robbed)
        {
            _places[place] = _places[place] with { Paid = _places[place].Paid + dug, Safe = at + _rules.Shield };
            return;
        }
        GiveUp(at);
        _places[place] = new(rival.Id, at, at + 4 * Hour);
    }

    /// <summary>Replaces rivals whose time in a mine is over by others, or by nobody.</summary>
    void Turn()
    {
        for (int place = 0; place < _places.Length; place++)
        {
            if (place == _held || place == _rules.OwnPlace || _ask.Now < _places[place].Until && _places[place].Until <= _ask.Now + Longest) // a later end was set while the clock was ahead
                continue;
            uint luck = _ask.Now / Minute * (uint)_places.Length + (uint)place;
            uint length = 3 * Hour + (uint)(5 * Hour * Luck.Of(luck, 1)), since = _ask.Now - (uint)(length * .6f * Luck.Of(luck, 2));
            var (free, weakest, strongest) = _sizes[(int)_rules.Places[place].Size - 1];
            uint owner = Luck.Of(luck, 3) < free ? 0 : Near(weakest + (strongest - weakest) * Luck.Of(luck, 4))?.Id ?? 0;
            _places[place] = new(owner, since, since + length);
        }
    }

    /// <summary>Returns the rival without a mine whose power is closest to this share of the hero's.</summary>
    Contender? Near(float share) => (_all ??= _rules == MineWarRules.Town ? Rivals.All(_ask) : [.. Rivals.Everywhere(_ask)])
        .Where(rival => !Array.Exists(_places, place => place.Owner == rival.Id)).MinBy(rival => MathF.Abs(rival.Power - share * _hero.Power));

    void Note(MineWarLog._logEvent what, uint time, int place, uint rival, bool changes = false, long taken = 0, long left = 0)
    {
        var (size, kind) = (_rules.Places[place].Size, OutputOf(_rules.Places[place].Size).Kind);
        _lastNews = Math.Max(_lastNews + 1, _ask.Now); // higher than all numbers that the game has, even after the database was lost
        _won += MineWar.MetalOf(kind) == Resource.Gold ? 0 : left;
        _news.Add((JsonNode)new MineWarLog
        {
            _event = what,
            time = time,
            minetype = (uint)size,
            attacker_name = rival == 0 ? "" : Rivals.Find(_ask, rival)?.Name ?? "",
            serverid = Career.TownOf(rival),
            occupie = changes,
            outputtype = kind,
            mineTake = taken,
            mineRemain = left,
        }.Write(_lastNews));
    }

    void Read()
    {
        var state = _memory.Read(_ask, KeyOf(_ask, _rules));
        (_area, _held, _attacks, _week, _won) = (state["area"].As(0u), state["held"].As(-1), state["attacks"].As(0u), state["week"].As(0u), state["won"].As(0L));
        (_used, _fight, _lastNews) = (DayCount.Read(state["used"]), state["fight"].As(0u), state["last"].As(0u));
        foreach (var (i, place) in (state["places"] as JsonArray ?? []).Take(_places.Length).Index())
            _places[i] = Seat.Read(place as JsonArray ?? []);
        if (_held >= 0)
            (_places[_held].Owner, _places[_held].Since) = (_hero.Id, Math.Min(state["since"].As(0u), _ask.Now));
        _news = [.. (state["news"] as JsonArray ?? []).TakeLast(MostNews).Select(static one => one?.DeepClone())];
    }

    void Keep() => _memory.Keep(_ask, KeyOf(_ask, _rules), new()
    {
        ["area"] = _area,
        ["held"] = _held,
        ["since"] = _held < 0 ? 0 : _places[_held].Since,
        ["attacks"] = _attacks,
        ["used"] = _used.Write(),
        ["week"] = _week,
        ["won"] = _won,
        ["fight"] = _fight,
        ["last"] = _lastNews,
        ["places"] = new JsonArray([.. _places.Select(static place => place.Write())]),
        ["news"] = _news.DeepClone(),
    });

    /// <summary>A mine: the id of its holder (0 for none), the start and end of his stay, the metal already paid out, and the end of its protection.</summary>
    record struct Seat(uint Owner, uint Since, uint Until = 0, long Paid = 0, uint Safe = 0)
    {
        public static Seat Read(JsonArray kept) => new(At(kept, 0), At(kept, 1), At(kept, 2), At(kept, 3), At(kept, 4));

        public readonly JsonArray Write() => [Owner, Since, Until, Paid, Safe];

        static uint At(JsonArray kept, int cell) => kept.ElementAtOrDefault(cell).As(0u);
    }
}
