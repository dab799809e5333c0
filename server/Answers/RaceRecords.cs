using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the rankings of the races against the clock, which start anew every Monday.</summary>
[Answers("/game.php", "speciallevel")]
sealed class RaceRecords : IAnswer
{
    const int MaxRows = 50;
    const int CacheTime = 300; // seconds
    const float RunnerShare = .15f; // the share of rivals who run a race in a week
    const int NumbersPerWeek = 64; // random numbers for each week: more than there are races

    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS race(player TEXT, race INTEGER, best INTEGER, week INTEGER, now INTEGER, PRIMARY KEY(player, race))");
        data.Run($"CREATE TABLE IF NOT EXISTS raceweek(player TEXT PRIMARY KEY, week INTEGER)");
    }

    public JsonObject Answer(Ask ask)
    {
        var hero = PlayedHeroTable.Update(ask);
        int week = ask.Week;
        uint id = (uint)ask.Whole("levelid");
        switch (ask.Text("action"))
        {
            case "save":
                bool isNewWeek = IsNewWeek(ask, week);
                Save(ask, id, week, isNewWeek ? ask.Whole("record") : Math.Max(ask.Whole("record"), ask.Whole("weekbest"))); // an earlier report of the week's best may have been lost
                return MakeAnswer(ask, id, week, ("needreset", isNewWeek));
            case "get":
                return MakeAnswer(ask, id, week, ("nextupdatetime", ask.Now + CacheTime), ("levelinfo", GetRanking(ask, hero, id, week)));
            case "checkreset":
                return Ask.Yes(("needreset", IsNewWeek(ask, week)));
            case "havereset": // the game has cleared its records for the new week
                SaveKnownWeek(ask, week);
                return Ask.Yes();
            default:
                return Ask.No();
        }
    }

    static JsonObject MakeAnswer(Ask ask, uint race, int week, params ReadOnlySpan<(string, object?)> more)
    {
        long ownRecord = GetPlayerRecord(ask, ask.Player, race, week);
        return Ask.Yes([.. more, ("best_record", ask.Data.FirstValue($"SELECT best FROM race WHERE player = {ask.Player} AND race = {race}", 0L)),
            ("cur_rank", ownRecord == 0 ? 0 : 1 + GetOtherRunners(ask, race, week).Count(other => other.Record > ownRecord)), ("cur_best_recrod", ownRecord)]);
    }

    static void Save(Ask ask, uint race, int week, long record)
    {
        record = Math.Max(0, record);
        ask.Data.Run($"""
            INSERT INTO race VALUES({ask.Player}, {race}, {record}, {week}, {record})
            ON CONFLICT DO UPDATE SET best = max(best, excluded.best), now = CASE week WHEN excluded.week THEN max(now, excluded.now) ELSE excluded.now END, week = excluded.week
            """);
    }

    static JsonArray GetRanking(Ask ask, Contender hero, uint race, int week)
    {
        var all = GetOtherRunners(ask, race, week).ToList();
        if (GetPlayerRecord(ask, ask.Player, race, week) is > 0 and var own)
            all.Add((hero, own));
        return [.. all.OrderByDescending(static one => one.Record).ThenBy(one => one.Runner != hero).Take(MaxRows).Select((one, i) =>
        {
            var row = ask.Describe(one.Runner, i + 1);
            row["record"] = one.Record.ToJsonText();
            return row;
        })];
    }

    /// <summary>True if the records that the game holds belong to another week, so that it has to reset them.</summary>
    static bool IsNewWeek(Ask ask, int week)
    {
        int knownWeek = ask.Data.FirstValue($"SELECT week FROM raceweek WHERE player = {ask.Player}", 0);
        if (knownWeek == 0)
            SaveKnownWeek(ask, week);
        return knownWeek != 0 && knownWeek != week;
    }

    static void SaveKnownWeek(Ask ask, int week) => ask.Data.Run($"INSERT OR REPLACE INTO raceweek VALUES({ask.Player}, {week})");

    /// <summary>Returns the record of a player's hero in this week; 0 if there is none.</summary>
    static long GetPlayerRecord(Ask ask, string player, uint race, int week) => ask.Data.FirstValue($"SELECT now FROM race WHERE player = {player} AND race = {race} AND week = {week}", 0L);

    static IEnumerable<(Contender Runner, long Record)> GetOtherRunners(Ask ask, uint race, int week) =>
        from one in Rivals.OtherHeroesIn(ask, ask.Town)
        let record = one is PlayedHero playedHero ? GetPlayerRecord(ask, playedHero.Player, race, week) : GetRivalRecord(one, race, week)
        where record > 0
        select (one, record);

    /// <summary>Returns the made-up record of a rival; 0 if he has not run the race. The best rivals get slightly more than the last star requires.</summary>
    static long GetRivalRecord(Contender rival, uint race, int week)
    {
        uint index = (uint)(week * NumbersPerWeek + race);
        if (!DataManager.Instance()._dicSpecialLevelData.TryGetValue(race, out var level) || rival.Layer < level._uUnlockLevel || FixedRandom.Of(rival.Id, index) >= RunnerShare)
            return 0;
        // Each rival has a lasting skill in each race, and better and worse weeks.
        float skill = .7f * FixedRandom.Of(rival.Id, race + 100) + .3f * FixedRandom.Of(rival.Id, index + 1_000_000);
        return (long)(level._uTartget[^1] * (.25f + .85f * skill));
    }
}
