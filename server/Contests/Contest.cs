namespace Gloamhold.Server;

/// <summary>
/// A race of the calendar, as a hero finds it: he and some forty others, by how deep they have come or by what their rides are worth.
/// His place brings a letter when it is over.
/// </summary>
static class Contest
{
    const float Lead = 10, Spread = 15; // layers: most of the others are ahead of him, but no further than he can go in some days

    static readonly eEventType[] _kinds = [eEventType.eEventDiscovery, eEventType.eEventRideRank];

    static DataManager Tables => DataManager.Instance();

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS contest(player TEXT, kind INTEGER, begins INTEGER, ends INTEGER, PRIMARY KEY(player, kind))");
        Participants.Prepare(data);
    }

    /// <summary>All who take part, the first one first; nobody if there is no such race now.</summary>
    public static (Contender Who, long Worth)[] Tell(Ask ask, eEventType kind)
    {
        Settle(ask);
        var hero = Guests.Note(ask);
        return Running(ask, kind, hero) is null ? [] : [.. Standing(ask, kind, hero).Where(static one => one.Worth > 0)];
    }

    /// <summary>Sends him his prizes for those that are over, and lets him take part in those that have begun.</summary>
    public static void Settle(Ask ask)
    {
        var hero = Guests.Note(ask);
        foreach (var kind in _kinds)
        {
            (uint, uint)[] over = [.. ask.Data.Rows($"SELECT begins, ends FROM contest WHERE player = {ask.Player} AND kind = {(int)kind} AND ends < {ask.Now}",
                static row => ((uint)row.GetInt64(0), (uint)row.GetInt64(1)))];
            foreach (var (begun, ends) in over)
            {
                int place = Array.FindIndex(Standing(ask with { Now = ends }, kind, hero), one => one.Who == hero) + 1; // the others have gone on since, and he may have been away
                Letters.SendPrize(ask, kind, (uint)place, (uint)kind * 100_000 + Calendar.DayOf(begun));
                ask.Data.Run($"DELETE FROM contest WHERE player = {ask.Player} AND kind = {(int)kind}");
            }
            if (Running(ask, kind, hero) is { } race && Worth(ask, kind, hero) > 0 && ask.Data.Run($"""
                INSERT INTO contest VALUES({ask.Player}, {(int)kind}, {race._uStartTime}, {race._uEndTime})
                ON CONFLICT DO UPDATE SET begins = excluded.begins, ends = excluded.ends WHERE begins <> excluded.begins
                """) > 0) // else a clock that was ahead would keep him out
            {
                var others = Others(ask, kind, hero);
                others.Leave();
                _ = others.All; // whoever is near him now, not once he has got further
            }
        }
    }

    /// <summary>The race that goes on for heroes as deep as he.</summary>
    static CEventData? Running(Ask ask, eEventType kind, Contender hero) =>
        Tables.GetCalendarEvent(kind, Calendar.DayOf(ask.Now)) is { } race && race._uOpenLevel <= hero.Layer ? race : null;

    /// <summary>What he has to show; nothing for who doesn't ride.</summary>
    static long Worth(Ask ask, eEventType kind, Contender hero) => kind == eEventType.eEventRideRank ? RideRanks.Own(ask, ask.Player, Stable.All) : hero.Layer;

    static (Contender Who, long Worth)[] Standing(Ask ask, eEventType kind, Contender hero)
    {
        bool rides = kind == eEventType.eEventRideRank;
        return [.. Others(ask, kind, hero).All.Select(one => (one, rides ? Stable.PowerOf(one.Id, one.Layer) : one.Layer))
            .Prepend((hero, Worth(ask, kind, hero))).OrderByDescending(static one => one.Item2)];
    }

    static Participants Others(Ask ask, eEventType kind, Contender hero) =>
        new(ask, kind.ToString(), hero, kind == eEventType.eEventDiscovery ? rival => MathF.Max(0, MathF.Abs(rival.Layer - (hero.Layer + Lead)) - Spread) : null);
}
