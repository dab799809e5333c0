using System.Diagnostics;
using System.Globalization;
using System.Text.Json;

namespace Gloamhold.Bench;

/// <summary>Lets simulated players begin new games, and prints how they fare. A process can hold only one game, so several processes share the work.</summary>
static class JourneyRun
{
    /// <summary>A day in January 2027 on which no event but the soup brings gold, experience or potions.</summary>
    public const uint Thursday = 1_799_910_000;

    const int DefaultCount = 100, DefaultLayers = 30, MaxProcesses = 4;

    public static void Print(string[] args)
    {
        if (args is ["part", var first, var last, var deep, var begin])
        {
            Play(ParseNumber(first), ParseNumber(last), ParseNumber(deep), ParseNumber(begin));
            return;
        }
        if (args is ["kills", .. var kills])
        {
            new JourneyKills(kills.Length > 0 ? ParseNumber(kills[0]) : DefaultCount).Print();
            return;
        }
        if (args is ["life", var folder])
        {
            JourneyKills.PlayUntilKilled(folder);
            return;
        }
        int heroes = args.Length > 0 ? ParseNumber(args[0]) : DefaultCount, layers = args.Length > 1 ? ParseNumber(args[1]) : DefaultLayers, from = args.Length > 2 ? ParseNumber(args[2]) : 1;
        var processes = Enumerable.Range(0, Math.Min(MaxProcesses, heroes)).Select(processIndex => StartProcess(heroes * processIndex / Math.Min(MaxProcesses, heroes), heroes * (processIndex + 1) / Math.Min(MaxProcesses, heroes), layers, from)).ToArray();
        var journeys = processes.AsParallel().AsOrdered().WithDegreeOfParallelism(processes.Length).SelectMany(ReadResults).ToArray();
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

    static Process StartProcess(int first, int last, int layers, int from) => Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["journey", "part", $"{first}", $"{last}", $"{layers}", $"{from}"]) { RedirectStandardOutput = true })!;

    static IEnumerable<LayerStatistics[]> ReadResults(Process process)
    {
        while (process.StandardOutput.ReadLine() is { } line)
            if (line.StartsWith('['))
                yield return JsonSerializer.Deserialize<LayerStatistics[]>(line)!;
        process.WaitForExit();
        if (process.ExitCode != 0)
            throw new InvalidOperationException("Some of the heroes didn't come back.");
    }

    static int ParseNumber(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
