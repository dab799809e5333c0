using System.Runtime;
using System.Runtime.InteropServices;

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
                return End("@alreadyOpen");
            if (Screen.Lacks() is { } lack)
                return End(lack, inWindow: !OperatingSystem.IsLinux()); // Linux has no message window of its own
            Start();
            return 0;
        }
        catch (Exception fault)
        {
            Log.Error("The game ended", fault);
            if (fault is BundleDamaged damage)
                Forget(damage.Path);
            return fault is BundleDamaged ? End(fault.Message)
                : fault is NotSaved ? End("@notSaved", DataFolder.Path)
                : log is null ? End("@noDataFolder", fault.Message)
                : End("@gameBroke", log);
        }

        int End(string text, string detail = "", bool inWindow = true)
        {
            LastWords.Say(text, detail, inWindow && args is []);
            return 1;
        }
    }

    /// <summary>Opens the game's data file, which lies beside the program or, for developers, in the build folder.</summary>
    public static Assets OpenAssets()
    {
        const string Bundle = "gloamhold.bundle";
        string beside = Path.Combine(AppContext.BaseDirectory, Bundle);
        return Assets.Open(File.Exists(beside) ? beside : Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../build", Bundle)));
    }

    /// <summary>Runs the game until the player quits.</summary>
    public static void Play()
    {
        using var assets = OpenAssets();
        var over = new ManualResetEventSlim();
        try
        {
            if (!PlayWith(assets, over).IsSaved)
                throw new NotSaved(DataFolder.Path);
        }
        finally
        {
            over.Set();
        }
    }

    static GameApplication PlayWith(Assets assets, ManualResetEventSlim over)
    {
        using var host = new GameHost(assets);
        var ends = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, call =>
        {
            call.Cancel = true; // the game saves first
            host.Game.Quit();
            if (OperatingSystem.IsWindows() && signal != PosixSignal.SIGINT)
                over.Wait(); // when a console is closed or the system shuts down, Windows ends the program as soon as this handler returns
        }));
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency; // avoids long pauses, at the cost of more memory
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

    // Makes the next build pack a damaged data file again, if it was packed on this machine.
    static void Forget(string bundle)
    {
        if (File.Exists(bundle + ".stamp"))
            File.Delete(bundle + ".stamp");
    }
}
