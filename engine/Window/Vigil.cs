using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>Keeps the screen from going dark while somebody plays: who holds a pad, or only watches, touches neither mouse nor keys.</summary>
static unsafe partial class Vigil
{
    const uint Lasting = 0x80000000, ScreenOn = 2; // what Windows is asked for
    const string Desktop = "org.freedesktop.ScreenSaver", DesktopPath = "/org/freedesktop/ScreenSaver";

    static bool _keeps;
    static nint _bus; // the desktop keeps the screen on as long as this is open
    static Process? _coffee; // and a Mac as long as this runs

    /// <summary>From now on it stays on, or may go dark again. Where the system can't be asked it does as it likes.</summary>
    public static void Keep(bool on)
    {
        if (on == _keeps)
            return;
        _keeps = on;
        try
        {
            if (OperatingSystem.IsWindows())
                _ = SetThreadExecutionState(on ? Lasting | ScreenOn : Lasting);
            else if (OperatingSystem.IsMacOS())
                Drink(on);
            else if (Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is not null) // else a bus would be started
                AskDesktop(on);
        }
        catch (Exception fault) when (fault is DllNotFoundException or EntryPointNotFoundException or Win32Exception)
        {
            Log.Info($"The screen may go dark: {fault.Message}");
        }
    }

    static void Drink(bool on)
    {
        _coffee?.Kill();
        _coffee?.Dispose();
        _coffee = on ? Process.Start("caffeinate", ["-d", "-w", $"{Environment.ProcessId}"]) : null;
    }

    static void AskDesktop(bool on)
    {
        if (_bus != 0)
        {
            dbus_connection_close(_bus);
            dbus_connection_unref(_bus);
        }
        _bus = on ? dbus_bus_get_private(0, 0) : 0;
        if (_bus == 0)
            return;
        dbus_connection_set_exit_on_disconnect(_bus, 0);
        nint call = dbus_message_new_method_call(Desktop, DesktopPath, Desktop, "Inhibit");
        nint* words = stackalloc nint[16]; // more than libdbus needs to remember where it writes
        dbus_message_iter_init_append(call, words);
        foreach (string word in (ReadOnlySpan<string>)[GameWindow.Title, "Somebody plays"])
        {
            nint text = Marshal.StringToCoTaskMemUTF8(word);
            _ = dbus_message_iter_append_basic(words, 's', &text);
            Marshal.FreeCoTaskMem(text);
        }
        _ = dbus_connection_send(_bus, call, 0);
        dbus_connection_flush(_bus);
        dbus_message_unref(call);
    }

    [LibraryImport("kernel32")]
    private static partial uint SetThreadExecutionState(uint wishes);

    [LibraryImport("libdbus-1.so.3")]
    private static partial nint dbus_bus_get_private(int kind, nint error);

    [LibraryImport("libdbus-1.so.3")]
    private static partial void dbus_connection_set_exit_on_disconnect(nint bus, uint exits);

    [LibraryImport("libdbus-1.so.3", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint dbus_message_new_method_call(string whom, string path, string kind, string method);

    [LibraryImport("libdbus-1.so.3")]
    private static partial void dbus_message_iter_init_append(nint call, nint* words);

    [LibraryImport("libdbus-1.so.3")]
    private static partial uint dbus_message_iter_append_basic(nint* words, int kind, nint* value);

    [LibraryImport("libdbus-1.so.3")]
    private static partial uint dbus_connection_send(nint bus, nint call, nint serial);

    [LibraryImport("libdbus-1.so.3")]
    private static partial void dbus_connection_flush(nint bus);

    [LibraryImport("libdbus-1.so.3")]
    private static partial void dbus_message_unref(nint call);

    [LibraryImport("libdbus-1.so.3")]
    private static partial void dbus_connection_close(nint bus);

    [LibraryImport("libdbus-1.so.3")]
    private static partial void dbus_connection_unref(nint bus);
}
