using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>What Windows makes Chinese characters of typed letters with. While it is on, no letter key reaches the game.</summary>
static partial class InputMethod
{
    const uint Own = 0x10; // that of the player

    /// <summary>Switches it on while the player writes, and off while letters lead the hero.</summary>
    public static unsafe void Use(bool writes)
    {
        if (OperatingSystem.IsWindows())
            ImmAssociateContextEx((nint)Raylib.GetWindowHandle(), 0, writes ? Own : 0);
    }

    [LibraryImport("imm32")]
    private static partial int ImmAssociateContextEx(nint window, nint context, uint how);
}
