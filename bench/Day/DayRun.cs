using System.Globalization;

namespace Gloamhold.Bench;

/// <summary>Prints for heroes of some layers what the game gives them in a day, compared with an hour of play.</summary>
static class DayRun
{
    const double HoursADay = 2;

    static readonly int[] _layers = [10, 30, 60, 120, 250, 450];

    public static void Print(int[] layers)
    {
        using var ground = new ProvingGround();
        var hours = (layers.Length > 0 ? layers : _layers).Select(layer => (layer, Hour: PlayedHours.Play(ground, layer))).ToArray(); // first, because a server would set another date
        foreach (var (layer, hour) in hours)
        {
            DataManager.Instance().Hero = TypicalHero.Make(layer); // what a day brings depends on the current hero
            Console.WriteLine($"\nlayer {layer,-8} │ {string.Join(' ', Pile.Kinds.Select(static kind => $"{kind.Name,8}"))} │  in gems │ more");
            var presents = new Presents(ground, layer, hour.Layers * HoursADay);
            var given = Sum(presents.Given());
            var all = Sum(presents.Won()).Add(given);
            Line("a day", all);
            Line("the smith takes", presents.Smith());
            Line("an hour played", hour.Gains);
            Hours("hours: given", given, hour.Gains);
            Hours("hours: a day", all, hour.Gains);
        }
    }

    static Pile Sum(IEnumerable<(string Name, Pile Gains)> sources)
    {
        var all = new Pile();
        foreach (var (name, gains) in sources)
        {
            Line(name, gains);
            all.Add(gains);
        }
        return all;
    }

    static void Hours(string name, Pile gains, Pile hour) =>
        Console.WriteLine($"{name,-15}│ {string.Join(' ', Pile.Kinds.Select(kind => hour[kind.Ids] is > 0 and var played ? $"{Short(gains[kind.Ids] / played),8}" : $"{"",8}"))} │ {Short(gains.InGems / hour.InGems),8} │");

    static void Line(string name, Pile gains) => Console.WriteLine($"{name,-15}│ {string.Join(' ', Pile.Kinds.Select(kind => $"{Short(gains[kind.Ids]),8}"))} │ {Short(gains.InGems),8} │ {gains.Rest}");

    static string Short(double count) => count switch
    {
        0 => "",
        < 10 => count.ToString("0.0", CultureInfo.InvariantCulture),
        < 1e5 => count.ToString("0", CultureInfo.InvariantCulture),
        _ => (count / 1e3).ToString("0k", CultureInfo.InvariantCulture),
    };
}
