using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the rankings of the races against the clock, which start anew every Monday.</summary>
[Answers("/game.php", "speciallevel")]
sealed class RaceRecords : IAnswer
{
    const int Shown = 50;
    const int Freshness = 300; // seconds
    const float Runners = .15f; // the share of rivals who run a race in a week
    const int WeekQuestions = 64; // random numbers for each week: more than there are races

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS race(player TEXT, race INTEGER, best INTEGER, week INTEGER, now INTEGER, PRIMARY KEY(player, race))");
        data.Run($"CREATE TABLE IF NOT EXISTS raceweek(player TEXT PRIMARY KEY, week INTEGER)");
    }

    public JsonObject Answer(Ask ask)
    {
        var hero = Guests.Note(ask);
        int week = ask.Week;
        uint id = (uint)ask.Whole("levelid");
        switch (ask.Text("action"))
        {
            case "save":
                Save(ask, id, week);
                return Tell(ask, id, week, ("needreset", IsNewWeek(ask, week)));
            case "get":
                return Tell(ask, id, week, ("nextupdatetime", ask.Now + Freshness), ("levelinfo", Best(ask, hero, id, week)));
            case "checkreset":
                return Ask.Yes(("needreset", IsNewWeek(ask, week)));
            case "havereset":
                Reset(ask, week);
                return Ask.Yes();
            default:
                return Ask.No();
        }
    }

    /// <summary>Returns an answer with the hero's records and rank in a race, and more if given.</summary>
    static JsonObject Tell(Ask ask, uint race, int week, params ReadOnlySpan<(string, object?)> more)
    {
        long now = Now(ask, ask.Player, race, week);
        return Ask.Yes([.. more, ("best_record", ask.Data.One($"SELECT best FROM race WHERE player = {ask.Player} AND race = {race}", 0L)),
            ("cur_rank", now == 0 ? 0 : 1 + Others(ask, race, week).Count(other => other.Record > now)), ("cur_best_recrod", now)]);
    }

    static void Save(Ask ask, uint race, int week)
    {
        long record = Math.Max(0, KnownWeek(ask) == week ? Math.Max(ask.Whole("record"), ask.Whole("weekbest")) : ask.Whole("record"));
        ask.Data.Run($"""
            INSERT INTO race VALUES({ask.Player}, {race}, {record}, {week}, {record})
            ON CONFLICT DO UPDATE SET best = max(best, excluded.best), now = CASE week WHEN excluded.week THEN max(now, excluded.now) ELSE excluded.now END, week = excluded.week
            """);
    }

    static JsonArray Best(Ask ask, Contender hero, uint race, int week)
    {
        var all = Others(ask, race, week).ToList();
        if (Now(ask, ask.Player, race, week) is > 0 and var own)
            all.Add((hero, own));
        return [.. all.OrderByDescending(static one => one.Record).ThenBy(one => one.Runner != hero).Take(Shown).Select((one, i) =>
        {
            var row = ask.Describe(one.Runner, i + 1);
            row["record"] = one.Record.Digits();
            return row;
        })];
    }

    /// <summary>True if the records that the game holds belong to another week, so that it has to reset them.</summary>
    static bool IsNewWeek(Ask ask, int week)
    {
        int known = KnownWeek(ask);
        if (known == 0)
            Reset(ask, week);
        return known != 0 && known != week;
    }

    /// <summary>The week of the records that the game holds; 0 if the server does not know it.</summary>
    static int KnownWeek(Ask ask) => ask.Data.One($"SELECT week FROM raceweek WHERE player = {ask.Player}", 0);

    static void Reset(Ask ask, int week) => ask.Data.Run($"INSERT OR REPLACE INTO raceweek VALUES({ask.Player}, {week})");

    /// <summary>The record of a player's hero in this week; 0 if there is none.</summary>
    static long Now(Ask ask, string player, uint race, int week) => ask.Data.One($"SELECT now FROM race WHERE player = {player} AND race = {race} AND week = {week}", 0L);

    /// <summary>The other heroes of this town who have run a race this week, with their records.</summary>
    static IEnumerable<(Contender Runner, long Record)> Others(Ask ask, uint race, int week) =>
        from one in Rivals.In(ask, ask.Town)
        let record = one is Guest guest ? Now(ask, guest.Player, race, week) : RecordOf(one, race, week)
        where record > 0
        select (one, record);

    /// <summary>The made-up record of a rival whom nobody plays; 0 if he has not run the race. The best rivals get slightly more than the last star requires.</summary>
    static long RecordOf(Contender rival, uint race, int week)
    {
        uint question = (uint)(week * WeekQuestions + race);
        if (!DataManager.Instance()._dicSpecialLevelData.TryGetValue(race, out var level) || rival.Layer < level._uUnlockLevel || Luck.Of(rival.Id, question) >= Runners)
            return 0;
        float skill = .7f * Luck.Of(rival.Id, race + 100) + .3f * Luck.Of(rival.Id, question + 1_000_000);
        return (long)(level._uTartget[^1] * (.25f + .85f * skill));
    }
}
