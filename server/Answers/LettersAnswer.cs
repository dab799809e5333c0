/*
 * Passes requests on to Letters: either a code to redeem, or letter numbers joined by semicolons,
 * which are acknowledged unless the action asks for their gifts.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about letters: confirms that they have arrived, hands out their gifts, and redeems codes.</summary>
[Answers("/game.php", "maillist")]
[Answers("/game.php", "redemption")]
sealed class LettersAnswer : IAnswer
{
    public static void Prepare(Database data) => Letters.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        if (ask.Text("rc") == "redemption")
            return Letters.Redeem(ask, ask.Text("code").Trim()) ? Ask.Yes(("maillist", Letters.GetUnconfirmed(ask))) : Ask.No();
        // A part that is no number becomes 0 instead of failing the request: "12;x;15" gives 12, 0
        // and 15, so a gift request still gets one entry per part.
        long[] ids = [.. ask.Text("mailid").Split(';').Select(static id => long.TryParse(id, out long number) ? number : 0)];
        if (ask.Text("action") != "getmailreward")
        {
            foreach (long id in ids)
                Letters.Acknowledge(ask, id);
            return Ask.Yes();
        }
        return Ask.Yes(("reward", new JsonArray([.. ids.Select(id => new JsonObject { ["id"] = id.ToJsonText(), ["reward"] = Letters.GiftsOf(ask, id) })])));
    }
}
