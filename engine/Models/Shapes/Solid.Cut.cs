/*
 * Builds flat shapes such as blades from a 2D outline, as two faces at half the thickness with
 * bevels that meet in a sharp rim at z = 0. Cut makes the outline counter-clockwise first, since
 * Inset and Triangulate both need that. GetInset then picks a bevel width that Inset applies to
 * each corner. The inner outline keeps the rim's order and count, so triangles found on the rim
 * serve for the inner points too.
 */
using System.Numerics;

namespace Gloamhold.Engine;

public sealed partial class Solid
{
    /// <summary>Returns a flat shape in the x,y plane that thins out to a sharp rim.</summary>
    /// <param name="edge">How far the flat face reaches towards the rim: .4 makes a blade, .9 a plate.</param>
    public static Solid Cut(float thickness, IReadOnlyList<Vector2> outline, float edge = .85f)
    {
        float area = 0;
        for (int i = 0; i < outline.Count; i++)
            area += Cross(outline[i], outline[(i + 1) % outline.Count]) / 2;
        Vector2[] rim = area < 0 ? [.. outline.Reverse()] : [.. outline]; // counter-clockwise
        var inner = Inset(rim, GetInset(rim, MathF.Abs(area), edge));
        var faces = Triangulate(rim);

        var solid = new Solid();
        for (int side = -1; side <= 1; side += 2)
        {
            float z = thickness / 2 * side;
            for (int i = 0; i < rim.Length; i++)
            {
                int next = (i + 1) % rim.Length;
                // The order of corners matters here: Face takes the normal from it, so
                // OrientTriangles could not correct a wrong one. The back therefore swaps its
                // corners.
                Vector3 a = new(rim[i], 0), b = new(rim[next], 0), c = new(inner[next], z), d = new(inner[i], z);
                if (side > 0)
                    solid.Face(a, b, c, d);
                else
                    solid.Face(b, a, d, c);
            }
            foreach (var (a, b, c) in faces)
                if (side > 0)
                    solid.Face(new(inner[a], z), new(inner[b], z), new(inner[c], z));
                else
                    solid.Face(new(inner[a], z), new(inner[c], z), new(inner[b], z));
        }
        return solid.OrientTriangles();
    }

    /// <summary>Returns the distance from the rim to the flat face. It depends on the shape's width, but is never so large that the face folds over itself.</summary>
    static float GetInset(Vector2[] rim, float area, float edge)
    {
        var centre = Vector2.Zero;
        foreach (var point in rim)
            centre += point / rim.Length;
        float reach = 0;
        foreach (var point in rim)
            reach = MathF.Max(reach, Vector2.Distance(point, centre));
        // Room is the smallest distance from a corner to an edge that doesn't touch it, and at
        // most the reach.
        float room = reach;
        for (int i = 0; i < rim.Length; i++)
            for (int j = 0; j < rim.Length; j++)
            {
                int next = (j + 1) % rim.Length;
                if (j == i || next == i)
                    continue;
                var way = rim[next] - rim[j];
                float along = Math.Clamp(Vector2.Dot(rim[i] - rim[j], way) / way.LengthSquared(), 0, 1);
                room = MathF.Min(room, Vector2.Distance(rim[i], rim[j] + way * along));
            }
        // The mean width over a length of twice the reach. A unit square has reach .707 and so
        // width .707: an edge of .85 gives .707 * .15 * 1.3 = .138, while .4 would give .55 and is
        // held to .707 * .46 = .325.
        float wide = area / MathF.Max(.01f, reach * 2);
        return MathF.Min(wide * (1 - edge) * 1.3f, room * .46f);
    }

    /// <summary>
    /// Moves each corner along the bisector of its two edges, further the sharper it is, so that
    /// both edges shift by the same distance.
    /// </summary>
    static Vector2[] Inset(Vector2[] rim, float by)
    {
        var inner = new Vector2[rim.Length];
        for (int i = 0; i < rim.Length; i++)
        {
            var before = Inwards(rim[(i + rim.Length - 1) % rim.Length], rim[i]);
            var after = Inwards(rim[i], rim[(i + 1) % rim.Length]);
            var way = before + after;
            // In a hairpin the two directions nearly cancel out and their sum is no usable
            // bisector.
            way = way.Length() < .2f ? before : Vector2.Normalize(way);
            // The lower bound of .5 limits the shift to twice the distance, which takes effect at
            // corners narrower than 60 degrees.
            inner[i] = rim[i] + way * by / MathF.Max(.5f, Vector2.Dot(way, before));
        }
        return inner;

        static Vector2 Inwards(Vector2 from, Vector2 to)
        {
            var way = Vector2.Normalize(to - from);
            return new(-way.Y, way.X);
        }
    }

    /// <summary>Splits a counter-clockwise outline into triangles by ear clipping.</summary>
    static List<(int A, int B, int C)> Triangulate(Vector2[] rim)
    {
        var triangles = new List<(int, int, int)>();
        // Holds indices into the rim, while ear is a position in this list. A square gives (3, 0,
        // 1) first, then (1, 2, 3) from the fan.
        var left = Enumerable.Range(0, rim.Length).ToList();
        while (left.Count > 3)
        {
            int ear = 0;
            while (ear < left.Count && !IsEar(ear))
                ear++;
            if (ear == left.Count)
                break; // the outline crosses itself: a fan fills what is left
            triangles.Add((Before(ear), left[ear], After(ear)));
            left.RemoveAt(ear);
        }
        for (int i = 1; i + 1 < left.Count; i++)
            triangles.Add((left[0], left[i], left[i + 1]));
        return triangles;

        int Before(int i) => left[(i + left.Count - 1) % left.Count];
        int After(int i) => left[(i + 1) % left.Count];

        bool IsEar(int i)
        {
            var (a, b, c) = (rim[Before(i)], rim[left[i]], rim[After(i)]);
            // Hollow and straight corners are no ears.
            if (Turn(a, b, c) <= 1e-9f)
                return false;
            // Points on the triangle's border count as inside, so they prevent the cut too.
            foreach (int other in left)
                if (other != Before(i) && other != left[i] && other != After(i) && Turn(a, b, rim[other]) >= 0 && Turn(b, c, rim[other]) >= 0 && Turn(c, a, rim[other]) >= 0)
                    return false;
            return true;
        }
    }

    /// <summary>
    /// Twice the signed area of the triangle, positive if it runs counter-clockwise.
    /// </summary>
    static float Turn(Vector2 a, Vector2 b, Vector2 c) => Cross(b - a, c - a);

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
