using System.Diagnostics;
using Gloamhold.Engine;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>
/// Finds out whether a window can be opened. Where there is no screen or no OpenGL 3.3 the window library takes the program down with it,
/// so another process tries first, unless the last start went well.
/// </summary>
static class Screen
{
    /// <summary>The word that makes this program the one that tries.</summary>
    public const string Trial = "try-window";

    const int Patience = 20_000; // milliseconds

    /// <summary>It lies in the data folder while the last window is known to have opened.</summary>
    static string Proof => DataFolder.File("window");

    public static bool CanOpen()
    {
        bool proven = File.Exists(Proof);
        try
        {
            File.Delete(Proof); // the next start tries again if this one dies
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            proven = false;
        }
        return proven || Tried();
    }

    /// <summary>The window has opened.</summary>
    public static void Prove()
    {
        try
        {
            File.WriteAllText(Proof, "");
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The next start will try the screen again: {fault.Message}");
        }
    }

    /// <summary>Opens an unseen window. The answer is that this process still lives.</summary>
    public static int Try()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow);
        Raylib.InitWindow(64, 64, "");
        return Raylib.IsWindowReady() ? 0 : 1;
    }

    static bool Tried()
    {
        string program = Environment.ProcessPath ?? "", code = Environment.GetCommandLineArgs()[0];
        var start = new ProcessStartInfo(program) { RedirectStandardError = true, RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(program) == "dotnet")
            start.ArgumentList.Add(code);
        start.ArgumentList.Add(Trial);
        using var trial = Process.Start(start);
        if (trial is null || !trial.WaitForExit(Patience))
            return true; // slow, but nothing speaks against it
        return trial.ExitCode == 0;
    }
}
