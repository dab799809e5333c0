using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>Keeps the screen on during play. A player with a gamepad, or one who only watches, touches neither mouse nor keyboard.</summary>
static unsafe partial class ScreenSaverBlocker
{
    const uint Continuous = 0x80000000, ScreenOn = 2; // flags for Windows
    const string Desktop = "org.freedesktop.ScreenSaver", DesktopPath = "/org/freedesktop/ScreenSaver";

    static bool _keepsScreenOn;
    static nint _bus; // a D-Bus connection; the Linux desktop keeps the screen on while it is open
    static Process? _caffeinate; // macOS keeps the screen on while this process runs

    /// <summary>Keeps the screen on, or lets it go dark again. Does nothing where the system doesn't support that.</summary>
    public static void KeepScreenOn(bool on)
    {
        if (on == _keepsScreenOn)
            return;
        _keepsScreenOn = on;
        try
        {
            if (OperatingSystem.IsWindows())
                _ = SetThreadExecutionState(on ? Continuous | ScreenOn : Continuous);
            else if (OperatingSystem.IsMacOS())
                KeepMacAwake(on);
            else if (Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is not null) // without this address, the library would start a bus
                AskDesktop(on);
        }
        catch (Exception fault) when (fault is DllNotFoundException or EntryPointNotFoundException or Win32Exception)
        {
            Log.Info($"The screen may go dark: {fault.Message}");
        }
    }

    static void KeepMacAwake(bool on)
    {
        _caffeinate?.Kill();
        _caffeinate?.Dispose();
        _caffeinate = on ? Process.Start("caffeinate", ["-d", "-w", $"{Environment.ProcessId}"]) : null;
    }

    static void AskDesktop(bool on)
    {
        if (_bus != 0)
        {
            dbus_connection_close(_bus);
            dbus_connection_unref(_bus);
        }
        _bus = on ? dbus_bus_get_private(0, 0) : 0; // type 0 is the bus of the player's session
        if (_bus == 0)
            return;
        dbus_connection_set_exit_on_disconnect(_bus, 0);
        nint call = dbus_message_new_method_call(Desktop, DesktopPath, Desktop, "Inhibit");
        nint* iterator = stackalloc nint[16]; // more than the library needs for its iterator
        dbus_message_iter_init_append(call, iterator);
        foreach (string word in (ReadOnlySpan<string>)[GameWindow.Title, "Somebody plays"])
        {
            nint text = Marshal.StringToCoTaskMemUTF8(word);
            _ = dbus_message_iter_append_basic(iterator, 's', &text); // 's': a string
            Marshal.FreeCoTaskMem(text);
        }
        _ = dbus_connection_send(_bus, call, 0);
        dbus_connection_flush(_bus);
        dbus_message_unref(call);
    }

    [LibraryImport("kernel32")]
    private static partial uint SetThreadExecutionState(uint flags);

    [LibraryImport("libdbus-1.so.3")]
    private static partial nint dbus_bus_get_private(int type, nint error);

    [LibraryImport("libdbus-1.so.3")]
    private static partial void dbus_connection_set_exit_on_disconnect(nint bus, uint exits);

    [LibraryImport("libdbus-1.so.3", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint dbus_message_new_method_call(string receiver, string path, string interfaceName, string method);

    [LibraryImport("libdbus-1.so.3")]
    private static partial void dbus_message_iter_init_append(nint call, nint* words);

    [LibraryImport("libdbus-1.so.3")]
    private static partial uint dbus_message_iter_append_basic(nint* words, int type, nint* value);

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
