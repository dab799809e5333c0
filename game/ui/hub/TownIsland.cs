using System.Numerics;

namespace Gloamhold;

/// <summary>The floating island below the town: grass over earth over rock.</summary>
static class TownIsland
{
    const int Sides = 40;

    /// <summary>The rings of the island's surface, from the middle of the lawn down to the rock: share of the island's width, height, colour.</summary>
    static readonly (float Width, float Height, uint Colour)[] _rings =
    [
        (0, 0, 0x82ac50), (.5f, 0, 0x82ac50), (.93f, 0, 0x7aa448), (1, -.12f, 0x6a9a42), (1.015f, -.42f, 0x3f7e44),
        (.985f, -.5f, 0xa87850), (.985f, -1.4f, 0x94644a), (.95f, -2.3f, 0x7a5250), (.9f, -4.2f, 0x4a3850),
    ];

    const int FirstRock = 6; // the first ring with rough sides

    /// <summary>Returns the island's edge in a direction, given in radians.</summary>
    public static Vector2 Edge(float angle)
    {
        float radius = 7.6f + MathF.Sin(angle * 3 + 1) * .45f + MathF.Sin(angle * 7) * .25f;
        var (sin, cos) = MathF.SinCos(angle);
        return new(cos * radius * .9f, -sin * radius * 1.12f);
    }

    public static void Add(MeshBuilder ground)
    {
        for (int ring = 1; ring < _rings.Length; ring++)
        {
            var part = new Solid();
            for (int side = 0; side < Sides; side++)
                part.Face(Corner(ring - 1, side), Corner(ring, side), Corner(ring, side + 1), Corner(ring - 1, side + 1));
            if (ring < 3)
                for (int i = 0; i < part.Normals.Count; i++)
                    part.Normals[i] = Vector3.UnitY; // the lawn is lit evenly
            ground.Add(part.OrientTriangles(), Matrix4x4.Identity, Colour.Of(_rings[ring].Colour));
        }
    }

    static Vector3 Corner(int ring, int side)
    {
        var (width, height, _) = _rings[ring];
        float rough = ring < FirstRock ? 1 : 1 + .03f * MathF.Sin(side % Sides * 7.3f + ring * 2);
        var edge = Edge(side % Sides * MathF.Tau / Sides) * width * rough;
        return new(edge.X, height, edge.Y);
    }
}
