namespace Gloamhold.Server;

/// <summary>
/// The arena of the hero's town, with all places of a day. Rivals are ordered by power and a fixed random factor; the hero wins and loses his place in duels.
/// A rival whom the hero beats gets the hero's old place for the rest of the day.
/// </summary>
sealed class Arena
{
    const int MaxChallenges = 3; // at most, however long the player is away
    const int ChallengerReach = 8; // places below the hero from which he is challenged

    const int FoeReach = 24; // places above and below the hero from which his foes come, or a tenth of his own place if that is more
    const int FoeGroups = 3; // groups of rivals, who take turns when the player asks for other foes

    /// <summary>The foes on offer: whether each stands above the hero, and the best power for him in relation to the hero's.</summary>
    static readonly (bool Above, float Power)[] _foes = [(true, 1.15f), (true, 1), (true, .9f), (false, .9f), (false, .75f)];

    readonly Ask _ask;
    readonly Contender _hero;
    readonly List<Contender> _order;

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS arena(player TEXT PRIMARY KEY, day INTEGER, morning INTEGER, place INTEGER)");
        data.Run($"CREATE TABLE IF NOT EXISTS lookedround(player TEXT PRIMARY KEY, times INTEGER)"); // how often the player has asked for other foes
        data.Run($"CREATE TABLE IF NOT EXISTS beaten(player TEXT, rival INTEGER)"); // the rivals whom the hero has beaten today, in this order
        data.Run($"CREATE TABLE IF NOT EXISTS challenge(player TEXT, rival INTEGER, time INTEGER, lost INTEGER, won INTEGER)");
    }

    public Arena(Ask ask, Contender hero)
    {
        (_ask, _hero) = (ask, hero);
        _order = [.. Rivals.OtherHeroesIn(ask, ask.Town).OrderByDescending(Strength)];
        var savedPlaces = ask.Data.Rows($"SELECT day, morning, place FROM arena WHERE player = {ask.Player}", static row => (row.GetInt32(0), row.GetInt32(1), row.GetInt32(2)));
        foreach (var (day, placeInMorning, place) in savedPlaces)
            if (day == ask.Day)
                InsertHero(placeInMorning);
            else
                BeginDay(SimulateChallenges(place, ask.Day - day)); // a negative number of days, after a wrong clock, brings no challenges
        foreach (uint rival in ask.Data.Rows($"SELECT rival FROM beaten WHERE player = {ask.Player} ORDER BY rowid", static row => (uint)row.GetInt64(0)))
            Swap(rival);
    }

    public IReadOnlyList<Contender> Order => _order;

    /// <summary>The hero's place, from 1; <see cref="Network.Unranked"/> if he has none.</summary>
    public uint Place => _order.IndexOf(_hero) is >= 0 and var at ? (uint)at + 1 : Network.Unranked;

    /// <summary>Gives the hero a place at his first visit: below the rivals of his strength, so that he can win places.</summary>
    public void Enter()
    {
        if (Place == Network.Unranked)
            BeginDay(_order.Count(other => Strength(other) > _hero.Power * .8f) + 1);
    }

    /// <summary>Lets <see cref="Foes"/> return other rivals than before.</summary>
    public void ChangeFoes() => _ask.Data.Run($"INSERT INTO lookedround VALUES({_ask.Player}, 1) ON CONFLICT DO UPDATE SET times = times + 1");

    /// <summary>Returns the foes whom the hero can challenge, the best first.</summary>
    public IEnumerable<(uint Place, Contender Foe)> Foes()
    {
        int own = (int)Place, reach = Math.Max(FoeReach, own / 10);
        uint turn = _ask.Data.FirstValue($"SELECT times FROM lookedround WHERE player = {_ask.Player}", 0u);
        var candidates = _order.Select(static (one, i) => (Place: (uint)i + 1, Foe: one)).Where(one => one.Foe != _hero && Math.Abs(one.Place - own) <= reach).ToList();
        var foes = new List<(uint Place, Contender Foe)>();
        foreach (var (above, power) in _foes.Take(candidates.Count))
        {
            foes.Add(candidates.MinBy(one => (one.Place < own != above, !IsTheirTurn(one.Foe), MathF.Abs(one.Foe.Power - power * _hero.Power))));
            candidates.Remove(foes[^1]);
        }
        return foes.OrderBy(static one => one.Place);

        bool IsTheirTurn(Contender one) => (uint)(FoeGroups * FixedRandom.Of(one.Id, 1000 + turn / FoeGroups)) == turn % FoeGroups;
    }

    /// <summary>Records a victory of the hero over a rival. He gets the rival's place if it is better than his own.</summary>
    public void RecordVictory(uint rival)
    {
        int at = _order.FindIndex(other => other.Id == rival);
        if (at < 0 || at + 1 >= Place)
            return;
        _ask.Data.Run($"INSERT INTO beaten VALUES({_ask.Player}, {rival})");
        Swap(rival);
        _ask.Data.Run($"UPDATE arena SET place = {Place} WHERE player = {_ask.Player}");
    }

    /// <summary>Returns the challenges while the player was away, the oldest first. Both places are 0 if the hero kept his.</summary>
    /// <param name="known">The number of the last challenge that the game knows. If it is higher than all numbers here, the database was lost, and all challenges are returned.</param>
    public IEnumerable<(uint Number, uint Rival, uint Time, uint FromPlace, uint ToPlace)> GetChallenges(long known) => _ask.Data.Rows($"""
        SELECT rowid, rival, time, lost, won FROM challenge WHERE player = {_ask.Player} AND (rowid > {known} OR {known} > (SELECT max(rowid) FROM challenge)) ORDER BY rowid
        """, static row => ((uint)row.GetInt64(0), (uint)row.GetInt64(1), (uint)row.GetInt64(2), (uint)row.GetInt64(3), (uint)row.GetInt64(4)));

    public static float Strength(Contender rival) => rival.Power * (.9f + .2f * FixedRandom.Of(rival.Id, 20));

    /// <summary>Simulates the challenges while the player was away. Returns the place that the hero has now.</summary>
    int SimulateChallenges(int place, int days)
    {
        var dice = new Dice(_ask.Day);
        int secondsToday = (int)(Calendar.ToGameTime(_ask.Now) % Calendar.Day) + 1; // seconds since midnight; before that, the player may still have been here
        for (int night = Math.Min(days, MaxChallenges); night > 0; night--)
        {
            int challengerPlace = place + dice.Whole(1, ChallengerReach + 1);
            if (challengerPlace > _order.Count || WasChallengedOn((uint)(_ask.Day - night + 1)))
                continue;
            var rival = _order[challengerPlace - 1];
            bool lost = rival.Power * dice.Between(.8f, 1.1f) > _hero.Power;
            long time = _ask.Now - (night - 1) * Calendar.Day - dice.Whole(0, secondsToday);
            _ask.Data.Run($"INSERT INTO challenge VALUES({_ask.Player}, {rival.Id}, {time}, {(lost ? place : 0)}, {(lost ? challengerPlace : 0)})");
            place = lost ? challengerPlace : place;
        }
        return place;
    }

    /// <summary>True if the hero has been challenged on a day already, before the clock was set back.</summary>
    bool WasChallengedOn(uint day) =>
        _ask.Data.FirstValue($"SELECT count(*) FROM challenge WHERE player = {_ask.Player} AND time BETWEEN {Calendar.StartOf(day)} AND {Calendar.StartOf(day + 1) - 1}", 0) > 0;

    void BeginDay(int place)
    {
        _ask.Data.Run($"DELETE FROM beaten WHERE player = {_ask.Player}");
        _ask.Data.Run($"INSERT OR REPLACE INTO arena VALUES({_ask.Player}, {_ask.Day}, {place}, {place})");
        InsertHero(place);
    }

    void InsertHero(int place) => _order.Insert(Math.Clamp(place - 1, 0, _order.Count), _hero);

    void Swap(uint rival)
    {
        int own = _order.IndexOf(_hero), other = _order.FindIndex(one => one.Id == rival);
        if (other >= 0)
            (_order[own], _order[other]) = (_order[other], _order[own]);
    }
}
