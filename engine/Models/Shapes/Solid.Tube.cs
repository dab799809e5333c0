/*
 * Sweeps a ring of points along a path to make a tube with blunt tips. Curve first turns the given
 * points into a finer path, then Tube adds one ring for each path point, joins it to the ring
 * before and closes both ends with AddCap. The triangles may be added in either direction, as
 * OrientTriangles turns them by the normals at the end.
 */
using System.Numerics;

namespace Gloamhold.Engine;

public sealed partial class Solid
{
    /// <summary>Returns a tube along a smooth curve through the points, from one width at the start to another at the end.</summary>
    /// <param name="flat">The height of the cross-section relative to its width.</param>
    /// <param name="bends">The number of straight segments between two points.</param>
    public static Solid Tube(float startWidth, float endWidth, IReadOnlyList<Vector3> points, int sides = 6, float flat = 1, int bends = 3)
    {
        // Two points make a straight line, which more segments would not change.
        var path = Curve(points, points.Count > 2 ? bends : 1);
        var solid = new Solid();
        var up = Vector3.UnitX;
        int before = -1;
        for (int i = 0; i < path.Count; i++)
        {
            var ahead = Vector3.Normalize(path[Math.Min(i + 1, path.Count - 1)] - path[Math.Max(i - 1, 0)]);
            // Up must not run almost parallel to the path, or the cross product below would shrink
            // towards zero.
            if (MathF.Abs(Vector3.Dot(ahead, up)) > .95f)
                up = Vector3.UnitZ;
            var across = Vector3.Normalize(Vector3.Cross(ahead, up));
            // Up is carried from ring to ring and only made square to the path again, so that the
            // tube doesn't twist.
            up = Vector3.Cross(across, ahead);
            // The width changes evenly by path point, not by distance. An end width of 0 gives a
            // point, whose collapsed triangles are dropped later.
            float radius = (startWidth + (endWidth - startWidth) * i / (path.Count - 1)) / 2;
            int ring = solid.Points.Count;
            for (int side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                var way = across * cos + up * sin * flat;
                solid.Add(path[i] + way * radius, Vector3.Normalize(way));
            }
            for (int side = 0; before >= 0 && side < sides; side++)
            {
                int next = (side + 1) % sides;
                solid.Quad(before + side, before + next, ring + next, ring + side);
            }
            before = ring;
            if (i == 0)
                solid.AddCap(ring, sides, path[i] - ahead * radius * .5f, -ahead);
            if (i == path.Count - 1)
                solid.AddCap(ring, sides, path[i] + ahead * radius * .6f, ahead);
        }
        return solid.OrientTriangles();
    }

    void AddCap(int ring, int sides, Vector3 tip, Vector3 normal)
    {
        // The cap shares the ring's points, so its shading runs smoothly into the sides.
        int centre = Add(tip, normal);
        for (int side = 0; side < sides; side++)
            Triangles.Add((centre, ring + side, ring + (side + 1) % sides));
    }

    /// <summary>Returns points on a Catmull-Rom curve through the given ones.</summary>
    static List<Vector3> Curve(IReadOnlyList<Vector3> points, int bends)
    {
        var path = new List<Vector3>();
        for (int i = 0; i + 1 < points.Count; i++)
            for (int s = 0; s < bends; s++)
            {
                float t = s / (float)bends;
                Vector3 b = points[i], c = points[i + 1];
                // Beyond the ends, the missing neighbour is the next point mirrored.
                Vector3 a = i > 0 ? points[i - 1] : b * 2 - c, d = i + 2 < points.Count ? points[i + 2] : c * 2 - b;
                path.Add(.5f * (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * t * t + (b * 3 - a - c * 3 + d) * t * t * t));
            }
        // Each stretch leaves out its own end, so the last point is added here: three points with
        // three bends make 2 * 3 + 1 = 7.
        path.Add(points[^1]);
        return path;
    }
}
