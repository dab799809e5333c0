using System.Globalization;
using BenchmarkDotNet.Running;
using Gloamhold.Bench;

const int LastLayer = 600;

switch (args)
{
    case ["balance", .. var words]:
        BalanceRun.Print(ReadLayers(words));
        break;
    case ["builds", .. var words]:
        BuildTrial.Print(ReadLayers(words));
        break;
    case ["races"]:
        RaceTrial.Print();
        break;
    case ["duels", .. var words]:
        DuelTrial.Print(ReadLayers(words));
        break;
    case ["climbs", .. var words]:
        ClimbTrial.Print(ReadLayers(words));
        break;
    case ["day", .. var words]:
        DayRun.Print(ReadLayers(words));
        break;
    case ["journey", "part", var first, var last, var layers, var from]: // a process of "journey"
        JourneyRun.Play(int.Parse(first), int.Parse(last), int.Parse(layers), int.Parse(from));
        break;
    case ["journey", "life", var folder]: // a process of "journey kills"
        JourneyKills.PlayUntilKilled(folder);
        break;
    case ["journey", "kills", .. var words]:
        new JourneyKills(ReadNumbers(words, "[TIMES]", static numbers => numbers.Length <= 1).FirstOrDefault(JourneyRun.DefaultCount)).Print();
        break;
    case ["journey", .. var words]:
        JourneyRun.Print(ReadNumbers(words, "[HEROES] [LAYERS] [FROM]", static numbers => numbers.Length <= 3 && numbers.Skip(1).All(IsLayer)));
        break;
    case ["descent", .. var words]:
        DescentRun.Print(ReadLayers(words, maxCount: 1).FirstOrDefault(10));
        break;
    case ["frames", .. var words]:
        FrameRun.Print(ReadLayers(words, maxCount: 1).FirstOrDefault(30));
        break;
    default: // --inProcess, because a project that BenchmarkDotNet generates couldn't pack the assets
        BenchmarkSwitcher.FromAssembly(typeof(BalanceRun).Assembly).Run(["--inProcess", .. args]);
        break;
}

int[] ReadLayers(string[] words, int maxCount = int.MaxValue) =>
    ReadNumbers(words, maxCount == 1 ? "[LAYERS]" : "[LAYERS…]", numbers => numbers.Length <= maxCount && Array.TrueForAll(numbers, IsLayer));

static bool IsLayer(int number) => number <= LastLayer;

// Ends the program with a line that says what the command takes, unless the words are such numbers.
int[] ReadNumbers(string[] words, string takes, Func<int[], bool> fits)
{
    int[] numbers = [.. words.Select(static word => int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0)];
    if (!numbers.Contains(0) && fits(numbers))
        return numbers;
    Console.Error.WriteLine($"Usage: {string.Join(' ', args.SkipLast(words.Length))} {takes}, in numbers; the last layer is {LastLayer}");
    Environment.Exit(2);
    return [];
}
