using System.Numerics;
using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>A corner of an effect's picture, as the graphics card reads it. The colour is premultiplied.</summary>
[StructLayout(LayoutKind.Sequential)]
readonly record struct EffectCorner(Vector3 Place, Vector2 TexturePlace, Colour Paint);
