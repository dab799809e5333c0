using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

static unsafe partial class MainButton
{
    static delegate* unmanaged[Cdecl]<nint, nint, nint, void> _originalPress, _originalRelease;

    /// <summary>Replaces the window's two methods for the main button by others that also report it.</summary>
    static void HookMac()
    {
        nint view = Cocoa.Class("GLFWContentView");
        if (view == 0 || _originalPress is not null) // already replaced for an earlier window: all windows share the class
            return;
        _originalPress = class_replaceMethod(view, Cocoa.Selector("mouseDown:"), &Press, "v@:@"); // the types in Objective-C: returns nothing, takes an object, a selector and an object
        _originalRelease = class_replaceMethod(view, Cocoa.Selector("mouseUp:"), &Release, "v@:@");
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Press(nint view, nint selector, nint mouseEvent)
    {
        _originalPress(view, selector, mouseEvent);
        ReportState();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Release(nint view, nint selector, nint mouseEvent)
    {
        _originalRelease(view, selector, mouseEvent);
        ReportState();
    }

    [LibraryImport("/usr/lib/libobjc.A.dylib", StringMarshalling = StringMarshalling.Utf8)]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, nint, void> class_replaceMethod(
        nint type, nint selector, delegate* unmanaged[Cdecl]<nint, nint, nint, void> method, string types);
}
