using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the ranking of a ride, or of all rides together under the id 0. Also saves the power of the player's own rides.</summary>
[Answers("/game.php", "ride")]
sealed class RideRanks : IAnswer
{
    const int Shown = 100, Freshness = 60; // rows; seconds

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

    /// <summary>Returns the power of a player's ride, or of all his rides under the id 0, as the game last reported it; 0 if it never did.</summary>
    public static long Own(Ask ask, string player, uint ride) => ask.Data.One($"SELECT power FROM ride WHERE player = {player} AND ride = {ride}", 0L);
}
