using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Whose rides are the best: those of a kind, or, under 0, all of somebody together.</summary>
[Answers("/game.php", "ride")]
sealed class RideRanks : IAnswer
{
    const int Shown = 100, Freshness = 60; // seconds

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS ride(player TEXT, ride INTEGER, power INTEGER, PRIMARY KEY(player, ride))");

    public JsonObject Answer(Ask ask)
    {
        var hero = Guests.Note(ask);
        uint ride = (uint)ask.Whole("rideid");
        if (ask.Text("action") == "info")
        {
            ask.Data.Run($"INSERT OR REPLACE INTO ride VALUES({ask.Player}, {ride}, {ask.Whole("fightval")})");
            return Ask.Yes();
        }
        long own = Own(ask, ride);
        var rows = Rivals.All(ask).Select(rival => (Rider: rival, Power: Stable.PowerOf(rival.Id, rival.Layer, ride))).Append((Rider: hero, Power: own))
            .Where(static one => one.Power > 0).OrderByDescending(static one => one.Power).Take(Shown).Select(one =>
            {
                var row = ask.Describe(one.Rider);
                row["fightval"] = one.Power.Digits();
                return row;
            });
        return Ask.Yes(("refreshTime", Freshness), ("data", new JsonArray([.. rows])));
    }

    /// <summary>What the game has told of the hero's own.</summary>
    public static long Own(Ask ask, uint ride) => ask.Data.One($"SELECT power FROM ride WHERE player = {ask.Player} AND ride = {ride}", 0L);
}
