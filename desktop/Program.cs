using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The program: plays the game, or draws pictures of it.</summary>
static class Program
{
    static int Main(string[] args)
    {
        Log.KeepIn(DataFolder.File("game.log"));
        try
        {
            if (args is ["shots", ..])
                return Shots.Run(args.AsSpan(1));
            Play();
            return 0;
        }
        catch (Exception fault)
        {
            Log.Error("The game ended", fault);
            Console.Error.WriteLine(fault is BundleDamaged ? fault.Message : $"The game had to end: {fault.Message} What happened stands in {DataFolder.File("game.log")}");
            return 1;
        }
    }

    /// <summary>The bundle lies beside the program, or in the build folder of whoever works on the game.</summary>
    public static Assets OpenAssets()
    {
        const string Bundle = "gloamhold.bundle";
        string beside = Path.Combine(AppContext.BaseDirectory, Bundle);
        return Assets.Open(File.Exists(beside) ? beside : Path.Combine(AppContext.BaseDirectory, "../../../../build", Bundle));
    }

    static void Play()
    {
        using var assets = OpenAssets();
        using var host = new GameHost(assets);
        while (host.Frame())
        {
        }
    }
}
