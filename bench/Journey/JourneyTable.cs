/*
 * Turns the per-layer statistics of many simulated players into text on the console: a table, a
 * list of piled items and a summary. Each inner array is the journey of one player, with one entry
 * per layer. The public method splits the entries into careful and hasty players, and hands only
 * groups that aren't empty to the two private methods, which rely on that for their averages,
 * maxima and first elements. No state is kept between calls.
 */
using System.Globalization;

namespace Gloamhold.Bench;

/// <summary>Prints the results of many simulated players, layer by layer, and a summary.</summary>
static class JourneyTable
{
    /// <summary>
    /// Item lists are long, so only layers divisible by this number get one, besides the last
    /// layer.
    /// </summary>
    const int LayersPerItemList = 20;

    /// <summary>
    /// The columns and bars must match the order and widths of the row that is printed for each
    /// group below.
    /// </summary>
    const string TableHead = """
              player   minutes  fights  falls  homes │ level  longest  attack  health  lowest  common  boss │ potions  carried │    gold  longed  gems  spent  energy  waited │  bag  full  put on  smith │ gold from, and for
        ─────────────────────────────────────────────┼──────────────────────────────────────────────────────┼──────────────────┼──────────────────────────────────────────────┼───────────────────────────┼───────────────────
        """;

    public static void Print(LayerStatistics[][] journeys, int layers, int from)
    {
        Console.WriteLine(TableHead);
        // A layer that no player of a kind has reached gets no row for that kind.
        for (uint layer = (uint)from; layer < from + layers; layer++)
            foreach (bool hasty in new[] { false, true })
                if (journeys.SelectMany(static journey => journey).Where(statistics => statistics.Layer == layer && statistics.Hasty == hasty).ToArray() is { Length: > 0 } all)
                    Print(all);
        Console.WriteLine("\nWhat lies on piles");
        // From layer 1 with 30 layers, this lists layers 20 and 30. Each sum is divided by all
        // players of the group, so one who has none of an item counts as zero. The key sorts by
        // layer, then careful before hasty.
        foreach (var all in journeys.SelectMany(static journey => journey).Where(statistics => statistics.Layer % LayersPerItemList == 0 || statistics.Layer == from + layers - 1).GroupBy(static statistics => (statistics.Layer, statistics.Hasty)).OrderBy(static all => all.Key))
            Console.WriteLine(Format($"{all.Key.Layer,5} {(all.Key.Hasty ? "hasty" : "careful"),-8} {string.Join(", ", all.SelectMany(static statistics => statistics.Piles).GroupBy(static pile => pile.Key, static pile => pile.Value).OrderBy(static kind => kind.Key, StringComparer.Ordinal).Select(kind => Format($"{kind.Key} {(double)kind.Sum() / all.Count():0.#}")))}"));
        // An empty journey has no first entry to tell its kind, so it is left out here, and also
        // out of the totals in the summary.
        foreach (bool hasty in new[] { false, true })
            if (journeys.Where(journey => journey.Length > 0 && journey[0].Hasty == hasty).ToArray() is { Length: > 0 } all)
                PrintSummary(all, layers);
    }

    /// <summary>
    /// Expects entries of a single layer and a single kind, since the first one labels the row.
    /// </summary>
    static void Print(LayerStatistics[] all)
    {
        // Longing is divided by all visits home together, not averaged per player; without visits
        // the cell stays blank.
        int homes = all.Sum(static statistics => statistics.Homes);
        Console.WriteLine(Format($"""
            {(all[0].Hasty ? "" : all[0].Layer),5} {(all[0].Hasty ? "hasty" : "careful"),-8} {Mean(static statistics => statistics.Minutes),6:0.0} {Mean(static statistics => statistics.Fights),7:0} {Mean(static statistics => statistics.Falls),6:0.0} {Mean(static statistics => statistics.Homes),6:0.0} │ {Mean(static statistics => statistics.Level),5:0} {all.Max(static statistics => statistics.LongestLevel),4:0} min {Mean(static statistics => statistics.Attack),7:0%} {Mean(static statistics => statistics.Health),7:0%} {Mean(static statistics => statistics.Lowest),7:0%} {Hurt("common"),7} {Hurt("boss"),5} │ {Mean(static statistics => statistics.Potions),7:0.0} {Mean(static statistics => statistics.Flasks),8:0} │ {Mean(static statistics => statistics.Gold),7:0} {(homes == 0 ? "" : Format($"{(double)all.Sum(static statistics => statistics.Longing) / homes:0%}")),7} {Mean(static statistics => statistics.Gems),5:0} {Mean(static statistics => statistics.GemsSpent),6:0} {Mean(static statistics => statistics.Energy),7:0} {Mean(static statistics => statistics.Waited),7:0.0} │ {Mean(static statistics => statistics.Bag),4:0%} {Mean(static statistics => statistics.Full),5:0.0} {Mean(static statistics => statistics.Worn),7:0.0} {Mean(static statistics => statistics.Steps),6:0.0} │ {Parts(static statistics => statistics.Earned)}; {Parts(static statistics => statistics.Spent)}
            """));

        double Mean(Func<LayerStatistics, double> of) => all.Average(of);

        // Pools the fights of all players, so one with many fights weighs more than in Mean. Blank
        // if nobody won against this rank.
        string Hurt(string foe) => all.SelectMany(statistics => statistics.Hurt.GetValueOrDefault(foe) ?? []).ToArray() is { Length: > 0 } fights ? Format($"{fights.Average():0%}") : "";

        string Parts(Func<LayerStatistics, Dictionary<string, long>> of)
        {
            var parts = all.SelectMany(of).GroupBy(static part => part.Key, static part => part.Value).Select(static part => (part.Key, Gold: part.Sum())).OrderByDescending(static part => part.Gold).ToArray();
            // Sources of 300 and 100 gold give 75% and 25%. The lower limit of 1 avoids dividing
            // zero by zero when all amounts are 0.
            return string.Join(", ", parts.Select(part => Format($"{part.Key} {(double)part.Gold / Math.Max(1, parts.Sum(static other => other.Gold)):0%}")));
        }
    }

    static void PrintSummary(LayerStatistics[][] all, int layers)
    {
        // A journey is complete when it has as many entries as layers were asked for.
        var through = all.Where(journey => journey.Length == layers).ToArray();
        // Zero stands for a journey without a fall. Sorting puts those first and the layers in
        // ascending order, which CountBy keeps: 0, 0, 3, 7 becomes "none (2), 3 (1), 7 (1)".
        var first = all.Select(static journey => journey.FirstOrDefault(static statistics => statistics.Falls > 0)?.Layer ?? 0).Order().ToArray();
        Console.WriteLine(Format($"""

            {(all[0][0].Hasty ? "Hasty" : "Careful")}: {through.Length} of {all.Length} came through{(through.Length > 0 ? Format($", in {through.Average(static journey => journey.Sum(static statistics => statistics.Minutes)) / 60:0.0} hours") : "")}.
              First fall on layer: {string.Join(", ", first.CountBy(static layer => layer).Select(static fall => $"{(fall.Key == 0 ? "none" : fall.Key)} ({fall.Value})"))}
              Fell before: {string.Join(", ", all.SelectMany(static journey => journey).SelectMany(static statistics => statistics.FellTo).CountBy(static foe => foe).OrderByDescending(static foe => foe.Value).Select(static foe => $"{foe.Key} {foe.Value}"))}
              The first hour ends on layer {all.Average(FirstHour):0.0}; without energy before that: {all.Count(static journey => journey.Take(FirstHour(journey)).Any(static statistics => statistics.Waited > 0))} of {all.Length}
              Longest way to a level: {all.Max(static journey => journey.Max(static statistics => statistics.LongestLevel)):0} minutes
            """));

        // Counts the layers finished before 60 minutes are used up. Layers of 25, 20 and 20
        // minutes leave 35, 15 and -5, so the result is 2.
        static int FirstHour(LayerStatistics[] journey)
        {
            double minutes = 60;
            // The condition changes the captured variable, so the sequence must be enumerated just
            // once, as Count does.
            return journey.TakeWhile(statistics => (minutes -= statistics.Minutes) > 0).Count();
        }
    }

    /// <summary>
    /// Keeps the decimal point and percent format the same under every system language. It reaches
    /// only the values placed directly in its text, so nested strings with fractions need their own
    /// call.
    /// </summary>
    static string Format(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
}
