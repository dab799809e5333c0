using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>The part of Windows that turns typed letters into Chinese characters. While it is on, the game gets no letter keys.</summary>
static partial class InputMethod
{
    const uint DefaultContext = 0x10; // restores the player's input method

    /// <summary>Turns the input method on while the player types text, and off while letter keys move the hero.</summary>
    public static unsafe void SetEnabled(bool isTyping)
    {
        if (OperatingSystem.IsWindows())
            ImmAssociateContextEx((nint)Raylib.GetWindowHandle(), 0, isTyping ? DefaultContext : 0);
    }

    [LibraryImport("imm32")]
    private static partial int ImmAssociateContextEx(nint window, nint context, uint flags);
}
