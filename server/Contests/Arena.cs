namespace Gloamhold.Server;

/// <summary>
/// Who stands where in the arena. The others stand by their strength and their luck; the hero has a place that he wins and loses.
/// Whom he beats has his old place for the rest of the day.
/// </summary>
sealed class Arena
{
    const int Challenges = 3; // most of them, however long he was away
    const int Reach = 8; // places below him from which he is challenged

    const int Near = 24; // places above and below him from which his foes come, or a tenth of his own
    const int Crowds = 3; // they take turns

    /// <summary>Three who have something to lose, and two who don't: how strong each of them should be, for one of the hero's power.</summary>
    static readonly (bool Above, float Power)[] _foes = [(true, 1.15f), (true, 1), (true, .9f), (false, .9f), (false, .75f)];

    readonly Ask _ask;
    readonly Contender _hero;
    readonly List<Contender> _order;

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS arena(player TEXT PRIMARY KEY, day INTEGER, morning INTEGER, place INTEGER)");
        data.Run($"CREATE TABLE IF NOT EXISTS lookedround(player TEXT PRIMARY KEY, times INTEGER)"); // for other foes
        data.Run($"CREATE TABLE IF NOT EXISTS beaten(player TEXT, rival INTEGER)"); // today, in this order
        data.Run($"CREATE TABLE IF NOT EXISTS challenge(player TEXT, rival INTEGER, time INTEGER, lost INTEGER, won INTEGER)");
    }

    public Arena(Ask ask, Contender hero)
    {
        (_ask, _hero) = (ask, hero);
        _order = [.. Rivals.In(ask, ask.Town).OrderByDescending(Strength)];
        var stands = ask.Data.Rows($"SELECT day, morning, place FROM arena WHERE player = {ask.Player}", static row => (row.GetInt32(0), row.GetInt32(1), row.GetInt32(2)));
        foreach (var (day, morning, place) in stands)
            if (day == ask.Day)
                Stand(morning);
            else
                Begin(Defend(place, ask.Day - day)); // nobody has come if the clock was ahead
        foreach (uint rival in ask.Data.Rows($"SELECT rival FROM beaten WHERE player = {ask.Player} ORDER BY rowid", static row => (uint)row.GetInt64(0)))
            Swap(rival);
    }

    public IReadOnlyList<Contender> Order => _order;

    /// <summary>His place, from 1 on.</summary>
    public uint Place => _order.IndexOf(_hero) is >= 0 and var at ? (uint)at + 1 : Network.Unranked;

    /// <summary>Whoever comes for the first time begins below those who are as strong as he: he has places to win.</summary>
    public void Enter()
    {
        if (Place == Network.Unranked)
            Begin(_order.Count(other => Strength(other) > _hero.Power * .8f) + 1);
    }

    /// <summary>Looks for others than last time.</summary>
    public void Turn() => _ask.Data.Run($"INSERT INTO lookedround VALUES({_ask.Player}, 1) ON CONFLICT DO UPDATE SET times = times + 1");

    /// <summary>Those who are near him, the best first. Who looks for others gets others, as far as there are any.</summary>
    public IEnumerable<(uint Place, Contender Foe)> Foes()
    {
        int own = (int)Place, reach = Math.Max(Near, own / 10);
        uint turn = _ask.Data.One($"SELECT times FROM lookedround WHERE player = {_ask.Player}", 0u);
        var near = _order.Select(static (one, i) => (Place: (uint)i + 1, Foe: one)).Where(one => one.Foe != _hero && Math.Abs(one.Place - own) <= reach).ToList();
        var foes = new List<(uint Place, Contender Foe)>();
        foreach (var (above, power) in _foes.Take(near.Count))
        {
            foes.Add(near.MinBy(one => (one.Place < own != above, !Comes(one.Foe), MathF.Abs(one.Foe.Power - power * _hero.Power))));
            near.Remove(foes[^1]);
        }
        return foes.OrderBy(static one => one.Place);

        bool Comes(Contender one) => (uint)(Crowds * Luck.Of(one.Id, 1000 + turn / Crowds)) == turn % Crowds;
    }

    /// <summary>He has beaten somebody, and gets his place if that is the better one.</summary>
    public void Beat(uint rival)
    {
        int at = _order.FindIndex(other => other.Id == rival);
        if (at < 0 || at + 1 >= Place)
            return;
        _ask.Data.Run($"INSERT INTO beaten VALUES({_ask.Player}, {rival})");
        Swap(rival);
        _ask.Data.Run($"UPDATE arena SET place = {Place} WHERE player = {_ask.Player}");
    }

    /// <summary>Who challenged him while he was away, the oldest first. Both places are 0 if he kept his.</summary>
    /// <param name="known">The number of the last one of whom he knows. If there is none, this world was lost and began anew.</param>
    public IEnumerable<(uint Number, uint Rival, uint Time, uint Lost, uint Won)> News(long known) => _ask.Data.Rows($"""
        SELECT rowid, rival, time, lost, won FROM challenge WHERE player = {_ask.Player} AND (rowid > {known} OR {known} > (SELECT max(rowid) FROM challenge)) ORDER BY rowid
        """, static row => ((uint)row.GetInt64(0), (uint)row.GetInt64(1), (uint)row.GetInt64(2), (uint)row.GetInt64(3), (uint)row.GetInt64(4)));

    public static float Strength(Contender rival) => rival.Power * (.9f + .2f * Luck.Of(rival.Id, 20));

    /// <summary>Some have tried to take his place while he was away. Gives the one that he has now.</summary>
    int Defend(int place, int days)
    {
        var dice = new Dice(_ask.Day);
        int today = (int)(Calendar.OwnTime(_ask.Now) % Calendar.Day) + 1; // seconds: nobody came before midnight, when he may still have been here
        for (int night = Math.Min(days, Challenges); night > 0; night--)
        {
            int from = place + dice.Whole(1, Reach + 1);
            if (from > _order.Count)
                continue;
            var rival = _order[from - 1];
            bool lost = rival.Power * dice.Between(.8f, 1.1f) > _hero.Power;
            long time = _ask.Now - (night - 1) * Calendar.Day - dice.Whole(0, today);
            _ask.Data.Run($"INSERT INTO challenge VALUES({_ask.Player}, {rival.Id}, {time}, {(lost ? place : 0)}, {(lost ? from : 0)})");
            place = lost ? from : place;
        }
        return place;
    }

    /// <summary>A day begins for him at this place.</summary>
    void Begin(int place)
    {
        _ask.Data.Run($"DELETE FROM beaten WHERE player = {_ask.Player}");
        _ask.Data.Run($"INSERT OR REPLACE INTO arena VALUES({_ask.Player}, {_ask.Day}, {place}, {place})");
        Stand(place);
    }

    void Stand(int place) => _order.Insert(Math.Clamp(place - 1, 0, _order.Count), _hero);

    void Swap(uint rival)
    {
        int own = _order.IndexOf(_hero), other = _order.FindIndex(one => one.Id == rival);
        if (other >= 0)
            (_order[own], _order[other]) = (_order[other], _order[own]);
    }
}
