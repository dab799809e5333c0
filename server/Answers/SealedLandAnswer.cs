/*
 * Turns each request about the event into a call on a SealedLand, which is built anew from the
 * request and the hero that PlayedHeroTable.Update returns. The option chooses the call. Where the
 * call can fail, false or null becomes Ask.No, and success becomes the answer that MakeAnswer
 * builds.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the sealed land, an event in three parts.</summary>
[Answers("/class.sealedland.php")]
sealed class SealedLandAnswer : IAnswer
{
    public static void Prepare(Database data) => SealedLand.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        var land = new SealedLand(ask, PlayedHeroTable.Update(ask));
        string option = ask.Text("option");
        // While the land is closed, only "part3damage" can get past this check, and only if
        // AcceptsLastFight is true. Even "rank" ends here.
        if (!land.IsOpen && !(option == "part3damage" && land.AcceptsLastFight))
        {
            // The result stays "fail", but "info" still collects the leftovers with it, so a
            // closed event can hand them out.
            var refusal = Ask.No();
            if (option == "info")
                refusal["reward"] = land.TakeLeftovers();
            return refusal;
        }
        switch (option)
        {
            case "info":
                return land.MakeAnswer(("reward", land.TakeLeftovers()));
            case "part1altar":
                return land.Warm((int)ask.Whole("altarIndex"), ask.Whole("altarVal"), (uint)ask.Whole("fight")) ? land.MakeAnswer() : Ask.No();
            case "part1reward": // "witch" is 1 for the chests that the hero's own wool opens, 2 for those that everybody's wool opens
                return land.OpenChest($"part1reward{ask.Whole("witch")}", (int)ask.Whole("rewardpos")) ? land.MakeAnswer() : Ask.No();
            case "part2reward":
                return land.OpenChest("part2reward", (int)ask.Whole("rewardpos")) ? land.MakeAnswer() : Ask.No();
            case "part2damage":
                // The pattern rejects only null, so a damage of 0 would still be a success.
                return land.CountDamage(part: 2, (int)ask.Whole("bossindex"), (uint)ask.Whole("fight"), ask.Whole("damage"), elements: "") is { } hurt ? land.MakeAnswer(("damage", hurt)) : Ask.No();
            case "part3damage":
                return land.CountDamage(part: 3, foe: 1, (uint)ask.Whole("fight"), ask.Whole("damage"), ask.Text("part3damages")) is { } dealt
                    ? land.MakeAnswer(("damage", dealt)) : Ask.No();
            case "rank":
                return land.Rank((int)ask.Whole("part"));
            default:
                return Ask.No();
        }
    }
}
