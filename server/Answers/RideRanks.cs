using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the ranking of a ride, or of all rides together under the id 0. Also saves the power of the player's own rides.</summary>
[Answers("/game.php", "ride")]
sealed class RideRanks : IAnswer
{
    const int MaxRows = 100, CacheTime = 60; // rows; seconds

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS ride(player TEXT, ride INTEGER, power INTEGER, PRIMARY KEY(player, ride))");

    public JsonObject Answer(Ask ask)
    {
        var hero = PlayedHeroTable.Update(ask);
        uint ride = (uint)ask.Whole("rideid");
        if (ask.Text("action") == "info")
        {
            ask.Data.Run($"INSERT OR REPLACE INTO ride VALUES({ask.Player}, {ride}, {ask.Whole("fightval")})");
            return Ask.Yes();
        }
        var rows = Rivals.OtherHeroesIn(ask, ask.Town).Append(hero).Select(one => (Rider: one, Power: one is PlayedHero playedHero ? GetReportedPower(ask, playedHero.Player, ride) : RivalRides.PowerOf(one.Id, one.Layer, ride)))
            .Where(static one => one.Power > 0).OrderByDescending(static one => one.Power).Take(MaxRows).Select(one =>
            {
                var row = ask.Describe(one.Rider);
                row["fightval"] = one.Power.ToJsonText();
                return row;
            });
        return Ask.Yes(("refreshTime", CacheTime), ("data", new JsonArray([.. rows])));
    }

    /// <summary>Returns the power of a player's ride, or of all his rides under the id 0, as the game last reported it; 0 if it never did.</summary>
    public static long GetReportedPower(Ask ask, string player, uint ride) => ask.Data.FirstValue($"SELECT power FROM ride WHERE player = {player} AND ride = {ride}", 0L);
}
