using System.Collections;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>
/// Checks whether a window can be opened. Without OpenGL 3.3, the window library crashes the program, so another process tries first.
/// This is skipped if the last start succeeded with the same settings and drivers.
/// </summary>
static partial class WindowCheck
{
    /// <summary>The argument with which the program only tries to open a window.</summary>
    public const string TrialArgument = "try-window";

    const string OpenedMessage = "The window opened.";
    const int TrialTimeout = 20_000; // milliseconds

    static readonly string[] _variables = ["DISPLAY", "WAYLAND_DISPLAY", "SESSIONNAME", "LIBGL", "MESA", "GALLIUM", "DRI_", "__GL", "__NV", "LD_", "SSH_"];

    /// <summary>The file that exists if the last window has opened. It contains the settings and drivers with which that worked.</summary>
    static string ProofFile => DataFolder.File("window");

    /// <summary>Returns the id of the text that says what is missing for a window; null if one can be opened.</summary>
    public static string? FindProblem() =>
        !NativeLibrary.TryLoad("raylib", typeof(Raylib).Assembly, null, out _) ? "@noRaylib"
        : OperatingSystem.IsLinux() && !HasX11() ? "@noX11"
        : IsProven() || PassesTrial() ? null
        : "@noOpenGL";

    /// <summary>Saves that the window has opened, so that the next start need not try first.</summary>
    public static void SaveSuccess() => Task.Run(static () =>
    {
        try
        {
            using var game = Process.GetCurrentProcess();
            var drivers = game.Modules.Cast<ProcessModule>().Select(static library => library.FileName).Where(IsSystemLibrary).Distinct();
            File.WriteAllLines(ProofFile, [GetScreenVariables(), .. drivers.Select(WithDate)]);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or System.ComponentModel.Win32Exception)
        {
            Log.Warn($"The next start will try the screen again: {fault.Message}");
        }
    });

    /// <summary>Opens a hidden window and reports that on the console. The exit code would not do, because some drivers crash when a process ends.</summary>
    public static int RunTrial()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow);
        Raylib.InitWindow(64, 64, "");
        if (!Raylib.IsWindowReady())
            return 1;
        Console.WriteLine(OpenedMessage);
        return 0;
    }

    static bool IsProven()
    {
        try
        {
            string[] proof = File.Exists(ProofFile) ? File.ReadAllLines(ProofFile) : [];
            File.Delete(ProofFile); // if this start crashes, the next one tries first again
            return proof is [var settings, .. var drivers] && settings == GetScreenVariables() && drivers.All(static driver => driver == WithDate(driver.Split('|')[0]));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Returns the environment variables that can affect the screen or its driver.</summary>
    static string GetScreenVariables() => string.Join(' ', Environment.GetEnvironmentVariables().Cast<DictionaryEntry>()
        .Select(static setting => $"{setting.Key}={setting.Value}").Where(static setting => _variables.Any(setting.StartsWith)).Order(StringComparer.Ordinal));

    static bool IsSystemLibrary(string library) => !library.StartsWith(AppContext.BaseDirectory) && Path.GetFileName(library) is var name
        && (name.Contains(".so") || name.EndsWith(".dll", StringComparison.OrdinalIgnoreCase));

    static string WithDate(string library) => $"{library}|{File.GetLastWriteTimeUtc(library).Ticks}";

    static bool PassesTrial()
    {
        string program = Environment.ProcessPath ?? "", code = Environment.GetCommandLineArgs()[0];
        var start = new ProcessStartInfo(program) { RedirectStandardError = true, RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(program) == "dotnet")
            start.ArgumentList.Add(code);
        start.ArgumentList.Add(TrialArgument);
        using var trial = Process.Start(start);
        if (trial is null || !trial.WaitForExit(TrialTimeout))
            return true; // a slow trial doesn't prove that anything is missing
        return trial.StandardOutput.ReadToEnd().Contains(OpenedMessage);
    }

    /// <summary>True if there is an X11 display, which the window library needs. Wayland desktops have one too, XWayland.</summary>
    static bool HasX11()
    {
        try
        {
            nint display = XOpenDisplay(null);
            if (display != 0)
                _ = XCloseDisplay(display);
            return display != 0;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
}
