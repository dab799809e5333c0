using System.Text.Json.Nodes;
using Gloamhold.Engine;
using static Gloamhold.MineWar;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold.Server;

/// <summary>
/// The places that a hero can fight for. Others who are about as strong as he hold most of them for some hours each, and now and then one comes for his.
/// Nothing runs for that: when he asks, what has happened since is settled.
/// </summary>
sealed class MineField
{
    const uint Minute = 60, Hour = 3600, Day = 86400;
    const uint Peace = 2 * Hour; // from one attack on his place to the next, at least
    const uint FightTime = Hour / 4; // nobody leaves a place while somebody fights for it
    const int MostNews = 20;

    /// <summary>How often nobody holds a place of a size, and between which shares of the hero's power its holders are.</summary>
    static readonly (float Free, float Weakest, float Strongest)[] _sizes = [(0, 1, 1.12f), (.2f, .88f, 1.04f), (.45f, .7f, .95f)];

    readonly Ask _ask;
    readonly Contender _hero;
    readonly (uint Owner, uint Since, uint Until)[] _places = new (uint, uint, uint)[SmallMine];
    JsonArray _news = [];
    string _told = "";
    uint _area, _since, _day, _used, _attacks, _fight, _lastNews;
    int _held; // -1 for none

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS minewar(player TEXT PRIMARY KEY, state TEXT)");

    public MineField(Ask ask, Contender hero)
    {
        (_ask, _hero) = (ask, hero);
        Read();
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
    public static uint LastNews(Ask ask) => ask.Data.One($"SELECT count(*) FROM minewar WHERE player = {ask.Player}", 0) > 0 ? new MineField(ask, Guests.Note(ask))._lastNews : 0;

    /// <summary>A place by its size and its number among those; -1 if there is none.</summary>
    public static int PlaceOf(_MineType size, int index) => size switch
    {
        _MineType.Huge => 0,
        _MineType.Large when index is >= 0 and < _LargeMineCount => 1 + index,
        _MineType.Medium when index is >= 0 and < _MediumMineCount => FirstMedium + index,
        _MineType.Small => SmallMine,
        _ => -1,
    };

    static DataManager Tables => DataManager.Instance();

    MineWarData Area => Tables._arrMineWar[(int)Math.Clamp(_area, 1, Tables._arrMineWar.Count) - 1];

    uint Today => _ask.Now / Day;

    /// <summary>Lets him fight for a place, if that one still holds it.</summary>
    public JsonObject Enter(int place, uint target)
    {
        if (place < 0 || place == _held || place < SmallMine && _places[place].Owner != target)
            return Tell("info");
        if (target == 0 && Left(_ask.Now) == 0)
            return Tell("info");
        var more = new List<(string, object?)> { ("target", target) };
        if (place < SmallMine)
        {
            _places[place].Until = Math.Max(_places[place].Until, _ask.Now + FightTime);
            if (Rivals.Find(_ask, target) is { } rival)
            {
                Rivals.Meet(_ask, rival);
                more.Add(("data", RivalBuild.Of(rival)));
            }
        }
        Keep();
        return Tell("fight", [.. more]);
    }

    /// <summary>A fight for a place is over. Whoever tells it twice hears the same again.</summary>
    public JsonObject End(int place, uint fight, bool won)
    {
        if (place < 0 || place == _held && fight != _fight)
            return Tell("info");
        if (fight != _fight)
        {
            var (reward, occupies) = (0L, false);
            (uint Kind, long Amount, uint Seconds, uint Size) former = default;
            if (won)
            {
                if (place < SmallMine && _places[place].Owner != 0)
                    reward = (long)(Dug(place, _places[place].Since, _ask.Now) * _plunderRate);
                former = GiveUp(_ask.Now);
                occupies = Left(_ask.Now) > 0;
                if (place < SmallMine)
                    _places[place] = (0, 0, _ask.Now + Hour);
                if (occupies)
                    (_held, _since, _attacks) = (place, _ask.Now, 0);
            }
            _fight = fight;
            _told = new JsonObject
            {
                ["res"] = won ? "1" : "0",
                ["reward"] = reward.Digits(),
                ["oldType"] = former.Kind.Digits(),
                ["oldReward"] = former.Amount.Digits(),
                ["oldTime"] = former.Seconds.Digits(),
                ["oldSize"] = former.Size.Digits(),
                ["occupyRes"] = occupies ? "1" : "0",
            }.Write();
            Keep();
        }
        return Tell("fightres", [.. Json.ParseObject(_told).Select(static one => (one.Key, (object?)one.Value.Text()))]);
    }

    /// <summary>He gives up his place, once he has held it for long enough.</summary>
    public JsonObject Leave()
    {
        if (_held < 0)
            return Tell("info");
        if (_ask.Now < _since + _retreatLimit)
            return Tell("retreat", ("type", 0), ("reward", -1));
        var (kind, amount, seconds, _) = GiveUp(_ask.Now);
        Keep();
        return Tell("retreat", ("type", kind), ("reward", amount), ("time", seconds));
    }

    /// <summary>All that the game shows of it.</summary>
    public JsonObject Tell(string result, params (string, object?)[] more)
    {
        var table = new JsonObject { ["id"] = _area.Digits(), ["monster"] = Area._monster.Digits() };
        foreach (var (i, (kind, output)) in Area._sizes.Index())
        {
            string size = ((_MineType)i + 1).ToString().ToLowerInvariant();
            (table[$"{size}type"], table[$"{size}output"]) = (kind.Digits(), output.Digits());
        }
        for (int place = 0; place < SmallMine; place++)
        {
            var (owner, since) = place == _held ? (_hero.Id, _since) : (_places[place].Owner, _places[place].Since);
            string size = SizeOf(place).ToString().ToLowerInvariant(), at = place == 0 ? "" : IndexOf(place).ToString();
            (table[$"{size}owner{at}"], table[$"{size}time{at}"]) = (owner.Digits(), since.Digits());
        }
        var all = new JsonArray(table);
        foreach (uint owner in _places.Select(static place => place.Owner).Where(static owner => owner != 0).Distinct())
            if (Rivals.Find(_ask, owner) is { } rival)
            {
                var row = _ask.Describe(rival);
                row["power"] = rival.Power.Digits();
                all.Add((JsonNode)row);
            }
        var answer = Ask.Yes([("info", new JsonObject
        {
            ["curminewar"] = _area.Digits(),
            ["nextminewar"] = _area.Digits(),
            ["smallmine"] = (_held == SmallMine ? _since : 0).Digits(),
            ["minewartime"] = (Today * Day + Used(Today)).Digits(),
            ["table"] = all,
        }), ("log", _news.DeepClone()), .. more]);
        answer["result"] = result;
        return answer;
    }

    /// <summary>What a place yields from one time to another.</summary>
    long Dug(int place, uint from, uint to) => to < from ? 0 : (to - from) / Minute * (long)Area._sizes[(int)SizeOf(place) - 1].Output;

    uint Used(uint day) => _day == day ? Math.Min(_used, _maxOccupyTime) : 0;

    /// <summary>The seconds for which he may still hold places on the day of a time.</summary>
    uint Left(uint at) => _maxOccupyTime - Used(at / Day);

    /// <summary>He holds nothing any more. Gives what that has brought him.</summary>
    (uint Kind, long Amount, uint Seconds, uint Size) GiveUp(uint at)
    {
        if (_held < 0)
            return default;
        var size = SizeOf(_held);
        var former = (Area._sizes[(int)size - 1].Kind, Dug(_held, _since, at), at - _since, (uint)size);
        uint day = at / Day;
        (_used, _day) = (Used(day) + at - Math.Max(_since, day * Day), day);
        if (_held < SmallMine)
            _places[_held] = (0, 0, at + Hour);
        _held = -1;
        return former;
    }

    /// <summary>Some have come for his place, and his time may be up: after eight hours of a day.</summary>
    void Defend()
    {
        if (_held < 0)
            return;
        uint midnight = (_since / Day + 1) * Day, end = _since + Left(_since) <= midnight ? _since + Left(_since) : midnight + _maxOccupyTime;
        while (_held is >= 0 and < SmallMine)
        {
            uint at = _since + (_attacks + 1) * Peace + (uint)(Luck.Of(_since, _attacks) * Hour);
            if (at >= Math.Min(end, _ask.Now))
                break;
            _attacks++;
            if (Near(.75f + .3f * Luck.Of(at, 1)) is not { } rival)
                continue;
            if (_hero.Power * (.9f + .2f * Luck.Of(at, 2)) > rival.Power)
            {
                Note(defence_success, at, SizeOf(_held), rival.Name, 0, 0, 0);
                continue;
            }
            int lost = _held;
            var (kind, amount, _, _) = GiveUp(at);
            long taken = (long)(amount * _plunderRate);
            Note(defence_fail, at, SizeOf(lost), rival.Name, kind, taken, amount - taken);
            _places[lost] = (rival.Id, at, at + 4 * Hour);
        }
        if (_held >= 0 && _ask.Now >= end)
        {
            var size = SizeOf(_held);
            var (kind, amount, seconds, _) = GiveUp(end);
            Note(finish, end, size, "", kind, seconds, amount);
        }
    }

    /// <summary>Whose hours are over leaves his place to another one, or to nobody.</summary>
    void Turn()
    {
        for (int place = 0; place < SmallMine; place++)
        {
            if (place == _held || _ask.Now < _places[place].Until)
                continue;
            uint luck = _ask.Now / Minute * SmallMine + (uint)place;
            uint length = 3 * Hour + (uint)(6 * Hour * Luck.Of(luck, 1)), since = _ask.Now - (uint)(length * .6f * Luck.Of(luck, 2));
            var (free, weakest, strongest) = _sizes[(int)SizeOf(place) - 1];
            uint owner = Luck.Of(luck, 3) < free ? 0 : Near(weakest + (strongest - weakest) * Luck.Of(luck, 4))?.Id ?? 0;
            _places[place] = (owner, owner == 0 ? 0 : since, since + length);
        }
    }

    /// <summary>Somebody who has such a share of the hero's power, and holds nothing.</summary>
    Contender? Near(float share) => (_all ??= Rivals.All(_ask)).Where(rival => !Array.Exists(_places, place => place.Owner == rival.Id)).MinBy(rival => MathF.Abs(rival.Power - share * _hero.Power));

    Contender[]? _all;

    void Note(MineWarLog._logEvent what, uint time, _MineType size, string rival, uint kind, long taken, long left)
    {
        _lastNews = Math.Max(_lastNews + 1, _ask.Now); // higher than all that he knows, even if this world was lost and began anew
        _news.Add((JsonNode)new JsonObject
        {
            ["id"] = _lastNews.Digits(),
            ["event"] = ((int)what).Digits(),
            ["time"] = time.Digits(),
            ["minetype"] = ((int)size).Digits(),
            ["attacker_name"] = rival,
            ["outputtype"] = kind.Digits(),
            ["mineTake"] = taken.Digits(),
            ["mineRemain"] = left.Digits(),
        });
    }

    void Read()
    {
        string kept = _ask.Data.One($"SELECT state FROM minewar WHERE player = {_ask.Player}", "{}");
        var state = Json.ParseObject(kept);
        (_area, _held, _since, _attacks) = (state["area"].As(0u), state["held"].As(-1), state["since"].As(0u), state["attacks"].As(0u));
        (_day, _used, _fight, _told, _lastNews) = (state["day"].As(0u), state["used"].As(0u), state["fight"].As(0u), state["told"].Text(), state["last"].As(0u));
        foreach (var (i, place) in (state["places"] as JsonArray ?? []).Take(SmallMine).Index())
            _places[i] = (place?[0].As(0u) ?? 0, place?[1].As(0u) ?? 0, place?[2].As(0u) ?? 0);
        long known = _ask.Whole("known");
        _news = [.. (state["news"] as JsonArray ?? []).Where(one => one?["id"].As(0L) > known).TakeLast(MostNews).Select(static one => one!.DeepClone())];
    }

    void Keep()
    {
        string state = new JsonObject
        {
            ["area"] = _area,
            ["held"] = _held,
            ["since"] = _since,
            ["attacks"] = _attacks,
            ["day"] = _day,
            ["used"] = _used,
            ["fight"] = _fight,
            ["told"] = _told,
            ["last"] = _lastNews,
            ["places"] = new JsonArray([.. _places.Select(static place => new JsonArray(place.Owner, place.Since, place.Until))]),
            ["news"] = _news.DeepClone(),
        }.Write();
        _ask.Data.Run($"INSERT OR REPLACE INTO minewar VALUES({_ask.Player}, {state})");
    }
}
