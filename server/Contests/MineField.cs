using System.Text.Json.Nodes;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold.Server;

/// <summary>
/// The places of a war for mines. Others who are about as strong as the hero hold most of them for some hours each, and now and then one comes for his.
/// Nothing runs for that: when he asks, what has happened since is settled.
/// </summary>
sealed partial class MineField
{
    const uint Minute = Calendar.Minute, Hour = Calendar.Hour;
    const uint Peace = 2 * Hour; // from one attack on his place to the next, at least
    const uint FightTime = Hour / 4; // nobody leaves a place while somebody fights for it
    const uint Longest = 8 * Hour; // that others hold one
    const uint RankSeconds = 300; // how long a ranking stands
    const int MostNews = 20;
    const double Busy = 12; // all others together win as much in a week as so many who never miss an hour

    /// <summary>How often nobody holds a place of a size, and between which shares of the hero's power its holders are.</summary>
    static readonly (float Free, float Weakest, float Strongest)[] _sizes = [(0, 1, 1.12f), (.2f, .88f, 1.04f), (.45f, .7f, .95f), (0, .65f, .95f)];

    static readonly StateTable _memory = new("minewar");

    readonly Ask _ask;
    readonly Contender _hero;
    readonly MineWarRules _rules;
    readonly Participants _others;
    readonly Seat[] _places;
    Contender[]? _all; // who may come there
    JsonArray _news = [];
    DayCount _used = new(); // seconds for which he has held places
    uint _area, _attacks, _fight, _lastNews, _week;
    int _held; // -1 for none
    long _won; // metal, in this week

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

    /// <summary>The number of the last thing that has happened to him there; 0 for none.</summary>
    public static uint LastNews(Ask ask, MineWarRules rules) =>
        _memory.Has(ask, KeyOf(ask, rules)) ? new MineField(ask, Guests.Note(ask), rules)._lastNews : 0;

    static string KeyOf(Ask ask, MineWarRules rules) => rules == MineWarRules.Town ? ask.Player : $"{ask.Player} {rules.Name}";

    static DataManager Tables => DataManager.Instance();

    MineWarData Area => Tables._arrMineWar[(int)Math.Clamp(_area, 1, Tables._arrMineWar.Count) - 1];

    /// <summary>Lets him fight for a place, if that one still holds it.</summary>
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

    /// <summary>A fight for a place is over. Whoever tells it twice is counted once.</summary>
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

    /// <summary>He gives up his place, once he has held it for long enough.</summary>
    public JsonObject Leave()
    {
        if (_held < 0 || _ask.Now < _places[_held].Since + _rules.RetreatLimit)
            return Refuse("infochange");
        Finish(_ask.Now);
        Keep();
        return Tell();
    }

    /// <summary>There is such a place, and it isn't his.</summary>
    bool IsGoal(int place) => place >= 0 && place < _places.Length && place != _held;

    (uint Kind, uint Output) OutputOf(MineWar._MineType size) => Area._sizes[_rules.Outputs + (int)size - 1];

    /// <summary>What a place has yielded by then, less what was shared out before.</summary>
    long Dug(int place, uint at) => _places[place] is { Owner: not 0 } seat && at > seat.Since
        ? Math.Max(0, (at - seat.Since) / Minute * (long)OutputOf(_rules.Places[place].Size).Output - seat.Paid) : 0;

    uint Used(uint day) => Math.Min(_used[day], MineWarRules.MaxOccupyTime);

    /// <summary>The seconds for which he may still hold places on the day of a time.</summary>
    uint Left(uint at) => MineWarRules.MaxOccupyTime - Used(Calendar.DayOf(at));

    void Win(int place)
    {
        var (seat, now, dug) = (_places[place], _ask.Now, Dug(place, _ask.Now));
        bool stays = _rules.CanBeTaken(place) && (seat.Owner == 0 || Left(now) > 0);
        Note(seat.Owner == 0 ? occupy : challenge_success, now, place, seat.Owner, stays, 0, (long)(dug * MineWarRules.PlunderRate));
        if (stays)
        {
            if (_held >= 0 && Dug(_held, now) == 0)
                GiveUp(now); // there is nothing to tell
            else if (_held >= 0)
                Finish(now);
            (_held, _attacks, _places[place]) = (place, 0, new(_hero.Id, now));
        }
        else
            _places[place] = _rules.CanBeTaken(place) ? new(0, 0, now + Hour) : seat with { Paid = seat.Paid + dug, Safe = now + _rules.Shield };
    }

    /// <summary>He holds nothing any more.</summary>
    /// <returns>The seconds for which he has held it.</returns>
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

    /// <summary>He goes, and takes all that his place has brought.</summary>
    void Finish(uint at)
    {
        var (place, dug) = (_held, Dug(_held, at));
        Note(finish, at, place, 0, false, GiveUp(at), dug);
    }

    /// <summary>Some have come for his place, and his time may be up: after eight hours of a day.</summary>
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

    /// <summary>Somebody has come for his place.</summary>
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

    /// <summary>Whose hours are over leaves his place to another one, or to nobody.</summary>
    void Turn()
    {
        for (int place = 0; place < _places.Length; place++)
        {
            if (place == _held || place == _rules.OwnPlace || _ask.Now < _places[place].Until && _places[place].Until <= _ask.Now + Longest) // else the clock was ahead
                continue;
            uint luck = _ask.Now / Minute * (uint)_places.Length + (uint)place;
            uint length = 3 * Hour + (uint)(5 * Hour * Luck.Of(luck, 1)), since = _ask.Now - (uint)(length * .6f * Luck.Of(luck, 2));
            var (free, weakest, strongest) = _sizes[(int)_rules.Places[place].Size - 1];
            uint owner = Luck.Of(luck, 3) < free ? 0 : Near(weakest + (strongest - weakest) * Luck.Of(luck, 4))?.Id ?? 0;
            _places[place] = new(owner, since, since + length);
        }
    }

    /// <summary>Somebody who has such a share of the hero's power, and holds nothing.</summary>
    Contender? Near(float share) => (_all ??= _rules == MineWarRules.Town ? Rivals.All(_ask) : [.. Rivals.Everywhere(_ask)])
        .Where(rival => !Array.Exists(_places, place => place.Owner == rival.Id)).MinBy(rival => MathF.Abs(rival.Power - share * _hero.Power));

    void Note(MineWarLog._logEvent what, uint time, int place, uint rival, bool changes = false, long taken = 0, long left = 0)
    {
        var (size, kind) = (_rules.Places[place].Size, OutputOf(_rules.Places[place].Size).Kind);
        _lastNews = Math.Max(_lastNews + 1, _ask.Now); // higher than all that he knows, even if this world was lost and began anew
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

    /// <summary>Who holds a place, since when, and when he leaves it; what of it was shared out, and until when nobody may come for it.</summary>
    record struct Seat(uint Owner, uint Since, uint Until = 0, long Paid = 0, uint Safe = 0)
    {
        public static Seat Read(JsonArray kept) => new(At(kept, 0), At(kept, 1), At(kept, 2), At(kept, 3), At(kept, 4));

        public readonly JsonArray Write() => [Owner, Since, Until, Paid, Safe];

        static uint At(JsonArray kept, int cell) => kept.ElementAtOrDefault(cell).As(0u);
    }
}
