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
            string message = fault is BundleDamaged ? fault.Message : $"The game had to end. What happened stands in {DataFolder.File("game.log")}";
            if (fault is BundleDamaged damage)
                Forget(damage.Path);
            Console.Error.WriteLine(message);
            if (args is [])
                Notice.Show(message);
            return 1;
        }
    }

    /// <summary>The bundle lies beside the program, or in the build folder of whoever works on the game.</summary>
    public static Assets OpenAssets()
    {
        const string Bundle = "gloamhold.bundle";
        string beside = Path.Combine(AppContext.BaseDirectory, Bundle);
        return Assets.Open(File.Exists(beside) ? beside : Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../build", Bundle)));
    }

    static void Play()
    {
        using var assets = OpenAssets();
        using var host = new GameHost(assets);
        while (host.Frame())
        {
        }
    }

    // Where the bundle was packed on this machine, the next build packs it anew.
    static void Forget(string bundle)
    {
        if (File.Exists(bundle + ".stamp"))
            File.Delete(bundle + ".stamp");
    }
}
