/*
 * Builds faceted solids, a crystal and a gable roof, from flat faces that each have their own
 * points and one normal. The corners of each face are listed so that their cross product points
 * outwards, because Face derives the normal from that order. OrientTriangles then only has to drop
 * triangles without area.
 */
using System.Numerics;

namespace Gloamhold.Engine;

public sealed partial class Solid
{
    /// <summary>Returns a crystal with flat sides and a point at the top.</summary>
    public static Solid Gem(Vector3 size, int sides = 6)
    {
        const float WaistHeight = .68f, FootWidth = .62f;
        var solid = new Solid();
        float half = size.Y / 2, waist = size.Y * WaistHeight - half;
        for (int i = 0; i < sides; i++)
        {
            solid.Face(Rim(i, -half, FootWidth), Rim(i, waist, 1), Rim(i + 1, waist, 1), Rim(i + 1, -half, FootWidth));
            solid.Face(Rim(i, waist, 1), new(0, half, 0), Rim(i + 1, waist, 1));
            solid.Face(Rim(i, -half, FootWidth), Rim(i + 1, -half, FootWidth), new(0, -half, 0));
        }
        return solid.OrientTriangles();

        Vector3 Rim(int side, float height, float wide)
        {
            // The half step turns flat sides, not corners, towards +x. With six sides the corners
            // lie at 30, 90, 150 degrees and so on, so the gem fills its size in z but only .866
            // of it in x.
            var (sin, cos) = MathF.SinCos((side + .5f) * MathF.Tau / sides);
            return new(cos * size.X / 2 * wide, height, sin * size.Z / 2 * wide);
        }
    }

    /// <summary>Returns a gable roof with its ridge along x. A taper below 1 shortens the ridge.</summary>
    public static Solid Roof(Vector3 size, float taper = 1)
    {
        var solid = new Solid();
        var (x, y, z) = (size.X / 2, size.Y / 2, size.Z / 2);
        Vector3 backLeft = new(-x, -y, -z), backRight = new(x, -y, -z), frontRight = new(x, -y, z), frontLeft = new(-x, -y, z);
        // At taper 0 both ends meet and the roof becomes a pyramid.
        Vector3 left = new(-x * taper, y, 0), right = new(x * taper, y, 0);
        solid.Face(frontLeft, frontRight, right, left);
        solid.Face(backRight, backLeft, left, right);
        solid.Face(backLeft, frontLeft, left);
        solid.Face(frontRight, backRight, right);
        solid.Face(backLeft, backRight, frontRight, frontLeft);
        return solid.OrientTriangles();
    }
}
