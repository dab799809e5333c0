using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

static unsafe partial class MainButton
{
    const int ButtonPress = 4, ButtonRelease = 5;

    static nint _display; // the connection to X11; 0 on other systems
    static delegate* unmanaged[Cdecl]<nint, ButtonEvent*, nint, int> _originalRead;

    /// <summary>Has X11 report mouse buttons as soon as it reads their events.</summary>
    static void HookX11()
    {
        _display = glXGetCurrentDisplay();
        if (_display == 0)
            return;
        _originalRead = XESetWireToEvent(_display, ButtonPress, &Read);
        XESetWireToEvent(_display, ButtonRelease, &Read);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Read(nint display, ButtonEvent* buttonEvent, nint wire)
    {
        int keep = _originalRead(display, buttonEvent, wire);
        if (buttonEvent->Button == 1)
        {
            _presses.Report(false, new(buttonEvent->X, buttonEvent->Y)); // also before a press, in case the last release was lost
            if (buttonEvent->Type == ButtonPress)
                _presses.Report(true, new(buttonEvent->X, buttonEvent->Y));
        }
        return keep;
    }

    [LibraryImport("libGL.so.1")]
    private static partial nint glXGetCurrentDisplay();

    /// <summary>Returns the number of events that have been read but not handled yet.</summary>
    [LibraryImport("libX11.so.6")]
    private static partial int XQLength(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial delegate* unmanaged[Cdecl]<nint, ButtonEvent*, nint, int> XESetWireToEvent(
        nint display, int kind, delegate* unmanaged[Cdecl]<nint, ButtonEvent*, nint, int> read);

    /// <summary>X11's XButtonEvent.</summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly struct ButtonEvent
    {
        public readonly int Type;
        readonly nuint _serial;
        readonly int _sent;
        readonly nint _display;
        readonly nuint _window, _root, _child, _time;
        public readonly int X, Y;
        readonly int _rootX, _rootY;
        readonly uint _keys;
        public readonly uint Button;
    }
}
