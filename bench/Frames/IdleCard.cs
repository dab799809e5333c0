using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Bench;

/// <summary>Replaces the OpenGL functions that draw with an empty one. Without a graphics card the processor would draw, which would distort the measurement.</summary>
static unsafe class IdleCard
{
    static readonly string[] _drawingFunctions = ["DrawArrays", "DrawElements", "DrawArraysInstanced", "DrawElementsInstanced", "Clear", "BlitFramebuffer", "CopyTexSubImage2D"];

    /// <summary>Replaces the functions. They must be loaded already, which happens when the window opens.</summary>
    public static void Begin()
    {
        nint raylib = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
        foreach (string call in _drawingFunctions)
            *(delegate* unmanaged[Cdecl]<void>*)NativeLibrary.GetExport(raylib, $"glad_gl{call}") = &Ignore; // one function fits all, because the caller removes the arguments
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore() { }
}
