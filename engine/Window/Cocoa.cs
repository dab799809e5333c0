using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>How a Mac's own classes are spoken to.</summary>
static partial class Cocoa
{
    const string Library = "/usr/lib/libobjc.A.dylib";
    const nint FillsScreen = 1 << 14; // in a window's style

    /// <summary>Gives a window a screen of its own, without menu bar and Dock, or takes it back.</summary>
    public static void FillScreen(nint window, bool fills)
    {
        if ((Send(window, Selector("styleMask")) & FillsScreen) != 0 != fills) // the player may have done it himself, by the green button
            Send(window, Selector("toggleFullScreen:"));
    }

    [LibraryImport(Library, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint Class(string name);

    [LibraryImport(Library, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint Selector(string name);

    [LibraryImport(Library, EntryPoint = "objc_msgSend")]
    public static partial nint Send(nint receiver, nint selector, nint value = 0);
}
