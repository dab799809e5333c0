using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>
/// Hears each press and release of the main button from the system itself. The window library only shows how the button is when all events
/// of a frame are over: a trackpad's tap, or a click in a slow frame, is gone by then.
/// </summary>
static unsafe partial class MainButton
{
    static Presses _presses = new();

    /// <summary>Listens for the window that has just been opened. Where that can't be, only <see cref="Look"/> tells.</summary>
    public static void Watch(Presses presses)
    {
        (_presses, _display) = (presses, 0);
        try
        {
            if (OperatingSystem.IsLinux())
                HearX11();
            else if (OperatingSystem.IsWindows())
                HearWindows();
            else if (OperatingSystem.IsMacOS())
                HearMac();
        }
        catch (Exception fault) when (fault is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Info($"Very quick clicks can be missed: {fault.Message}");
        }
    }

    /// <summary>Tells how the window library sees the button now, unless it is still behind what was heard.</summary>
    public static void Look()
    {
        if (_display == 0 || XQLength(_display) == 0)
            _presses.Tell(Raylib.IsMouseButtonDown(MouseButton.Left), Raylib.GetMousePosition());
    }
}
