using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Geometry ready to be uploaded and drawn: plain triangles first, outlines after them. It is left-handed like the world;
/// seen from outside its triangles run counter-clockwise, so they face the viewer once the world is mirrored for drawing.
/// </summary>
public sealed class MeshData
{
    /// <summary>The most parts that one mesh can move.</summary>
    public const int MostParts = 32;

    /// <summary>In the space of each corner's part.</summary>
    public required ArraySegment<Vector3> Positions { get; init; }

    public required ArraySegment<Vector3> Normals { get; init; }

    /// <summary>The alpha tells the glow: 255 plain to 0 glowing.</summary>
    public required ArraySegment<Colour> Colours { get; init; }

    /// <summary>X is the part, counted from <see cref="FirstPart"/>; Y is the gloss, or −1 for an outline.</summary>
    public required ArraySegment<Vector2> Tags { get; init; }

    public required ArraySegment<ushort> Indices { get; init; }

    /// <summary>How many triangles come before the outlines.</summary>
    public required int PlainTriangles { get; init; }

    /// <summary>The number in the pose of the first part that this mesh uses; at most <see cref="MostParts"/> follow.</summary>
    public int FirstPart { get; init; }

    /// <summary>The corner of its bounds with the smallest numbers, at rest and in the model's own space.</summary>
    public Vector3 Low { get; init; }

    /// <summary>The corner of its bounds with the largest numbers.</summary>
    public Vector3 High { get; init; }

    public int Triangles => Indices.Count / 3;

    /// <summary>Its arrays are <see cref="Spares{T}"/>.</summary>
    internal bool IsLent { get; init; }

    /// <summary>Leaves its arrays to other geometry, if they were lent. Nobody may draw it afterwards.</summary>
    internal void GiveBack()
    {
        if (!IsLent)
            return;
        Spares<Vector3>.Arrays.Return(Positions.Array!);
        Spares<Vector3>.Arrays.Return(Normals.Array!);
        Spares<Colour>.Arrays.Return(Colours.Array!);
        Spares<Vector2>.Arrays.Return(Tags.Array!);
        Spares<ushort>.Arrays.Return(Indices.Array!);
    }
}
