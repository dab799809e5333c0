using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Bench;

/// <summary>Keeps the graphics card from painting, which takes the processor's time where there is none. All that leads to it is done as ever.</summary>
static unsafe class IdleCard
{
    static readonly string[] _painting = ["DrawArrays", "DrawElements", "DrawArraysInstanced", "DrawElementsInstanced", "Clear", "BlitFramebuffer", "CopyTexSubImage2D"];

    /// <summary>Call it when the window is open.</summary>
    public static void Begin()
    {
        nint raylib = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
        foreach (string call in _painting)
            *(delegate* unmanaged[Cdecl]<void>*)NativeLibrary.GetExport(raylib, $"glad_gl{call}") = &Ignore; // whoever calls takes the arguments back
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }
}
