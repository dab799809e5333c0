using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns a page of the rankings of the hero's town or of all towns: by power, by deepest layer, or by place in the arena.</summary>
[Answers("/game.php", "rank")]
[Answers("/getworldrank.php")]
sealed class Ranks : IAnswer
{
    const int Page = 100;

    public static void Prepare(Database data)
    {
        Rivals.Prepare(data);
        Guests.Prepare(data);
        Arena.Prepare(data);
        Notices.Prepare(data);
    }

    public JsonObject Answer(Ask ask)
    {
        bool world = ask.Body["ranktype"] is not null;
        long kind = ask.Whole(world ? "ranktype" : "action");
        var hero = Guests.Note(ask);
        Contender[][] abroad = world ? [.. Enumerable.Range(1, Worlds.Towns).Where(town => town != ask.Town).Select(town => Rivals.In(ask, (uint)town))] : [];
        var all = Rivals.In(ask, ask.Town).Append(hero).Concat(abroad.SelectMany(static town => town));
        IReadOnlyList<Contender> order = kind switch
        {
            1 => [.. all.OrderByDescending(static one => one.Power)],
            2 => [.. all.OrderByDescending(static one => one.Layer).ThenByDescending(static one => one.Power)],
            3 => Together([new Arena(ask, hero).Order, .. abroad.Select(static town => town.OrderByDescending(Arena.Strength))]),
            _ => [],
        };
        int first = (int)Math.Clamp(ask.Whole("page"), 0, order.Count / Page) * Page, own = order.TakeWhile(one => one != hero).Count();
        var places = Enumerable.Range(first, Math.Min(Page, order.Count - first));
        if (world && own < order.Count && !places.Contains(own))
            places = places.Append(own); // the game reads the hero's own place from this row
        var rows = new JsonArray([.. places.Select(place => Row(order[place], place + 1))]);
        return Ask.Yes(("currank", own < order.Count ? own + 1 : Network.Unranked), ("data", rows));

        // Merges the arenas of all towns by place: first the best of each, then the second of each, and so on.
        static Contender[] Together(IEnumerable<IEnumerable<Contender>> arenas) =>
            [.. arenas.SelectMany(static arena => arena.Index()).OrderBy(static one => one.Index).ThenByDescending(static one => one.Item.Power).Select(static one => one.Item)];

        JsonObject Row(Contender one, int place)
        {
            var row = ask.Describe(one, place);
            row["rank"] = place.Digits();
            row["key"] = (kind == 1 ? one.Power : kind == 2 ? one.Layer : (uint)place).Digits();
            row["power"] = one.Power.Digits();
            row["maplev"] = one.Layer.Digits();
            return row;
        }
    }
}
