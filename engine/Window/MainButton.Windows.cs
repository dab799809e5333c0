using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Engine;

static unsafe partial class MainButton
{
    const int WindowProcedure = -4;
    const uint LeftDown = 0x201, LeftUp = 0x202;

    static nint _originalProcedure;

    /// <summary>Replaces the function that handles the window's messages by another that also reports the main button.</summary>
    static void HookWindows() =>
        _originalProcedure = SetWindowLongPtrW((nint)Raylib.GetWindowHandle(), WindowProcedure, (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&HandleMessage);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    static nint HandleMessage(nint window, uint message, nint word, nint more)
    {
        nint answer = CallWindowProcW(_originalProcedure, window, message, word, more);
        if (message is LeftDown or LeftUp)
            ReportState();
        return answer;
    }

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int what, nint value);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint word, nint more);
}
