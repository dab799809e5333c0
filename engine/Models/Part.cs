using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A piece of a model's skeleton: clips move it, with everything on it and below it.</summary>
/// <param name="Name">Unique in its model; mirrored parts end in R and L.</param>
/// <param name="Parent">The number of the part above, always a lower one; −1 for the root.</param>
/// <param name="Local">From the part's own space into its parent's, while nothing moves it.</param>
/// <param name="Lag">By how many seconds it follows the parts above, like a cape.</param>
/// <param name="Beat">By how many degrees it beats to and fro all by itself, like a wing.</param>
public sealed record Part(string Name, int Parent, Matrix4x4 Local, float Lag, float Beat = 0)
{
    /// <summary>From the part's own space into the model's, while nothing moves.</summary>
    public Matrix4x4 AtRest { get; private init; }

    /// <summary>Works out where all parts of a skeleton stand at rest.</summary>
    internal static Part[] Settle(IReadOnlyList<Part> parts)
    {
        var settled = new Part[parts.Count];
        for (int i = 0; i < settled.Length; i++)
            settled[i] = parts[i] with { AtRest = i == 0 ? parts[i].Local : parts[i].Local * settled[parts[i].Parent].AtRest };
        return settled;
    }
}
