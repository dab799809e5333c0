using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The surface of a shape. The methods that make the shapes are in the other files of this folder.</summary>
public sealed partial class Solid
{
    const float NoArea = 1e-14f;

    public List<Vector3> Points { get; } = [];

    public List<Vector3> Normals { get; } = [];

    /// <summary>The triangles, as indices of points. Seen from outside they run clockwise in the left-handed world: their cross product points outwards.</summary>
    public List<(int A, int B, int C)> Triangles { get; } = [];

    public int Add(Vector3 point, Vector3 normal)
    {
        Points.Add(point);
        Normals.Add(normal);
        return Points.Count - 1;
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangles.Add((a, b, c));
        Triangles.Add((a, c, d));
    }

    /// <summary>Adds a flat face that shares no points with others, so that its edges are sharp.</summary>
    public void Face(params ReadOnlySpan<Vector3> corners)
    {
        var normal = Vector3.Normalize(Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]));
        int first = Points.Count;
        foreach (var corner in corners)
            Add(corner, normal);
        for (int i = 1; i + 1 < corners.Length; i++)
            Triangles.Add((first, first + i, first + i + 1));
    }

    public (Vector3 Low, Vector3 High) Bounds()
    {
        var (low, high) = (Points[0], Points[0]);
        foreach (var point in Points)
            (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return (low, high);
    }

    /// <summary>Turns all triangles to face their normals and removes those without area, so that no shape has to care about that.</summary>
    public Solid OrientTriangles()
    {
        int kept = 0;
        for (int i = 0; i < Triangles.Count; i++)
        {
            var (a, b, c) = Triangles[i];
            var facing = Vector3.Cross(Points[b] - Points[a], Points[c] - Points[a]);
            if (facing.LengthSquared() < NoArea)
                continue;
            Triangles[kept++] = Vector3.Dot(facing, Normals[a] + Normals[b] + Normals[c]) < 0 ? (a, c, b) : (a, b, c);
        }
        Triangles.RemoveRange(kept, Triangles.Count - kept);
        return this;
    }
}
