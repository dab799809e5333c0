/*
 * Keeps a hero's power, level and build for each layer whose gatekeeper he has beaten, and lists
 * up to three heroes who got past a layer. Saved rows of the town's played heroes come first, led
 * by the asking hero, and rivals fill the places left.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Saves which heroes have beaten the gatekeeper of a layer, and returns some of them.</summary>
[Answers("/game.php", "levelplayer")]
sealed class DoorOpeners : IAnswer
{
    const int MaxRows = 3;

    public static void Prepare(Database data) =>
        data.Run($"CREATE TABLE IF NOT EXISTS opener(player TEXT, layer INTEGER, power INTEGER, level INTEGER, build TEXT, PRIMARY KEY(player, layer))");

    public JsonObject Answer(Ask ask)
    {
        var hero = PlayedHeroTable.Update(ask);
        long layer = ask.Whole("level");
        if (ask.Text("action") == "save")
        {
            // The key is player and layer, so saving a layer again replaces the earlier row.
            ask.Data.Run($"INSERT OR REPLACE INTO opener VALUES({ask.Player}, {layer}, {hero.Power}, {hero.Level}, {ask.Text("data")})");
            return Ask.Yes();
        }
        // The saved power and level replace the present ones in a copy, so the list shows each
        // hero as he was when he saved.
        var played = PlayedHeroTable.Others(ask).Where(other => other.Town == ask.Town).Prepend(hero)
            .SelectMany(one => ask.Data.Rows($"SELECT power, level, build FROM opener WHERE player = {one.Player} AND layer = {layer}",
                row => Row(ask, one with { Power = (uint)row.GetInt64(0), Level = (uint)row.GetInt64(1) }, row.GetString(2))));
        // Rivals have no saved rows here, so a deeper layer is the proof: for layer 12, those on
        // 13 or beyond qualify, nearest first.
        var others = Rivals.InOwnTown(ask).Where(rival => rival.Layer > layer).OrderBy(static rival => rival.Layer).Take(MaxRows).Select(rival => Row(ask, rival, RivalBuild.Of(rival)));
        return Ask.Yes(("levelinfo", new JsonArray([.. played.Concat(others).Take(MaxRows)])));
    }

    static JsonObject Row(Ask ask, Contender one, string build)
    {
        var row = ask.Describe(one);
        (row["power"], row["data"]) = (one.Power.ToJsonText(), build);
        return row;
    }
}
