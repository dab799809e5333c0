using System.Diagnostics;
using System.Globalization;
using System.Text.Json;

namespace Gloamhold.Bench;

/// <summary>Lets simulated players begin new games, and prints how they fare. A process can hold only one game, so several processes share the work.</summary>
static class JourneyRun
{
    /// <summary>A day in January 2027 on which no event but the soup brings gold, experience or potions.</summary>
    public const uint Thursday = 1_799_910_000;

    const int Usual = 100, UsualLayers = 30, Crews = 4;

    public static void Print(string[] args)
    {
        if (args is ["part", var first, var last, var deep, var begin])
        {
            Play(Number(first), Number(last), Number(deep), Number(begin));
            return;
        }
        if (args is ["kills", .. var kills])
        {
            new JourneyKills(kills.Length > 0 ? Number(kills[0]) : Usual).Print();
            return;
        }
        if (args is ["life", var folder])
        {
            JourneyKills.Live(folder);
            return;
        }
        int heroes = args.Length > 0 ? Number(args[0]) : Usual, layers = args.Length > 1 ? Number(args[1]) : UsualLayers, from = args.Length > 2 ? Number(args[2]) : 1;
        var crews = Enumerable.Range(0, Math.Min(Crews, heroes)).Select(crew => Send(heroes * crew / Math.Min(Crews, heroes), heroes * (crew + 1) / Math.Min(Crews, heroes), layers, from)).ToArray();
        var journeys = crews.AsParallel().AsOrdered().WithDegreeOfParallelism(crews.Length).SelectMany(Read).ToArray();
        JourneyTable.Print(journeys, layers, from);
    }

    /// <summary>Plays some heroes, and prints one line of JSON for each.</summary>
    static void Play(int first, int last, int layers, int from)
    {
        using var ground = new ProvingGround();
        for (int hero = first; hero < last; hero++)
        {
            ground.Game.SetServerTime(Thursday); // for each hero again, because Friday brings potions
            ground.Game.Seed(hero);
            Console.WriteLine(JsonSerializer.Serialize(new Newcomer(ground, hasty: hero % 2 == 1).Play(layers, from)));
        }
    }

    static Process Send(int first, int last, int layers, int from) => Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["journey", "part", $"{first}", $"{last}", $"{layers}", $"{from}"]) { RedirectStandardOutput = true })!;

    static IEnumerable<LayerStory[]> Read(Process crew)
    {
        while (crew.StandardOutput.ReadLine() is { } line)
            if (line.StartsWith('['))
                yield return JsonSerializer.Deserialize<LayerStory[]>(line)!;
        crew.WaitForExit();
        if (crew.ExitCode != 0)
            throw new InvalidOperationException("Some of the heroes didn't come back.");
    }

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
