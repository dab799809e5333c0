using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns a page of the rankings of the hero's town or of all towns: by power, by deepest layer, or by place in the arena.</summary>
[Answers("/game.php", "rank")]
[Answers("/getworldrank.php")]
sealed class Ranks : IAnswer
{
    const int PageSize = 100;

    public static void Prepare(Database data)
    {
        // The server only prepares classes that answer requests, and these don't.
        Rivals.Prepare(data);
        PlayedHeroTable.Prepare(data);
        Arena.Prepare(data);
        Notices.Prepare(data);
    }

    public JsonObject Answer(Ask ask)
    {
        bool world = ask.Body["ranktype"] is not null;
        long kind = ask.Whole(world ? "ranktype" : "action");
        var hero = PlayedHeroTable.Update(ask); // the hero of the player who asks
        Contender[][] otherTowns = world ? [.. Enumerable.Range(1, Towns.TownCount).Where(town => town != ask.Town).Select(town => Rivals.OtherHeroesIn(ask, (uint)town))] : [];
        var all = Rivals.OtherHeroesIn(ask, ask.Town).Append(hero).Concat(otherTowns.SelectMany(static town => town));
        IReadOnlyList<Contender> order = kind switch
        {
            1 => [.. all.OrderByDescending(static one => one.Power)],
            2 => [.. all.OrderByDescending(static one => one.Layer).ThenByDescending(static one => one.Power)],
            3 => MergeArenas([new Arena(ask, hero).Order, .. otherTowns.Select(static town => town.OrderByDescending(Arena.Strength))]),
            _ => [],
        };
        int first = (int)Math.Clamp(ask.Whole("page"), 0, order.Count / PageSize) * PageSize, ownIndex = order.TakeWhile(one => one != hero).Count();
        var places = Enumerable.Range(first, Math.Min(PageSize, order.Count - first));
        if (world && ownIndex < order.Count && !places.Contains(ownIndex))
            places = places.Append(ownIndex); // the game reads the hero's own place from this row
        var rows = new JsonArray([.. places.Select(place => Row(order[place], place + 1))]);
        return Ask.Yes(("currank", ownIndex < order.Count ? ownIndex + 1 : Network.Unranked), ("data", rows));

        // Merges the arenas of all towns by place: first the best of each, then the second of each, and so on.
        static Contender[] MergeArenas(IEnumerable<IEnumerable<Contender>> arenas) =>
            [.. arenas.SelectMany(static arena => arena.Index()).OrderBy(static one => one.Index).ThenByDescending(static one => one.Item.Power).Select(static one => one.Item)];

        JsonObject Row(Contender one, int place)
        {
            var row = ask.Describe(one, place);
            row["rank"] = place.ToJsonText();
            row["key"] = (kind == 1 ? one.Power : kind == 2 ? one.Layer : (uint)place).ToJsonText();
            row["power"] = one.Power.ToJsonText();
            row["maplev"] = one.Layer.ToJsonText();
            return row;
        }
    }
}
