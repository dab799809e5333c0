using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A part of a model's skeleton. Clips move it together with everything that is attached to it.</summary>
/// <param name="Name">Unique in its model; mirrored parts end in R and L.</param>
/// <param name="Parent">The index of the parent, always lower than the part's own; −1 for the root.</param>
/// <param name="Local">The matrix from the part's space to its parent's, in the rest pose.</param>
/// <param name="Lag">How slowly the part follows its parents, in seconds, as a cape does; 0 for at once.</param>
/// <param name="Beat">The angle in degrees by which the part swings to and fro by itself, like a wing.</param>
public sealed record Part(string Name, int Parent, Matrix4x4 Local, float Lag, float Beat = 0)
{
    /// <summary>The matrix from the part's space to the model's, in the rest pose.</summary>
    public Matrix4x4 AtRest { get; private init; }

    /// <summary>Returns the parts of a skeleton with <see cref="AtRest"/> computed.</summary>
    internal static Part[] ComputeRestPose(IReadOnlyList<Part> parts)
    {
        var settled = new Part[parts.Count];
        for (int i = 0; i < settled.Length; i++)
            settled[i] = parts[i] with { AtRest = i == 0 ? parts[i].Local : parts[i].Local * settled[parts[i].Parent].AtRest };
        return settled;
    }
}
