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
    public required Vector3[] Positions { get; init; }

    public required Vector3[] Normals { get; init; }

    /// <summary>The alpha tells the glow: 255 plain to 0 glowing.</summary>
    public required Colour[] Colours { get; init; }

    /// <summary>X is the part, counted from <see cref="FirstPart"/>; Y is the gloss, or −1 for an outline.</summary>
    public required Vector2[] Tags { get; init; }

    public required ushort[] Indices { get; init; }

    /// <summary>How many triangles come before the outlines.</summary>
    public required int PlainTriangles { get; init; }

    /// <summary>The number in the pose of the first part that this mesh uses; at most <see cref="MostParts"/> follow.</summary>
    public int FirstPart { get; init; }

    /// <summary>The corner of its bounds with the smallest numbers, at rest and in the model's own space.</summary>
    public Vector3 Low { get; init; }

    /// <summary>The corner of its bounds with the largest numbers.</summary>
    public Vector3 High { get; init; }

    public int Triangles => Indices.Length / 3;
}
