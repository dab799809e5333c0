/*
 * Builds the mountain's state for the played hero on each request and applies the reported kill or
 * damage to it. The answer is made afterwards, so it includes the change.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about Mount Hiccup, the boss that all heroes fight together.</summary>
[Answers("/monsterattack.php")]
sealed class MountainAnswer : IAnswer
{
    public static void Prepare(Database data) => Mountain.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        var mountain = new Mountain(ask, PlayedHeroTable.Update(ask));
        // This check comes before the switch, so a closed mountain takes no kills or damage and
        // shows no ranking.
        if (!mountain.IsOpen)
            return Ask.No("null");
        switch (ask.Text("rc"))
        {
            case "info" or "bosshp":
                return mountain.MakeAnswer();
            case "killnormal":
                mountain.Beat((int)ask.Whole("index"), (uint)ask.Whole("monster"), (uint)ask.Whole("fight"));
                return mountain.MakeAnswer();
            case "bossdamage":
                // Only null refuses the report. A counted damage of 0 still gets the full answer.
                return mountain.CountDamage((uint)ask.Whole("fight"), ask.Whole("damage")) is { } counted ? mountain.MakeAnswer(("curdamage", counted)) : Ask.No();
            case "rank":
                return Ask.Yes(("rank", mountain.Rank()));
            default:
                return Ask.No();
        }
    }
}
