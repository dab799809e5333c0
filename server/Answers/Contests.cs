using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the ranking of a race in the event calendar: by the deepest layer, or by the power of all rides.</summary>
[Answers("/game.php", "discovery")]
[Answers("/class.riderank.php")]
sealed class Contests : IAnswer
{
    const int Freshness = 60; // seconds

    public static void Prepare(Database data) => Contest.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        bool deep = ask.Text("rc") == "discovery";
        var standing = Contest.Tell(ask, deep ? eEventType.eEventDiscovery : eEventType.eEventRideRank);
        return Ask.Yes(("expireTime", Freshness), ("data", new JsonArray([.. standing.Select(one =>
        {
            var row = ask.Describe(one.Who);
            row[deep ? "maxmaplev" : "fightval"] = one.Worth.Digits();
            return row;
        })])));
    }
}
