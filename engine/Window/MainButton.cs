using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>
/// Gets each press and release of the main mouse button from the system itself. The window library only knows the button's state after all events
/// of a frame, so it misses a trackpad's tap, or a click in a slow frame.
/// </summary>
static unsafe partial class MainButton
{
    static ButtonQueue _presses = new();

    /// <summary>Starts to watch the button of a newly opened window. Where the system doesn't allow that, only <see cref="ReportState"/> reports it.</summary>
    public static void Watch(ButtonQueue presses)
    {
        (_presses, _display) = (presses, 0);
        try
        {
            if (OperatingSystem.IsLinux())
                HookX11();
            else if (OperatingSystem.IsWindows())
                HookWindows();
            else if (OperatingSystem.IsMacOS())
                HookMac();
        }
        catch (Exception fault) when (fault is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Info($"Very quick clicks can be missed: {fault.Message}");
        }
    }

    /// <summary>Reports the button's state from the window library, unless the library has events left to handle.</summary>
    public static void ReportState()
    {
        if (_display == 0 || XQLength(_display) == 0)
            _presses.Report(Raylib.IsMouseButtonDown(MouseButton.Left), Raylib.GetMousePosition());
    }
}
