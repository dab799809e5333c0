namespace Gloamhold.Server;

/// <summary>A race of the event calendar between the hero and 39 rivals, by the deepest layer or by the power of the rides. When it ends, a letter brings the prize for the hero's place.</summary>
static class CalendarRace
{
    const float RivalLead = 10, LayerSpread = 15; // layers: rivals are at most 5 behind and 25 ahead of the hero, so that he can catch up within days

    static readonly eEventType[] _kinds = [eEventType.eEventDiscovery, eEventType.eEventRideRank];

    static DataManager Tables => DataManager.Instance();

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS contest(player TEXT, kind INTEGER, begins INTEGER, ends INTEGER, PRIMARY KEY(player, kind))");
        Participants.Prepare(data);
    }

    /// <summary>Returns the ranking of a race, the best first; empty if there is no such race now.</summary>
    public static (Contender Who, long Score)[] GetRanking(Ask ask, eEventType kind)
    {
        UpdateRaces(ask);
        var hero = PlayedHeroTable.Update(ask);
        return FindCurrentRace(ask, kind, hero) is null ? [] : [.. MakeRanking(ask, kind, hero).Where(static one => one.Score > 0)];
    }

    /// <summary>Sends the hero the prizes for races that are over, and enters him in those that have begun.</summary>
    public static void UpdateRaces(Ask ask)
    {
        var hero = PlayedHeroTable.Update(ask);
        foreach (var kind in _kinds)
        {
            (uint, uint)[] over = [.. ask.Data.Rows($"SELECT begins, ends FROM contest WHERE player = {ask.Player} AND kind = {(int)kind} AND ends < {ask.Now}",
                static row => ((uint)row.GetInt64(0), (uint)row.GetInt64(1)))];
            foreach (var (begun, ends) in over)
            {
                int place = Array.FindIndex(MakeRanking(ask with { Now = ends }, kind, hero), one => one.Who == hero) + 1; // from the ranking at the end of the race, because the rivals have progressed since
                Letters.SendPrize(ask, kind, (uint)place, (uint)kind * 100_000 + Calendar.DayOf(begun));
                ask.Data.Run($"DELETE FROM contest WHERE player = {ask.Player} AND kind = {(int)kind}");
            }
            if (FindCurrentRace(ask, kind, hero) is { } race && GetScore(ask, kind, hero) > 0 && ask.Data.Run($"""
                INSERT INTO contest VALUES({ask.Player}, {(int)kind}, {race._uStartTime}, {race._uEndTime})
                ON CONFLICT DO UPDATE SET begins = excluded.begins, ends = excluded.ends WHERE begins <> excluded.begins
                """) > 0) // also replaces a later race, which was saved while the clock was ahead
            {
                var others = GetRivals(ask, kind, hero);
                others.Dismiss();
                _ = others.All; // chooses the rivals now, while they are near the hero
            }
        }
    }

    static CEventData? FindCurrentRace(Ask ask, eEventType kind, Contender hero) =>
        Tables.GetCalendarEvent(kind, Calendar.DayOf(ask.Now)) is { } race && race._uOpenLevel <= hero.Layer ? race : null;

    /// <summary>Returns the hero's score: his deepest layer, or the power of his rides, which is 0 without any.</summary>
    static long GetScore(Ask ask, eEventType kind, Contender hero) => kind == eEventType.eEventRideRank ? RideRanks.GetReportedPower(ask, ask.Player, RivalRides.AllRides) : hero.Layer;

    static (Contender Who, long Score)[] MakeRanking(Ask ask, eEventType kind, Contender hero)
    {
        bool rides = kind == eEventType.eEventRideRank;
        return [.. GetRivals(ask, kind, hero).All.Select(one => (one, rides ? RivalRides.PowerOf(one.Id, one.Layer) : one.Layer))
            .Prepend((hero, GetScore(ask, kind, hero))).OrderByDescending(static one => one.Item2)];
    }

    static Participants GetRivals(Ask ask, eEventType kind, Contender hero) =>
        new(ask, kind.ToString(), hero, kind == eEventType.eEventDiscovery ? rival => MathF.Max(0, MathF.Abs(rival.Layer - (hero.Layer + RivalLead)) - LayerSpread) : null);
}
