using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A round floor of stones laid in rings: a town's square, the stage of a fight.</summary>
public static class RoundFloor
{
    const int Rings = 6, SegmentsPerStone = 3;
    const float Gap = .02f, Bevel = .05f;
    const float Skirt = .8f; // world units by which the outer edge reaches down

    /// <summary>Adds a floor to a mesh. Its surface is at the height of <paramref name="place"/>.</summary>
    public static void Add(MeshBuilder mesh, Matrix4x4 place, float radius, IReadOnlyList<Colour> tones, Dice dice)
    {
        AddDisc(mesh, place, radius - .05f, height: -.13f, thick: .1f, tones[0].ScaleBrightness(.35f)); // the dark ground between the stones
        AddDisc(mesh, place, radius / Rings - Gap, height: -.07f, thick: .14f, tones[1]);
        for (int ring = 1; ring < Rings; ring++)
        {
            int stones = 6 + ring * 5;
            bool rim = ring == Rings - 1;
            for (int i = 0; i < stones; i++)
            {
                float from = i * MathF.Tau / stones + ring * .3f;
                var stone = BuildStone(radius * ring / Rings + Gap, radius * (ring + 1) / Rings - Gap, from, from + MathF.Tau / stones, rim);
                var sunk = Matrix4x4.CreateTranslation(0, -dice.Between(0, .035f), 0);
                mesh.Add(stone, sunk * place, tones[dice.Whole(0, tones.Count)].ScaleBrightness(rim ? .8f : dice.Between(.94f, 1.04f)));
            }
        }
    }

    // Builds a stone as a grid of points. Those at its edges are lower, which forms a bevel.
    static Solid BuildStone(float inner, float outer, float from, float to, bool rim)
    {
        var stone = new Solid();
        float middle = (inner + outer) / 2, gapAngle = Gap / middle, bevelAngle = Bevel / middle;
        (from, to) = (from + gapAngle, to - gapAngle);
        Span<float> radii = [inner, inner + Bevel, outer - Bevel, outer];
        for (int i = 0; i < SegmentsPerStone + 3; i++) // the flat top has one point more than segments, and each bevel adds one
        {
            float angle = i == 0 ? from : i == SegmentsPerStone + 2 ? to : from + bevelAngle + (to - from - 2 * bevelAngle) * (i - 1) / SegmentsPerStone;
            int leanAlong = i == 0 ? -1 : i == SegmentsPerStone + 2 ? 1 : 0;
            var (sin, cos) = MathF.SinCos(angle);
            Vector3 outwards = new(cos, 0, sin), along = new(-sin, 0, cos);
            for (int j = 0; j < 4; j++)
            {
                int leanOutwards = j == 0 ? -1 : j == 3 ? 1 : 0;
                float height = leanAlong != 0 || leanOutwards != 0 ? -Bevel : 0;
                stone.Add(outwards * radii[j] + new Vector3(0, height, 0), Vector3.Normalize(Vector3.UnitY + outwards * leanOutwards + along * leanAlong));
                if (i > 0 && j > 0)
                    stone.Quad(i * 4 + j, i * 4 + j - 1, i * 4 + j - 5, i * 4 + j - 4);
            }
        }
        for (int i = 0; rim && i < SegmentsPerStone; i++)
        {
            Vector3 a = Edge(i), b = Edge(i + 1), down = new(0, -Skirt, 0);
            stone.Face(a, b, b + down, a + down);
        }
        return stone.OrientTriangles();

        Vector3 Edge(int step)
        {
            var (sin, cos) = MathF.SinCos(from + (to - from) * step / SegmentsPerStone);
            return new(cos * outer, -Bevel, sin * outer);
        }
    }

    static void AddDisc(MeshBuilder mesh, Matrix4x4 place, float radius, float height, float thick, Colour colour) =>
        mesh.Add(Solid.Cylinder(new(radius * 2, thick, radius * 2), bevel: 0, steps: 36), Matrix4x4.CreateTranslation(0, height, 0) * place, colour);
}
