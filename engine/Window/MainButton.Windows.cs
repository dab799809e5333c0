using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Engine;

static unsafe partial class MainButton
{
    const int WindowProcedure = -4;
    const uint LeftDown = 0x201, LeftUp = 0x202;

    static nint _answer;

    /// <summary>Replaces the function that handles the window's messages by another that also reports the main button.</summary>
    static void HearWindows() =>
        _answer = SetWindowLongPtrW((nint)Raylib.GetWindowHandle(), WindowProcedure, (nint)(delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint>)&Answer);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    static nint Answer(nint window, uint message, nint word, nint more)
    {
        nint answer = CallWindowProcW(_answer, window, message, word, more);
        if (message is LeftDown or LeftUp)
            Look();
        return answer;
    }

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(nint window, int what, nint value);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint word, nint more);
}
