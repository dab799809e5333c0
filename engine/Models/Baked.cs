using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The geometry of a model with what it wears. The meshes name its parts, so both belong together.</summary>
public sealed record Baked(Model Model, IReadOnlyList<MeshData> Meshes)
{
    /// <summary>The corner of its bounds at rest with the smallest numbers.</summary>
    public Vector3 Low { get; } = Meshes.Select(mesh => mesh.Low).DefaultIfEmpty().Aggregate(Vector3.Min);

    /// <summary>The corner with the largest numbers: its Y is the model's height.</summary>
    public Vector3 High { get; } = Meshes.Aggregate(Vector3.Zero, (high, mesh) => Vector3.Max(high, mesh.High));
}
