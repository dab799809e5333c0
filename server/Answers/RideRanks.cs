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
        var rows = Rivals.In(ask, ask.Town).Append(hero).Select(one => (Rider: one, Power: one is Guest guest ? Own(ask, guest.Player, ride) : Stable.PowerOf(one.Id, one.Layer, ride)))
            .Where(static one => one.Power > 0).OrderByDescending(static one => one.Power).Take(Shown).Select(one =>
            {
                var row = ask.Describe(one.Rider);
                row["fightval"] = one.Power.Digits();
                return row;
            });
        return Ask.Yes(("refreshTime", Freshness), ("data", new JsonArray([.. rows])));
    }

    /// <summary>What the game has told of those of somebody's hero.</summary>
    public static long Own(Ask ask, string player, uint ride) => ask.Data.One($"SELECT power FROM ride WHERE player = {player} AND ride = {ride}", 0L);
}
