using System.Runtime;
using System.Runtime.InteropServices;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The program: plays the game, or draws pictures of it.</summary>
static class Program
{
    static int Main(string[] args)
    {
        if (args is [Screen.Trial])
            return Screen.Try();
        string? log = null;
        try
        {
            Log.KeepIn(log = DataFolder.File("game.log"));
            if (args is ["shots", ..])
                return Shots.Run(args.AsSpan(1));
            if (!DataFolder.Claim())
                return End("The game is already open.");
            if (!Screen.CanOpen())
                return End("The game needs a screen and OpenGL 3.3. Perhaps the driver of the graphics card is missing.", quietly: true);
            Start();
            return 0;
        }
        catch (Exception fault)
        {
            Log.Error("The game ended", fault);
            if (fault is BundleDamaged damage)
                Forget(damage.Path);
            return End(fault is BundleDamaged or NotSaved ? fault.Message
                : log is null ? $"The game finds no place for its data. {fault.Message}"
                : $"The game had to end. What happened stands in {log}");
        }

        int End(string message, bool quietly = false)
        {
            Console.Error.WriteLine(message);
            if (args is [] && !quietly) // where no window can be opened, none can say so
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

    /// <summary>Plays until the player leaves.</summary>
    public static void Play()
    {
        using var assets = OpenAssets();
        var game = PlayWith(assets);
        if (!game.IsSaved)
            throw new NotSaved(DataFolder.Path);
    }

    static GameApplication PlayWith(Assets assets)
    {
        using var host = new GameHost(assets);
        var ends = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, call =>
        {
            call.Cancel = true; // the game saves first
            host.Game.Quit();
        }));
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency; // a frame is worth more than memory
        while (host.Frame())
        {
        }
        GC.KeepAlive(ends);
        return host.Game;
    }

    static void Start()
    {
        if (new PatchBuild().Begin() is { } build)
            new HotFix(build).Play();
        else
            Play();
    }

    // Where the bundle was packed on this machine, the next build packs it anew.
    static void Forget(string bundle)
    {
        if (File.Exists(bundle + ".stamp"))
            File.Delete(bundle + ".stamp");
    }
}
