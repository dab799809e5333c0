using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// The summit duel: a league of the hero and 49 rivals of about his power, from all towns. It runs from Monday to Monday.
/// After each week, the best ten rise to the next level, and the last ten fall.
/// </summary>
sealed class Summit
{
    const int Levels = 6, Members = 50, Climbers = 10, Fallers = 10;
    const int FreeDuels = 5;
    const int WinPoints = 20, LossPoints = -10, WinCoins = 20, LossCoins = 5;
    const int RivalPoints = 430, RivalPointsPerLevel = 30; // the most points of a rival in a week, and the increase for each level
    const int AwayChallenges = 2, MaxLogEntries = 30; // challenges while the player is away; duels in the log
    const char BegunMark = '+'; // marks the key of a duel that has begun, and so counts
    const float RivalPower = .92f, RivalPowerPerLevel = .025f; // the power of the rivals in relation to the hero's, and the increase for each level above the first

    readonly Ask _ask;
    readonly Contender _hero;
    int _week, _level, _previousLevel, _points, _coins, _day, _duelNumber;
    long _duelsByDay; // the duels begun on each day of the week, one byte a day
    string _boughtWares = "{}", _openDuel = "", _lastResult = ""; // JSON: how often each ware was bought; the key of the chosen duel; the last duel's key, points and coins

    public static void Prepare(Database data)
    {
        data.Run($"""
            CREATE TABLE IF NOT EXISTS summit(player TEXT PRIMARY KEY, week INTEGER, height INTEGER, points INTEGER, coins INTEGER, day INTEGER, used INTEGER,
                fights INTEGER, bought TEXT, foe TEXT, told TEXT)
            """);
        data.Run($"CREATE TABLE IF NOT EXISTS summitleague(player TEXT, rival INTEGER)");
        data.Run($"CREATE TABLE IF NOT EXISTS summitlog(player TEXT, time INTEGER, won INTEGER, own INTEGER, rival INTEGER, points INTEGER, coins INTEGER)");
    }

    public Summit(Ask ask, Contender hero)
    {
        (_ask, _hero) = (ask, hero);
        if (!Read())
        {
            (_level, _day) = (1, ask.Day);
            ChooseLeague();
        }
        if (_week == ask.Week)
            BeginDay();
    }

    /// <summary>Begins a new week if the last one is over, and moves the hero up or down. After a wrong clock, an interrupted week goes on.</summary>
    public void BeginWeek()
    {
        if (_week == _ask.Week)
            return;
        bool clockWasAhead = _week > _ask.Week;
        Save();
        Rename(_ask.Player, KeyOfWeek(_week));
        if (!clockWasAhead)
        {
            uint place = Place(GetRivals(elapsed: 1));
            _previousLevel = _level;
            _level = place <= Climbers ? Math.Min(Levels, _level + 1) : place > Members - Fallers ? Math.Max(1, _level - 1) : _level;
        }
        var (newLevel, coins, duelNumber) = (_level, _coins, _duelNumber);
        bool isResumed = Rename(KeyOfWeek(_ask.Week), _ask.Player) && Read();
        if (isResumed)
            (_level, _coins, _duelNumber) = (clockWasAhead ? _level : newLevel, coins, duelNumber);
        else
            (_points, _boughtWares, _openDuel, _lastResult, _day, _duelsByDay) = (0, "{}", "", "", _ask.Day, 0);
        ChooseLeague();
        if (clockWasAhead && !isResumed) // the hero gets the points of the league's middle at the end of the week, so that he doesn't fall for coming late, or for leaving once the clock is right
            _points = GetRivals(elapsed: 1).ElementAtOrDefault(Members / 2).Points;
        BeginDay();
    }

    /// <summary>Chooses a rival of the league for the next duel, with a key for its result; null if the player has not agreed to the price.</summary>
    public (string Key, Contender Foe)? ChooseFoe(long acceptedPrice)
    {
        if (acceptedPrice < Price || GetRivals(Elapsed) is not { Length: > 0 } league)
            return null;
        _duelNumber++;
        var foe = league[(int)(FixedRandom.Of((uint)_duelNumber, (uint)_week) * league.Length)].Who;
        _openDuel = $"{_duelNumber}-{foe.Id}";
        return (_openDuel, foe);
    }

    /// <summary>Counts the chosen duel as begun, once. The game may report its end first.</summary>
    public void CountDuel()
    {
        if (_openDuel.Length == 0 || _openDuel[0] == BegunMark)
            return;
        _duelsByDay += 1L << ShiftOfToday;
        _openDuel = BegunMark + _openDuel;
    }

    /// <summary>Records the result of a duel, once, and returns what the hero gets for it.</summary>
    public (int Points, int Coins) EndDuel(string key, bool won)
    {
        if (key.Length == 0 || key != _openDuel.TrimStart(BegunMark))
            return key.Length > 0 && _lastResult.Split(' ') is [var last, var points, var coins] && last == key ? (int.Parse(points), int.Parse(coins)) : (0, 0);
        CountDuel();
        var (gain, pay) = won ? (WinPoints, WinCoins) : (Math.Max(LossPoints, -_points), LossCoins);
        _points += gain;
        _coins += pay;
        LogDuel(_ask.Now, won, byHero: true, uint.Parse(key.Split('-')[1]), gain, pay);
        (_openDuel, _lastResult) = ("", $"{key} {gain} {pay}");
        return (gain, pay);
    }

    /// <summary>Sells a ware of the summit shop. Returns false if the hero can't pay it or can't have so many.</summary>
    public bool Sell(uint id, int count)
    {
        if (DataManager.Instance()._arrTopBattleShopData.Find(ware => ware.id == id) is not { } ware || count < 1)
            return false;
        var bought = (JsonObject)JsonNode.Parse(_boughtWares)!;
        int had = bought[$"{id}"].As(0);
        long price = (long)ware._price.data * count;
        if (price > _coins || ware._buytime > 0 && had + (long)count > ware._buytime)
            return false;
        _coins -= (int)price;
        if (ware._buytime > 0)
            bought[$"{id}"] = had + count;
        _boughtWares = bought.Write();
        Gifts.Give(_ask, nameof(Summit), $"{ware._itemID}_{(long)ware._count.data * count}");
        return true;
    }

    /// <summary>Returns the hero's last duels, the newest first. Those of a later day were fought while the clock was ahead, and are left out.</summary>
    public JsonArray Log() => [.. _ask.Data.Rows($"""
        SELECT time, won, own, rival, points, coins FROM summitlog WHERE player = {_ask.Player} AND time < {_ask.Now + Calendar.Day}
        ORDER BY time DESC, rowid DESC LIMIT {MaxLogEntries}
        """, static row => Enumerable.Range(0, 6).Select(row.GetInt64).ToArray()).Select(row => new JsonObject
        {
            ["time"] = row[0].ToJsonText(), ["res"] = row[1].ToJsonText(), ["isAtker"] = row[2].ToJsonText(),
            ["targetname"] = Rivals.Find(_ask, (uint)row[3])?.Name ?? "?", ["points"] = row[4].ToJsonText(), ["coins"] = row[5].ToJsonText(),
        })];

    /// <summary>Saves the state of the league, and returns an answer with all of it and more values.</summary>
    public JsonObject MakeAnswer(params (string, object?)[] more)
    {
        Save();
        var others = GetRivals(Elapsed);
        uint place = Place(others);
        var rows = others.Select(one => Row(one.Who, one.Points)).ToList();
        rows.Insert((int)place - 1, Row(_hero, _points));
        var answer = Ask.Yes([("endtime", Calendar.StartOfWeek((uint)_week + 1)), ("level", _level), ("rank", place), ("points", _points),
            ("challenge", DuelsToday), ("challengemax", FreeDuels), ("level_up", Climbers), ("level_down", Members - Fallers + 1),
            ("top_players", new JsonArray([.. rows])), ("coins", _coins), ("shop", _boughtWares), .. more]);
        if (_previousLevel > 0) // this request has begun a new week
            (answer["new_battle"], answer["lastlevel"]) = (true, _previousLevel.ToJsonText());
        return answer;

        JsonObject Row(Contender who, int points)
        {
            var row = _ask.Describe(who);
            (row["uuid"], row["points"]) = (who.Id.ToJsonText(), points.ToJsonText());
            return row;
        }
    }

    public void Save() => _ask.Data.Run($"""
        INSERT OR REPLACE INTO summit VALUES({_ask.Player}, {_week}, {_level}, {_points}, {_coins}, {_day}, {_duelsByDay}, {_duelNumber}, {_boughtWares}, {_openDuel}, {_lastResult})
        """);

    /// <summary>Returns the key under which an interrupted week of the player is saved.</summary>
    string KeyOfWeek(int week) => $"{_ask.Player} {week}";

    bool Rename(string player, string other) => _ask.Data.Run($"UPDATE summit SET player = {other} WHERE player = {player}") > 0;

    /// <summary>Loads the hero's state. Returns false if there is none yet.</summary>
    bool Read()
    {
        if (_ask.Data.Rows($"SELECT week, height, points, coins, day, used, fights, bought, foe, told FROM summit WHERE player = {_ask.Player}", static row =>
            (Numbers: Enumerable.Range(0, 7).Select(row.GetInt64).ToArray(), Bought: row.GetString(7), Foe: row.GetString(8), Told: row.GetString(9))) is not [var read])
            return false;
        (_week, _level, _points, _coins, _day) = ((int)read.Numbers[0], (int)read.Numbers[1], (int)read.Numbers[2], (int)read.Numbers[3], (int)read.Numbers[4]);
        (_duelsByDay, _duelNumber) = (read.Numbers[5], (int)read.Numbers[6]);
        (_boughtWares, _openDuel, _lastResult) = (read.Bought, read.Foe, read.Told);
        return true;
    }

    void BeginDay()
    {
        if (_day >= _ask.Day)
            return; // today's challenges have come, perhaps before the clock was set back
        SimulateChallenges();
        _day = _ask.Day;
    }

    /// <summary>The price of the next duel in gems; 0 while duels are free.</summary>
    public int Price => TopBattleState.PriceAfter(DuelsToday - FreeDuels);

    int ShiftOfToday => 8 * (int)Calendar.WeekdayOf((uint)_ask.Day);

    int DuelsToday => (byte)(_duelsByDay >> ShiftOfToday);

    /// <summary>The share of the week that has passed, from 0 to 1.</summary>
    float Elapsed => Math.Clamp((_ask.Now - (long)Calendar.StartOfWeek((uint)_week)) / (float)(Calendar.Week * Calendar.Day), 0, 1);

    uint Place(IEnumerable<(Contender Who, int Points)> others) => 1 + (uint)others.Count(other => other.Points > _points);

    /// <summary>Returns the rivals of the league with their points when this share of the week has passed, the best first.</summary>
    (Contender Who, int Points)[] GetRivals(float elapsed) => [.. _ask.Data.Rows($"SELECT rival FROM summitleague WHERE player = {_ask.Player}", static row => (uint)row.GetInt64(0))
        .Select(id => Rivals.Find(_ask, id)).OfType<Contender>()
        .Select(who => (who, (int)((RivalPoints + RivalPointsPerLevel * _level) * MathF.Pow(FixedRandom.Of(who.Id, (uint)(50 + _week)), 1.2f) * elapsed / 10) * 10))
        .OrderByDescending(static one => one.Item2).ThenByDescending(static one => one.who.Power)];

    void ChooseLeague()
    {
        _week = _ask.Week;
        _ask.Data.Run($"DELETE FROM summitleague WHERE player = {_ask.Player}");
        float strength = _hero.Power * (RivalPower + RivalPowerPerLevel * (_level - 1));
        foreach (var rival in Rivals.InAllTowns(_ask).OrderBy(rival => MathF.Abs(rival.Power - strength)).Take(Members - 1))
            _ask.Data.Run($"INSERT INTO summitleague VALUES({_ask.Player}, {rival.Id})");
    }

    /// <summary>Simulates duels to which rivals challenged the hero while the player was away.</summary>
    void SimulateChallenges()
    {
        var league = GetRivals(Elapsed);
        for (int i = 0; i < AwayChallenges && league.Length > 0; i++)
        {
            uint seed = (uint)(_ask.Day * AwayChallenges + i);
            var rival = league[(int)(FixedRandom.Of(seed, 61) * league.Length)].Who;
            bool won = _hero.Power * (.85f + .3f * FixedRandom.Of(seed, 62)) > rival.Power;
            int points = won ? WinPoints / 2 : Math.Max(LossPoints / 2, -_points);
            _points += points;
            LogDuel(_ask.Now - Calendar.Hour - (uint)(FixedRandom.Of(seed, 63) * 8 * Calendar.Hour), won, byHero: false, rival.Id, points, coins: 0);
        }
    }

    void LogDuel(uint time, bool won, bool byHero, uint rival, int points, int coins) =>
        _ask.Data.Run($"INSERT INTO summitlog VALUES({_ask.Player}, {time}, {(won ? 1 : 0)}, {(byHero ? 1 : 0)}, {rival}, {points}, {coins})");
}
