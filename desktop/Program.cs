using System.Runtime;
using System.Runtime.InteropServices;

namespace Gloamhold.Desktop;

/// <summary>The program: plays the game, or draws pictures of it.</summary>
static class Program
{
    static int Main(string[] args)
    {
        if (args is [WindowCheck.TrialArgument])
            return WindowCheck.RunTrial();
        string? log = null;
        try
        {
            Log.SetFile(log = DataFolder.File("game.log"));
            if (args is ["shots", ..])
                return ShotRunner.Run(args.AsSpan(1));
            if (!DataFolder.TryLock())
                return Fail("@alreadyOpen");
            if (WindowCheck.FindProblem() is { } lack)
                return Fail(lack, inWindow: !OperatingSystem.IsLinux()); // Linux has no message window of its own
            Start();
            return 0;
        }
        catch (Exception fault)
        {
            Log.Error("The game ended", fault);
            if (fault is BundleDamaged damage)
                DeleteStamp(damage.Path);
            return fault is BundleDamaged ? Fail(fault.Message)
                : fault is NotSaved ? Fail("@notSaved", DataFolder.Path)
                : log is null ? Fail("@noDataFolder", fault.Message)
                : Fail("@gameBroke", log);
        }

        int Fail(string text, string detail = "", bool inWindow = true)
        {
            FatalMessage.Show(text, detail, inWindow && args is []);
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

    public static void Play()
    {
        using var assets = OpenAssets();
        var finished = new ManualResetEventSlim();
        try
        {
            if (!PlayWith(assets, finished).IsSaved)
                throw new NotSaved(DataFolder.Path);
        }
        finally
        {
            finished.Set();
        }
    }

    static GameApplication PlayWith(Assets assets, ManualResetEventSlim finished)
    {
        using var host = new GameHost(assets);
        var signalHandlers = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, call =>
        {
            call.Cancel = !finished.IsSet; // the game saves first
            host.Game.Quit();
            if (OperatingSystem.IsWindows() && signal != PosixSignal.SIGINT)
                finished.Wait(); // when a console is closed or the system shuts down, Windows ends the program as soon as this handler returns
        }));
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency; // avoids long pauses, at the cost of more memory
        while (host.Frame())
        {
        }
        GC.KeepAlive(signalHandlers);
        return host.Game;
    }

    /// <summary>Plays the newer build that a patch has brought, if there is one, or else this one.</summary>
    static void Start()
    {
        if (new PatchBuild().GetBuildToStart() is { } build)
            new HotFix(build).Play();
        else
            Play();
    }

    // Makes the next build pack a damaged data file again, if it was packed on this machine.
    static void DeleteStamp(string bundle)
    {
        if (File.Exists(bundle + ".stamp"))
            File.Delete(bundle + ".stamp");
    }
}
