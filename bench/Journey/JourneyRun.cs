using System.Diagnostics;
using System.Text.Json;

namespace Gloamhold.Bench;

/// <summary>Lets simulated players begin new games, and prints how they fare. A process can hold only one game, so several processes share the work.</summary>
static class JourneyRun
{
    /// <summary>A day in January 2027 on which no event but the soup brings gold, experience or potions.</summary>
    public const uint Thursday = 1_799_910_000;

    /// <summary>The number of heroes, or of kills, if none is given.</summary>
    public const int DefaultCount = 100;

    const int DefaultLayers = 30, MaxProcesses = 4;

    /// <param name="numbers">Up to three: how many heroes play, how many layers, and from which layer on.</param>
    public static void Print(int[] numbers)
    {
        int heroes = numbers.Length > 0 ? numbers[0] : DefaultCount, layers = numbers.Length > 1 ? numbers[1] : DefaultLayers, from = numbers.Length > 2 ? numbers[2] : 1;
        var processes = Enumerable.Range(0, Math.Min(MaxProcesses, heroes)).Select(processIndex => StartProcess(heroes * processIndex / Math.Min(MaxProcesses, heroes), heroes * (processIndex + 1) / Math.Min(MaxProcesses, heroes), layers, from)).ToArray();
        var journeys = processes.AsParallel().AsOrdered().WithDegreeOfParallelism(processes.Length).SelectMany(ReadResults).ToArray();
        JourneyTable.Print(journeys, layers, from);
    }

    /// <summary>Plays some heroes, and prints one line of JSON for each.</summary>
    public static void Play(int first, int last, int layers, int from)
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
}
