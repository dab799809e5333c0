using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Merged geometry that never moves. Its first triangles cast no shadow.</summary>
public sealed class Scenery
{
    public static readonly Scenery None = new([], shadowlessTriangles: 0);

    /// <param name="shadowlessTriangles">The number of triangles at the start, over all meshes, that cast no shadow.</param>
    public Scenery(IReadOnlyList<MeshData> meshes, int shadowlessTriangles)
    {
        (Meshes, ShadowlessTriangles) = (meshes, shadowlessTriangles);
        if (meshes.Count == 0)
            return;
        (Low, High) = (meshes[0].Low, meshes[0].High);
        foreach (var mesh in meshes)
            (Low, High) = (Vector3.Min(Low, mesh.Low), Vector3.Max(High, mesh.High));
    }

    public IReadOnlyList<MeshData> Meshes { get; }

    public int ShadowlessTriangles { get; }

    /// <summary>The corner of the bounding box with the smallest coordinates.</summary>
    public Vector3 Low { get; }

    public Vector3 High { get; }
}
