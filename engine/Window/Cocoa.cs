using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>Calls to the system classes of macOS.</summary>
static partial class Cocoa
{
    const string Library = "/usr/lib/libobjc.A.dylib";
    const nint FullScreenStyle = 1 << 14; // a flag in a window's style

    /// <summary>Turns a window's full screen, without menu bar and Dock, on or off.</summary>
    public static void FillScreen(nint window, bool fills)
    {
        if ((Send(window, Selector("styleMask")) & FullScreenStyle) != 0 != fills) // the player may have done this with the window's green button
            Send(window, Selector("toggleFullScreen:"));
    }

    [LibraryImport(Library, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint Class(string name);

    [LibraryImport(Library, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint Selector(string name);

    [LibraryImport(Library, EntryPoint = "objc_msgSend")]
    public static partial nint Send(nint receiver, nint selector, nint value = 0);
}
