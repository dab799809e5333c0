using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the training ladder: who has beaten a rung, and who has climbed highest.</summary>
[Answers("/class.trainpve.php")]
sealed class TrainingLadder : IAnswer
{
    const int Page = 20, Places = 3;
    const uint Opens = 40, LayersARung = 6;
    const float Shown = .2f; // only this share of the rivals can appear in a rung's list, so that each rung shows different ones

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS ladder(player TEXT PRIMARY KEY, rung INTEGER)");

    public JsonObject Answer(Ask ask)
    {
        var hero = Guests.Note(ask);
        long level = ask.Whole("level"), own = RungOf(ask, hero);
        switch (ask.Text("option"))
        {
            case "win":
                ask.Data.Run($"INSERT OR REPLACE INTO ladder VALUES({ask.Player}, {Math.Max(own, level)})");
                return Ask.Yes();
            case "rank":
                return Ask.Yes(("data", Rung(ask, level, own >= level ? hero : null)));
            case "totalrank":
                (Contender One, long Rung)[] all = [.. Others(ask).Append(hero).Select(one => (One: one, Rung: RungOf(ask, one))).Where(static one => one.Rung > 0)
                    .OrderByDescending(static one => one.Rung).ThenByDescending(static one => one.One.Power)];
                int from = (int)Math.Clamp(ask.Whole("from"), 0, all.Length);
                var page = all.Skip(from).Take(Page)
                    .Select(static one => new JsonObject { ["level"] = one.Rung.Digits(), ["power"] = one.One.Power.Digits(), ["data"] = RivalBuild.Of(one.One) });
                return Ask.Yes(("myrank", Array.FindIndex(all, one => one.One == hero)), ("max", all.Length), ("data", new JsonArray([.. page])));
            default:
                return Ask.No();
        }
    }

    static IEnumerable<Contender> Others(Ask ask) => Rivals.Everywhere(ask).Concat(Guests.Others(ask));

    static JsonObject Rung(Ask ask, long level, Contender? hero)
    {
        var beaten = Others(ask).Where(one => (one is Guest || Luck.Of(one.Id, (uint)level) < Shown) && RungOf(ask, one) >= level).ToList();
        var last = hero ?? beaten.OrderBy(one => RungOf(ask, one)).FirstOrDefault();
        if (hero is not null)
            beaten.Add(hero);
        var told = new JsonObject();
        Tell("last", last);
        Contender?[] best = [.. beaten.OrderByDescending(static one => one.Power).Take(Places)];
        for (int place = 0; place < Places; place++)
            Tell($"rank{place + 1}", best.ElementAtOrDefault(place));
        return told;

        void Tell(string who, Contender? one) =>
            (told[who + "uuid"], told[who + "data"], told[who + "power"]) = (one?.Id.Digits(), one is null ? null : RivalBuild.Of(one), one?.Power.Digits());
    }

    /// <summary>Returns the highest rung that a hero has beaten; 0 for none. For rivals it follows from their layer and a fixed random number.</summary>
    static long RungOf(Ask ask, Contender one) =>
        one is Guest guest ? ask.Data.One($"SELECT rung FROM ladder WHERE player = {guest.Player}", 0L)
        : one.Layer < Opens ? 0 : Math.Min(DataManager.Instance()._dicTrainData.Count, (long)(one.Layer / LayersARung * (.6f + .45f * Luck.Of(one.Id, Opens))));
}
