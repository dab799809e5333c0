/*
 * Puts HandleMessage in front of the window's own message function, so that a press or release of
 * the main button is reported while its message is handled, not once per frame. Every message
 * still goes on to the earlier function, whose answer is returned unchanged.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Engine;

static unsafe partial class MainButton
{
    const int WindowProcedureIndex = -4;
    const uint LeftDown = 0x201, LeftUp = 0x202;

    static nint _originalProcedure;

    /// <summary>Replaces the function that handles the window's messages by another that also reports the main button.</summary>
    static void HookWindows() =>
        _originalProcedure = SetWindowLongPtrW((nint)Raylib.GetWindowHandle(), WindowProcedureIndex, (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&HandleMessage);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    static nint HandleMessage(nint window, uint message, nint wParam, nint lParam)
    {
        // Must run first: it updates the library's button state, which ReportState then reads.
        nint answer = CallWindowProcW(_originalProcedure, window, message, wParam, lParam);
        if (message is LeftDown or LeftUp)
            ReportState();
        return answer;
    }

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int index, nint value);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint wParam, nint lParam);
}
