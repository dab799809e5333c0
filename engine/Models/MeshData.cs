using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Geometry that is ready for the graphics card: plain triangles first, then outlines. Coordinates are left-handed, as in the world.
/// Seen from outside, triangles run counter-clockwise, so they face the camera once the world is mirrored for drawing.
/// </summary>
public sealed class MeshData
{
    /// <summary>The maximum number of parts in one mesh.</summary>
    public const int MaxParts = 32;

    /// <summary>The positions of the vertices, each in the space of its part.</summary>
    public required ArraySegment<Vector3> Positions { get; init; }

    public required ArraySegment<Vector3> Normals { get; init; }

    /// <summary>The colours of the vertices. Alpha is the glow, from 255 (none) to 0 (full).</summary>
    public required ArraySegment<Colour> Colours { get; init; }

    /// <summary>For each vertex, X is the part, counted from <see cref="FirstPart"/>, and Y the gloss, or −1 for an outline.</summary>
    public required ArraySegment<Vector2> Tags { get; init; }

    public required ArraySegment<ushort> Indices { get; init; }

    /// <summary>The number of triangles before the outlines.</summary>
    public required int PlainTriangles { get; init; }

    /// <summary>The index of the mesh's first part in the pose.</summary>
    public int FirstPart { get; init; }

    /// <summary>The corner of the bounding box with the smallest coordinates, in the rest pose and the model's space.</summary>
    public Vector3 Low { get; init; }

    /// <summary>The corner of the bounding box with the largest coordinates, in the rest pose and the model's space.</summary>
    public Vector3 High { get; init; }

    public int Triangles => Indices.Count / 3;

    /// <summary>True if the arrays come from the pool <see cref="Spares{T}"/>.</summary>
    internal bool IsPooled { get; init; }

    /// <summary>Returns the arrays to the pool if they came from there. After that, the mesh must not be drawn.</summary>
    internal void ReturnArrays()
    {
        if (!IsPooled)
            return;
        Spares<Vector3>.Arrays.Return(Positions.Array!);
        Spares<Vector3>.Arrays.Return(Normals.Array!);
        Spares<Colour>.Arrays.Return(Colours.Array!);
        Spares<Vector2>.Arrays.Return(Tags.Array!);
        Spares<ushort>.Arrays.Return(Indices.Array!);
    }
}
