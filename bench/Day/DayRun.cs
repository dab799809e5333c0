using System.Globalization;

namespace Gloamhold.Bench;

/// <summary>Prints what a day's presents are beside an hour of play, for heroes of some depths.</summary>
static class DayRun
{
    const double HoursADay = 2;

    static readonly int[] _layers = [10, 30, 60, 120, 250, 450];

    public static void Print(int[] layers)
    {
        using var ground = new ProvingGround();
        var hours = (layers.Length > 0 ? layers : _layers).Select(layer => (layer, Hour: PlayedHours.Play(ground, layer))).ToArray(); // before he knows a server, which has other days
        foreach (var (layer, hour) in hours)
        {
            Console.WriteLine($"\nlayer {layer,-8} │ {string.Join(' ', Pile.Kinds.Select(static kind => $"{kind.Name,8}"))} │ more");
            var all = new Pile();
            var presents = new Presents(ground, layer, hour.Layers * HoursADay);
            foreach (var (name, gains) in presents.All())
            {
                Line(name, gains);
                all.Add(gains);
            }
            Line("a day", all);
            Line("the smith takes", presents.Smith());
            Line("an hour played", hour.Gains);
            Console.WriteLine($"{"hours for a day",-15}│ {string.Join(' ', Pile.Kinds.Select(kind => hour.Gains[kind.Ids] is > 0 and var played ? $"{Short(all[kind.Ids] / played),8}" : $"{"",8}"))} │");
        }
    }

    static void Line(string name, Pile gains) => Console.WriteLine($"{name,-15}│ {string.Join(' ', Pile.Kinds.Select(kind => $"{Short(gains[kind.Ids]),8}"))} │ {gains.Rest}");

    static string Short(double count) => count switch
    {
        0 => "",
        < 10 => count.ToString("0.0", CultureInfo.InvariantCulture),
        < 1e5 => count.ToString("0", CultureInfo.InvariantCulture),
        _ => (count / 1e3).ToString("0k", CultureInfo.InvariantCulture),
    };
}
