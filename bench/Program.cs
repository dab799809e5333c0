/*
 * Turns the command line into one action and runs it. The first words choose a trial, and the
 * words after them are checked as numbers only when the chosen action runs. Anything unmatched
 * goes to the benchmark switcher with its arguments intact.
 */
using System.Globalization;
using BenchmarkDotNet.Running;
using Gloamhold.Bench;

const int LastLayer = 600;

// Arms are tried from the top, so the special forms of "journey" must stand before the general
// one, which would take their words as numbers. "races" allows no further words: "races 5" falls
// through to the benchmarks.
Action run = args switch
{
    ["balance", .. var words] => () => BalanceRun.Print(ReadLayers(words)),
    ["builds", .. var words] => () => BuildTrial.Print(ReadLayers(words)),
    ["races"] => RaceTrial.Print,
    ["duels", .. var words] => () => DuelTrial.Print(ReadLayers(words)),
    ["climbs", .. var words] => () => ClimbTrial.Print(ReadLayers(words)),
    ["day", .. var words] => () => DayRun.Print(ReadLayers(words)),
    ["journey", "part", var first, var last, var layers, var from] => () => JourneyRun.Play(int.Parse(first), int.Parse(last), int.Parse(layers), int.Parse(from)), // a process of "journey"
    ["journey", "life", var folder] => () => JourneyKills.PlayUntilKilled(folder), // a process of "journey kills"
    ["journey", "kills", .. var words] => () => new JourneyKills(ReadNumbers(words, "[TIMES]", static numbers => numbers.Length <= 1).FirstOrDefault(JourneyRun.DefaultCount)).Print(),
    ["journey", .. var words] => () => JourneyRun.Print(ReadNumbers(words, "[HEROES] [LAYERS] [FROM]", static numbers => numbers.Length <= 3 && numbers.Skip(1).All(IsLayer))),
    ["descent", .. var words] => () => DescentRun.Print(ReadLayers(words, maxCount: 1).FirstOrDefault(10)),
    ["frames", .. var words] => () => FrameRun.Print(ReadLayers(words, maxCount: 1).FirstOrDefault(30)),
    _ => () => BenchmarkSwitcher.FromAssembly(typeof(BalanceRun).Assembly).Run(["--inProcess", .. args]), // because a project that BenchmarkDotNet generates couldn't pack the assets
};
run();

int[] ReadLayers(string[] words, int maxCount = int.MaxValue) =>
    ReadNumbers(words, maxCount == 1 ? "[LAYERS]" : "[LAYERS…]", numbers => numbers.Length <= maxCount && Array.TrueForAll(numbers, IsLayer));

// Needs no lower bound, because ReadNumbers has already refused 0 and negative numbers.
static bool IsLayer(int number) => number <= LastLayer;

// Ends the program with a line that says what the command takes, unless the words are such numbers.
int[] ReadNumbers(string[] words, string takes, Func<int[], bool> fits)
{
    // A word that isn't plain digits, such as "-3" or "ten", becomes 0, and 0 is refused below. No
    // words give an empty array, which passes, so callers can supply a default with
    // FirstOrDefault.
    int[] numbers = [.. words.Select(static word => int.TryParse(word, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : 0)];
    if (!numbers.Contains(0) && fits(numbers))
        return numbers;
    Console.Error.WriteLine($"Usage: {string.Join(' ', args.SkipLast(words.Length))} {takes}, in numbers; the last layer is {LastLayer}");
    Environment.Exit(2);
    // Only satisfies the compiler, as Exit doesn't return.
    return [];
}
