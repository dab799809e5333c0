using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A place on a part of a model, for a worn item or a node.</summary>
/// <param name="Local">The matrix from the socket's space to its part's.</param>
/// <param name="Size">The scale of everything that is attached to the socket.</param>
/// <param name="Mirrored">True on the left side, where worn items are mirrored.</param>
public sealed record Socket(int Part, Matrix4x4 Local, float Size, bool Mirrored);
