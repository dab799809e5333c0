using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold.Server;

/// <summary>The training ladder: who has beaten a rung, and who has come highest.</summary>
[Answers("/class.trainpve.php")]
sealed class TrainingLadder : IAnswer
{
    const int Page = 20, Places = 3;
    const uint Opens = 40, LayersARung = 6;
    const float Shown = .2f; // of all who have beaten a rung so many are told of there

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS ladder(player TEXT PRIMARY KEY, rung INTEGER)");

    public JsonObject Answer(Ask ask)
    {
        var hero = Guests.Note(ask);
        long level = ask.Whole("level"), own = ask.Data.One($"SELECT rung FROM ladder WHERE player = {ask.Player}", 0L);
        switch (ask.Text("option"))
        {
            case "win":
                ask.Data.Run($"INSERT OR REPLACE INTO ladder VALUES({ask.Player}, {Math.Max(own, level)})");
                return Ask.Yes();
            case "rank":
                return Ask.Yes(("data", Rung(ask, level, own >= level ? hero : null)));
            case "totalrank":
                var all = Rivals.Everywhere(ask).Select(static rival => (One: rival, Rung: RungOf(rival))).Where(static one => one.Rung > 0).ToList();
                if (own > 0)
                    all.Add((hero, own));
                all = [.. all.OrderByDescending(static one => one.Rung).ThenByDescending(static one => one.One.Power)];
                int from = (int)Math.Clamp(ask.Whole("from"), 0, all.Count);
                return Ask.Yes(("myrank", all.FindIndex(one => one.One == hero)), ("max", all.Count),
                    ("data", new JsonArray([.. all.Skip(from).Take(Page).Select(one => new JsonObject { ["level"] = one.Rung.Digits(), ["power"] = one.One.Power.Digits(), ["data"] = Build(ask, one.One) })])));
            default:
                return Ask.No();
        }
    }

    static JsonObject Rung(Ask ask, long level, Contender? hero)
    {
        var beaten = Rivals.Everywhere(ask).Where(rival => RungOf(rival) >= level && Luck.Of(rival.Id, (uint)level) < Shown).ToList();
        var last = hero ?? beaten.OrderBy(RungOf).FirstOrDefault();
        if (hero is not null)
            beaten.Add(hero);
        var told = new JsonObject();
        Tell("last", last);
        Contender?[] best = [.. beaten.OrderByDescending(static one => one.Power).Take(Places)];
        for (int place = 0; place < Places; place++)
            Tell($"rank{place + 1}", best.ElementAtOrDefault(place));
        return told;

        void Tell(string who, Contender? one) =>
            (told[who + "uuid"], told[who + "data"], told[who + "power"]) = (one?.Id.Digits(), one is null ? null : Build(ask, one), one?.Power.Digits());
    }

    static string Build(Ask ask, Contender one) => one.Stage > 0 ? RivalBuild.Of(one) : Guests.Build(ask);

    /// <summary>How high somebody has climbed: as far as his depth lets him, or less.</summary>
    static long RungOf(Contender rival) => rival.Layer < Opens ? 0 : Math.Min(DataManager.Instance()._dicTrainData.Count, (long)(rival.Layer / LayersARung * (.6f + .45f * Luck.Of(rival.Id, Opens))));
}
