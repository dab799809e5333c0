/*
 * Keeps the highest rung of each played hero in the table "ladder", while GetHighestRung
 * calculates that of a rival, so rivals need no rows. Both rankings, of one rung and of the whole
 * ladder, mix the two kinds through Others and GetHighestRung. For example, a rival at layer 60
 * with a random number of .5 gets 10 * .825 = 8.25, cut to rung 8.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the training ladder: who has beaten a rung, and who has climbed highest.</summary>
[Answers("/class.trainpve.php")]
sealed class TrainingLadder : IAnswer
{
    const int PageSize = 20, BestCount = 3;
    const uint OpeningLayer = 40, LayersPerRung = 6;
    const float ListedShare = .2f; // only this share of the rivals can appear in a rung's list, so that each rung shows different ones

    public static void Prepare(Database data) => data.Run($"CREATE TABLE IF NOT EXISTS ladder(player TEXT PRIMARY KEY, rung INTEGER)");

    public JsonObject Answer(Ask ask)
    {
        var hero = PlayedHeroTable.Update(ask);
        long rung = ask.Whole("level"), own = GetHighestRung(ask, hero);
        switch (ask.Text("option"))
        {
            case "win":
                // The larger number is kept, so that winning a lower rung again takes nothing
                // away: with 12 saved, a win on 9 stores 12.
                ask.Data.Run($"INSERT OR REPLACE INTO ladder VALUES({ask.Player}, {Math.Max(own, rung)})");
                return Ask.Yes();
            case "rank":
                // The hero is passed on only if he has beaten this rung himself.
                return Ask.Yes(("data", DescribeRung(ask, rung, own >= rung ? hero : null)));
            // Whoever has beaten no rung is left out, so "myrank", which counts from 0, is -1 for
            // such a hero. Equal rungs are ordered by power.
            case "totalrank":
                (Contender One, long Rung)[] all = [.. Others(ask).Append(hero).Select(one => (One: one, Rung: GetHighestRung(ask, one))).Where(static one => one.Rung > 0)
                    .OrderByDescending(static one => one.Rung).ThenByDescending(static one => one.One.Power)];
                // A start beyond the end gives an empty page instead of an error.
                int from = (int)Math.Clamp(ask.Whole("from"), 0, all.Length);
                var page = all.Skip(from).Take(PageSize)
                    .Select(static one => new JsonObject { ["level"] = one.Rung.ToJsonText(), ["power"] = one.One.Power.ToJsonText(), ["data"] = RivalBuild.Of(one.One) });
                return Ask.Yes(("myrank", Array.FindIndex(all, one => one.One == hero)), ("max", all.Length), ("data", new JsonArray([.. page])));
            default:
                return Ask.No();
        }
    }

    static IEnumerable<Contender> Others(Ask ask) => Rivals.InAllTowns(ask).Concat(PlayedHeroTable.Others(ask));

    static JsonObject DescribeRung(Ask ask, long rung, Contender? hero)
    {
        // The random number depends on both rival and rung, so a rung keeps its selection between
        // requests. Played heroes skip this draw but must have come as far as the rung.
        var beaten = Others(ask).Where(one => (one is PlayedHero || FixedRandom.Of(one.Id, (uint)rung) < ListedShare) && GetHighestRung(ask, one) >= rung).ToList();
        // Without the hero, "last" is the one who has got least far beyond this rung, or null if
        // nobody has beaten it.
        var last = hero ?? beaten.OrderBy(one => GetHighestRung(ask, one)).FirstOrDefault();
        if (hero is not null)
            beaten.Add(hero);
        var answer = new JsonObject();
        AddHero("last", last);
        Contender?[] best = [.. beaten.OrderByDescending(static one => one.Power).Take(BestCount)];
        for (int place = 0; place < BestCount; place++)
            AddHero($"rank{place + 1}", best.ElementAtOrDefault(place));
        return answer;

        // Writes all three keys even for a missing hero, with null values, so the answer has the
        // same shape when fewer than three have beaten the rung.
        void AddHero(string who, Contender? one) =>
            (answer[who + "uuid"], answer[who + "data"], answer[who + "power"]) = (one?.Id.ToJsonText(), one is null ? null : RivalBuild.Of(one), one?.Power.ToJsonText());
    }

    /// <summary>Returns the highest rung that a hero has beaten; 0 for none. For rivals it follows from their layer and a fixed random number.</summary>
    static long GetHighestRung(Ask ask, Contender one) =>
        one is PlayedHero playedHero ? ask.Data.FirstValue($"SELECT rung FROM ladder WHERE player = {playedHero.Player}", 0L)
        : one.Layer < OpeningLayer ? 0 : Math.Min(DataManager.Instance()._dicTrainData.Count, (long)(one.Layer / LayersPerRung * (.6f + .45f * FixedRandom.Of(one.Id, OpeningLayer))));
}
