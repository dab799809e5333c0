/*
 * Builds an arena around the played hero for each request and lets the action change it. "list",
 * "look", "win2" and "fail" then share one answer, whose place and foes are read after the change,
 * so that it shows the new state. "log" and unknown actions return before that.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the arena: the foes on offer, the result of a duel, and challenges while the player was away.</summary>
[Answers("/game.php", "pvp")]
sealed class Duels : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        var arena = new Arena(ask, Guests.Note(ask));
        switch (ask.Text("action"))
        {
            case "list":
                arena.Enter();
                arena.Turn();
                break;
            case "look":
                break;
            case "log":
                return Ask.Yes(("logs", News(ask, arena)));
            case "win2":
                arena.Enter();
                uint foe = (uint)ask.Whole("targetid");
                arena.Beat(foe);
                Meet(ask, foe);
                break;
            case "fail":
                // A lost duel skips Beat and only passes on the meeting.
                Meet(ask, (uint)ask.Whole("targetid"));
                break;
            default:
                return Ask.No();
        }
        return Ask.Yes(("rank", arena.Place), ("data", new JsonArray([.. arena.Foes().Select(one => Foe(ask, one.Foe, one.Place))])));
    }

    static void Meet(Ask ask, uint foe)
    {
        // A number for which no rival is found is ignored, and the duel is still answered.
        if (Rivals.Find(ask, foe) is { } rival)
            Rivals.Meet(ask, rival);
    }

    static JsonObject Foe(Ask ask, Contender foe, uint place)
    {
        var row = ask.Describe(foe);
        (row["rankidx"], row["power"], row["pvpdata"]) = (place.Digits(), foe.Power.Digits(), RivalBuild.Of(foe));
        return row;
    }

    static JsonArray News(Ask ask, Arena arena) => [.. arena.News(ask.Whole("known")).Select(news =>
    {
        // News about a rival who can't be found becomes null here and is filtered out at the end,
        // so the log can be shorter than the arena's news.
        if (Rivals.Find(ask, news.Rival) is not { } rival)
            return null;
        var row = ask.Describe(rival);
        row["id"] = news.Number.Digits();
        (row["fromrank"], row["torank"], row["level"], row["power"]) = (news.Lost.Digits(), news.Won.Digits(), rival.Level.Digits(), rival.Power.Digits());
        // The time is in the server's time zone. The invariant culture keeps the colon and the
        // calendar the same under every system language.
        row["time"] = DateTimeOffset.FromUnixTimeSeconds(news.Time).ToLocalTime().ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        return row;
    }).Where(static row => row is not null)];
}
