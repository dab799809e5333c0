using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A named place on a part, where something can be worn or a node can hang.</summary>
/// <param name="Local">From the socket's own space into its part's.</param>
/// <param name="Size">How much larger things get that are worn there.</param>
/// <param name="Mirrored">On a left side: what is worn there is mirrored.</param>
public sealed record Socket(int Part, Matrix4x4 Local, float Size, bool Mirrored);
