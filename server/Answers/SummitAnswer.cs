/*
 * Maps each option to calls on a Summit, which is built anew for each request from the hero that
 * PlayedHeroTable.Update returns. What has to outlast the request must therefore be saved before
 * the answer; "log", "fight" and "decchallengetime" call Save here for that.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the summit duel: its league, duels and shop.</summary>
[Answers("/class.topbattle.php")]
sealed class SummitAnswer : IAnswer
{
    public static void Prepare(Database data) => Summit.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        var summit = new Summit(ask, PlayedHeroTable.Update(ask));
        switch (ask.Text("option"))
        {
            case "info":
                summit.BeginWeek();
                return summit.MakeAnswer();
            case "log":
                summit.Save(); // saves the challenges that came while the player was away
                return Ask.Yes(("log", summit.Log()));
            case "fight":
                // Null means that no foe was chosen, and the request is refused before Save.
                if (summit.ChooseFoe(ask.Whole("gem")) is not var (key, foe))
                    return Ask.No();
                summit.Save();
                return Ask.Yes(("target", key), ("data", RivalBuild.Of(foe)), ("gem", summit.Price));
            case "decchallengetime":
                summit.CountDuel();
                summit.Save();
                return Ask.Yes();
            case "fightres":
                // Only a "res" of 1 counts as a victory; a missing one reads as 0 and so as a
                // defeat.
                var (points, coins) = summit.EndDuel(ask.Text("target"), ask.Whole("res") == 1);
                return summit.MakeAnswer(("addpoint", points), ("addcoin", coins));
            case "buy":
                // Clamping before the cast keeps a huge number from overflowing: 20000 becomes
                // 9999, and -5 becomes 0.
                int count = (int)Math.Clamp(ask.Whole("itemcount"), 0, 9999);
                return summit.Sell((uint)ask.Whole("item"), count) ? summit.MakeAnswer(("item", ask.Whole("item")), ("itemcount", count)) : Ask.No();
            default:
                return Ask.No();
        }
    }
}
