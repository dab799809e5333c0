using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A dressed model and its meshes. The meshes refer to the model's parts by index, so both belong together.</summary>
public sealed record BakedModel(Model Model, IReadOnlyList<MeshData> Meshes)
{
    /// <summary>The corner of the bounding box with the smallest coordinates, in the rest pose.</summary>
    public Vector3 Low { get; } = Meshes.Select(mesh => mesh.Low).DefaultIfEmpty().Aggregate(Vector3.Min);

    /// <summary>The corner of the bounding box with the largest coordinates. Its Y is the model's height.</summary>
    public Vector3 High { get; } = Meshes.Aggregate(Vector3.Zero, (high, mesh) => Vector3.Max(high, mesh.High));
}
