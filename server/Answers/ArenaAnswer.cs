/*
 * Answer updates the player's hero, opens the arena for him and acts on the requested action. The
 * actions list, look, win2 and fail share one reply, with the player's place and his foes; log
 * returns challenges instead, and an unknown action is refused. The reply is put together after
 * the switch, so it shows the arena as the action left it.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the arena: the foes on offer, the result of a duel, and challenges while the player was away.</summary>
[Answers("/game.php", "pvp")]
sealed class ArenaAnswer : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        // Runs before the action is known, so even a refused request updates the hero.
        var arena = new Arena(ask, PlayedHeroTable.Update(ask));
        switch (ask.Text("action"))
        {
            case "list":
                arena.Enter();
                arena.ChangeFoes();
                break;
            // Changes nothing and only returns the present place and foes.
            case "look":
                break;
            case "log":
                return Ask.Yes(("logs", ListChallenges(ask, arena)));
            case "win2":
                arena.Enter();
                uint foe = (uint)ask.Whole("targetid");
                arena.RecordVictory(foe);
                SaveMeeting(ask, foe);
                break;
            case "fail":
                // A defeat leaves the arena alone and only saves the meeting.
                SaveMeeting(ask, (uint)ask.Whole("targetid"));
                break;
            default:
                return Ask.No();
        }
        return Ask.Yes(("rank", arena.Place), ("data", new JsonArray([.. arena.Foes().Select(one => DescribeFoe(ask, one.Foe, one.Place))])));
    }

    static void SaveMeeting(Ask ask, uint foe)
    {
        // A foe that cannot be found is passed over, and the request still succeeds.
        if (Rivals.Find(ask, foe) is { } rival)
            Rivals.SaveMeeting(ask, rival);
    }

    static JsonObject DescribeFoe(Ask ask, Contender foe, uint place)
    {
        var row = ask.Describe(foe);
        (row["rankidx"], row["power"], row["pvpdata"]) = (place.ToJsonText(), foe.Power.ToJsonText(), RivalBuild.Of(foe));
        return row;
    }

    static JsonArray ListChallenges(Ask ask, Arena arena) => [.. arena.GetChallenges(ask.Whole("known")).Select(challenge =>
    {
        // The null for a rival that cannot be found is dropped by the Where at the end, so the log
        // is shorter but holds no gaps.
        if (Rivals.Find(ask, challenge.Rival) is not { } rival)
            return null;
        var row = ask.Describe(rival);
        row["id"] = challenge.Number.ToJsonText();
        (row["fromrank"], row["torank"], row["level"], row["power"]) = (challenge.FromPlace.ToJsonText(), challenge.ToPlace.ToJsonText(), rival.Level.ToJsonText(), rival.Power.ToJsonText());
        // The stored Unix seconds are shown in the time zone of the server's machine; the
        // invariant culture keeps the format the same on each system.
        row["time"] = DateTimeOffset.FromUnixTimeSeconds(challenge.Time).ToLocalTime().ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        return row;
    }).Where(static row => row is not null)];
}
