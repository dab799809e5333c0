using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Merged geometry that stands still. Its first triangles are ground, which casts no shadow.</summary>
public sealed class Scenery
{
    public static readonly Scenery None = new([], 0);

    /// <param name="ground">How many triangles, counted over all meshes, cast no shadow.</param>
    public Scenery(IReadOnlyList<MeshData> meshes, int ground)
    {
        (Meshes, Ground) = (meshes, ground);
        if (meshes.Count == 0)
            return;
        (Low, High) = (meshes[0].Low, meshes[0].High);
        foreach (var mesh in meshes)
            (Low, High) = (Vector3.Min(Low, mesh.Low), Vector3.Max(High, mesh.High));
    }

    public IReadOnlyList<MeshData> Meshes { get; }

    public int Ground { get; }

    /// <summary>The corner of its bounds with the smallest numbers.</summary>
    public Vector3 Low { get; }

    public Vector3 High { get; }
}
