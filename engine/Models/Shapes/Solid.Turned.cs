using System.Numerics;

namespace Gloamhold.Engine;

public sealed partial class Solid
{
    const float OnAxis = 1e-4f;
    const float SharpEdgeCosine = .55f; // an edge looks sharp if the cosine between its two normals is smaller

    /// <summary>Returns a profile of (radius, height) points rotated around the y axis.</summary>
    /// <param name="steps">The number of sides around the axis.</param>
    public static Solid Spin(IReadOnlyList<Vector2> profile, int steps, float scaleX = 1, float scaleZ = 1)
    {
        var solid = new Solid();
        int segments = profile.Count - 1;
        for (int i = 0; i < segments; i++)
        {
            int low = solid.AddCircle(profile[i], GetEndNormal(i, i - 1), steps, scaleX, scaleZ);
            int high = solid.AddCircle(profile[i + 1], GetEndNormal(i, i + 1), steps, scaleX, scaleZ);
            for (int s = 0; s < steps; s++)
                if (profile[i].X < OnAxis)
                    solid.Triangles.Add((low + s, high + s, high + s + 1));
                else if (profile[i + 1].X < OnAxis)
                    solid.Triangles.Add((low + s, high + s, low + s + 1));
                else
                    solid.Quad(low + s, high + s, high + s + 1, low + s + 1);
        }
        return solid.OrientTriangles();

        // Returns the normal at the end of a segment: blended with its neighbour's unless the edge is sharp. The longer segment counts more.
        Vector2 GetEndNormal(int segment, int neighbour)
        {
            var (own, length) = GetSegment(segment);
            if (neighbour < 0 || neighbour >= segments)
                return own;
            var (other, otherLength) = GetSegment(neighbour);
            return Vector2.Dot(own, other) < SharpEdgeCosine ? own : Vector2.Normalize(own * length * length + other * otherLength * otherLength);
        }

        (Vector2 Normal, float Length) GetSegment(int segment)
        {
            var way = profile[segment + 1] - profile[segment];
            float length = way.Length() + 1e-6f;
            return (new Vector2(way.Y, -way.X) / length, length);
        }
    }

    /// <summary>Returns an upright cylinder with rounded rims. A taper of 0 makes it a cone.</summary>
    public static Solid Cylinder(Vector3 size, float taper = 1, float bevel = .13f, int steps = 12)
    {
        float half = size.Y / 2, top = MathF.Max(taper, 0);
        float drop = MathF.Min(bevel / 2 * MathF.Min(size.X, size.Z), half * .6f);
        var profile = new List<Vector2> { new(0, -half) };
        if (bevel > 0)
            profile.AddRange([new(1 - bevel, -half), new(1, drop - half)]);
        else
            profile.Add(new(1, -half));
        if (top >= .02f)
        {
            if (bevel > 0)
                profile.AddRange([new(top, half - drop), new(top * (1 - bevel), half)]);
            else
                profile.Add(new(top, half));
        }
        profile.Add(new(0, half));
        return Spin(profile, steps, size.X / 2, size.Z / 2);
    }

    /// <summary>Returns a ring that lies flat. Its height is its thickness.</summary>
    public static Solid Ring(Vector3 size, int steps = 14, int sides = 6)
    {
        var solid = new Solid();
        float thick = size.Y / 2, radius = size.X / 2 - thick;
        for (int i = 0; i <= steps; i++)
            for (int j = 0; j <= sides; j++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / steps);
                var (up, across) = MathF.SinCos(j * MathF.Tau / sides);
                var normal = new Vector3(cos * across, up, sin * across);
                var point = new Vector3(cos * radius, 0, sin * radius) + normal * thick;
                point.Z *= size.Z / size.X;
                solid.Add(point, normal);
            }
        for (int i = 0; i < steps; i++)
            for (int j = 0; j < sides; j++)
            {
                int a = i * (sides + 1) + j, b = a + sides + 1;
                solid.Quad(a, a + 1, b + 1, b);
            }
        return solid.OrientTriangles();
    }

    int AddCircle(Vector2 point, Vector2 normal, int steps, float scaleX, float scaleZ)
    {
        int first = Points.Count;
        for (int i = 0; i <= steps; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / steps);
            Add(new(cos * point.X * scaleX, point.Y, sin * point.X * scaleZ), Vector3.Normalize(new(cos * normal.X / scaleX, normal.Y, sin * normal.X / scaleZ)));
        }
        return first;
    }
}
