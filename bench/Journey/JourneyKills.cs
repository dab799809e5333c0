using System.Diagnostics;
using System.Globalization;

namespace Gloamhold.Bench;

/// <summary>Kills the game again and again at random moments of a simulated player's journey, and checks that the next start finds what the hero had.</summary>
sealed class JourneyKills(int kills)
{
    const int ShortestLife = 50, LongestLife = 2500; // milliseconds from a start to its kill

    /// <summary>Plays on with the hero of a data folder until the process is killed, and prints what he has whenever that changes.</summary>
    public static void PlayUntilKilled(string folder)
    {
        using var ground = new ProvingGround(folder);
        var game = ground.Game;
        game.SetServerTime((uint)DateTimeOffset.UtcNow.ToUnixTimeSeconds());
        game.StartPlaying();
        bool isOnLayer = game.ResumeGame();
        string last = "";
        PrintState(); // the loaded state, before the hero enters a layer and changes it
        if (!isOnLayer)
            game.EnterGame(Math.Max(1, game.GetPlayer()!.GetMaxMapLev()));
        var newcomer = new Newcomer(ground, hasty: false);
        newcomer.Passed += () =>
        {
            PrintState(); // before the save, so that the next start can't load an unknown state
            game.Data.Write();
        };
        newcomer.PlayOn();

        void PrintState()
        {
            string now = DescribeState(game);
            if (now != last)
                Console.WriteLine($"{Stopwatch.GetTimestamp()} {last = now}");
        }
    }

    public void Print()
    {
        string folder = Directory.CreateTempSubdirectory("gloamhold-kills-").FullName;
        var dice = new Random(kills);
        var known = new List<(long Time, string State)>();
        long killed = 0;
        int intact = 0, unknown = 0;
        double maxLostSeconds = 0;
        for (int life = 0; life <= kills; life++)
        {
            using var game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["journey", "life", folder]) { RedirectStandardOutput = true })!;
            var begins = ParseState(game.StandardOutput.ReadLine());
            if (life > 0)
                CheckLoadedState(begins.State);
            known = [begins];
            var rest = Task.Run(game.StandardOutput.ReadToEnd);
            Thread.Sleep(dice.Next(ShortestLife, LongestLife));
            killed = Stopwatch.GetTimestamp();
            game.Kill();
            known.AddRange(rest.Result.Split('\n').SkipLast(1).Select(ParseState));
        }
        Directory.Delete(folder, true);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{kills} kills: {intact} times all was there, {kills - intact - unknown} times the last {maxLostSeconds:0.00} seconds at most were lost, {unknown} times he had what he never had before. He came to this: {known[^1].State}"));

        void CheckLoadedState(string state)
        {
            int found = known.FindLastIndex(moment => moment.State == state);
            if (found < 0)
            {
                unknown++;
                Console.WriteLine($"Kill: he had    {string.Join("\n                ", known.TakeLast(20).Select(static moment => moment.State))}\n      and now has {state}");
            }
            else if (found == known.Count - 1)
                intact++;
            else
                maxLostSeconds = Math.Max(maxLostSeconds, Stopwatch.GetElapsedTime(known[found + 1].Time, killed).TotalSeconds);
        }
    }

    static (long Time, string State) ParseState(string? line) => line?.Split(' ', 2) is [var time, var state] ? (long.Parse(time, CultureInfo.InvariantCulture), state) : throw new InvalidOperationException("The game doesn't start.");

    /// <summary>Returns all that a kill must neither lose nor double, in one line.</summary>
    static string DescribeState(GameApplication game)
    {
        var hero = game.GetPlayer()!;
        var things = hero.GetItemPackage().Items.Concat(hero._equipPackage.Items).Concat(hero.GetTempPackage().Items).Where(static item => !item.IsEmpty);
        return $"layer {game.GetGameMap()?.Layer ?? 0}, cleared {game.GetGameMap()?.Blocks.Count(static block => block.IsCleared) ?? 0}, gold {hero.GetMoney()}, gems {hero.GetGem()}, level {hero.GetLevel()}, exp {hero.GetExp()}, things [{string.Join(' ', things.GroupBy(static item => item._idData).OrderBy(static kind => kind.Key).Select(static kind => $"{kind.Key}x{kind.Sum(static item => item._uOverlayCnt)}"))}], missions {hero.GetTask().GetFinishTaskAmount()}";
    }
}
