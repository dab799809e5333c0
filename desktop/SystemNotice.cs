/*
 * Sends a notification by the means each system offers: a tray icon on Windows, a script on macOS
 * and notify-send elsewhere. Show picks the way; Start launches a helper program without waiting
 * for it, and NotifyTray passes a TrayIcon to the Windows shell. Failures on Windows and with
 * notify-send end in a log line, not an exception.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>Shows a notification of the operating system. Does nothing if the system has none.</summary>
static partial class SystemNotice
{
    const uint AddIcon = 0, DeleteIcon = 2; // commands for the icon beside the Windows clock from which the notification comes
    static readonly TimeSpan _readingTime = TimeSpan.FromSeconds(15);

    public static void Show(string title, string text)
    {
        // Title and text reach the script as arguments, so quotes in them can't change it. For
        // notify-send, "--" ends the options, so a title may begin with a dash.
        if (OperatingSystem.IsWindows())
            ShowOnWindows(title, text);
        else if (OperatingSystem.IsMacOS())
            Start("osascript", "-e", "on run argv", "-e", "display notification (item 2 of argv) with title (item 1 of argv)", "-e", "end run", title, text);
        else if (!Start("notify-send", "--app-name", GameWindow.Title, "--", title, text))
            Log.Warn("This system has no notify-send, so nothing reminds the player");
    }

    /// <summary>
    /// True means only that the program was started; its exit code is not looked at. Disposing the
    /// process object doesn't stop the program.
    /// </summary>
    static bool Start(string program, params string[] words)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, words) { RedirectStandardError = true, RedirectStandardOutput = true });
            return process is not null;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    static void ShowOnWindows(string title, string text)
    {
        var icon = TrayIcon.With(title, text);
        // The icon has to stay while the notice is read, so it is removed later, on another
        // thread. The captured copy holds the same Window and Id, by which Windows finds the icon.
        if (NotifyTray(AddIcon, icon))
            Task.Delay(_readingTime).ContinueWith(_ => NotifyTray(DeleteIcon, icon));
        else
            Log.Warn("Windows took no notice");
    }

    static unsafe bool NotifyTray(uint message, TrayIcon icon) => Shell_NotifyIconW(message, &icon) != 0;

    [LibraryImport("shell32")]
    private static unsafe partial int Shell_NotifyIconW(uint message, TrayIcon* icon);

    [LibraryImport("user32")]
    private static partial nint LoadIconW(nint module, nint name);

    /// <summary>
    /// Windows reads this memory directly, so the order, types and array lengths must match its
    /// NOTIFYICONDATAW. Fields that With doesn't set stay 0.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    unsafe struct TrayIcon
    {
        public uint Size;
        public nint Window;
        public uint Id, Flags, Message;
        public nint Icon;
        public fixed char Tip[128];
        public uint State, StateMask;
        public fixed char Text[256];
        public uint Version;
        public fixed char Title[64];
        public uint NoticeFlags;
        public Guid Item;
        public nint LargeIcon;

        public static TrayIcon With(string title, string text)
        {
            // Flags tells Windows which fields are filled in, here the icon and the notice.
            const uint HasIcon = 2, HasNotice = 16, ShowsInfoIcon = 1;
            const int ProgramIcon = 32512; // the Windows default icon for programs
            var icon = new TrayIcon { Size = (uint)sizeof(TrayIcon), Window = (nint)Raylib.GetWindowHandle(), Flags = HasIcon | HasNotice, Icon = LoadIconW(0, ProgramIcon), NoticeFlags = ShowsInfoIcon };
            Write(title, new(icon.Title, 64));
            Write(text, new(icon.Text, 256));
            return icon;
        }

        /// <summary>
        /// Leaves at least one 0 at the end, which Windows needs to find the end of the text: a
        /// title of 70 characters is cut to 63.
        /// </summary>
        static void Write(string from, Span<char> to) => from.AsSpan(0, Math.Min(from.Length, to.Length - 1)).CopyTo(to);
    }
}
