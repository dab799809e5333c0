using System.Globalization;

namespace Gloamhold.Bench;

/// <summary>Prints for heroes of some layers what the game gives them in a day, compared with an hour of play.</summary>
static class DayRun
{
    const double PlayedHoursPerDay = 2;

    static readonly int[] _layers = [10, 30, 60, 120, 250, 450];

    public static void Print(int[] layers)
    {
        using var ground = new ProvingGround(); // the real game, without a window
        var hours = (layers.Length > 0 ? layers : _layers).Select(layer => (layer, Hour: PlayedHours.MeasureHour(ground, layer))).ToArray(); // measured first, because the arena's server below changes the date
        foreach (var (layer, hour) in hours)
        {
            DataManager.Instance().Hero = TypicalHero.Create(layer); // what a day brings depends on the current hero
            Console.WriteLine($"\nlayer {layer,-8} │ {string.Join(' ', ItemTotals.Groups.Select(static group => $"{group.Name,8}"))} │  in gems │ more");
            var income = new DailyIncome(ground, layer, hour.Layers * PlayedHoursPerDay);
            var given = PrintAndSum(income.GetGifts());
            var all = PrintAndSum(income.GetEarnings()).Add(given);
            PrintLine("a day", all);
            PrintLine("the smith takes", income.GetSmithCosts());
            PrintLine("an hour played", hour.Gains);
            PrintWorthInHours("hours: given", given, hour.Gains);
            PrintWorthInHours("hours: a day", all, hour.Gains);
        }
    }

    static ItemTotals PrintAndSum(IEnumerable<(string Name, ItemTotals Gains)> sources)
    {
        var all = new ItemTotals();
        foreach (var (name, gains) in sources)
        {
            PrintLine(name, gains);
            all.Add(gains);
        }
        return all;
    }

    /// <summary>Prints how many hours of play bring the same.</summary>
    static void PrintWorthInHours(string name, ItemTotals gains, ItemTotals hour) =>
        Console.WriteLine($"{name,-15}│ {string.Join(' ', ItemTotals.Groups.Select(group => hour[group.Ids] is > 0 and var played ? $"{FormatShort(gains[group.Ids] / played),8}" : $"{"",8}"))} │ {FormatShort(gains.InGems / hour.InGems),8} │");

    static void PrintLine(string name, ItemTotals gains) => Console.WriteLine($"{name,-15}│ {string.Join(' ', ItemTotals.Groups.Select(group => $"{FormatShort(gains[group.Ids]),8}"))} │ {FormatShort(gains.InGems),8} │ {gains.OtherItems}");

    static string FormatShort(double count) => count switch
    {
        0 => "",
        < 10 => count.ToString("0.0", CultureInfo.InvariantCulture),
        < 1e5 => count.ToString("0", CultureInfo.InvariantCulture),
        _ => (count / 1e3).ToString("0k", CultureInfo.InvariantCulture),
    };
}
