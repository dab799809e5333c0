using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the ranking of a race in the event calendar: by the deepest layer, or by the power of all rides.</summary>
[Answers("/game.php", "discovery")]
[Answers("/class.riderank.php")]
sealed class CalendarRaceAnswer : IAnswer
{
    const int CacheTime = 60; // seconds

    public static void Prepare(Database data) => CalendarRace.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        bool byLayer = ask.Text("rc") == "discovery";
        var ranking = CalendarRace.GetRanking(ask, byLayer ? eEventType.eEventDiscovery : eEventType.eEventRideRank);
        return Ask.Yes(("expireTime", CacheTime), ("data", new JsonArray([.. ranking.Select(one =>
        {
            var row = ask.Describe(one.Who);
            row[byLayer ? "maxmaplev" : "fightval"] = one.Score.ToJsonText();
            return row;
        })])));
    }
}
