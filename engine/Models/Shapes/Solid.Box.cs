using System.Numerics;

namespace Gloamhold.Engine;

public sealed partial class Solid
{
    /// <summary>Returns a box with rounded edges. The bevels use the normals of the faces, so that a single strip looks round.</summary>
    /// <param name="taper">The width of the top relative to the foot.</param>
    /// <param name="bevel">The width of the rounding relative to the shortest side, at most .49.</param>
    public static Solid Box(Vector3 size, float taper = 1, float bevel = .16f)
    {
        var solid = new Solid();
        var half = size / 2;
        float least = MathF.Min(half.X, MathF.Min(half.Y, half.Z));
        float round = least * MathF.Min(bevel * 2, .98f);
        float slope = (taper - 1) / size.Y;

        // Each of the eight corners has three points, one on every face that meets there: point = axis of the face * 8 + corner. A corner's bits are its sides in x, y and z.
        for (int axis = 0; axis < 3; axis++)
            for (int corner = 0; corner < 8; corner++)
            {
                var side = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
                var point = side * (half - new Vector3(round));
                var normal = Vector3.Zero;
                (point[axis], normal[axis]) = (side[axis] * half[axis], side[axis]);
                if (axis != 1)
                    normal.Y = -slope * half[axis];
                float wide = 1 + slope * (point.Y + half.Y);
                solid.Add(new(point.X * wide, point.Y, point.Z * wide), Vector3.Normalize(normal));
            }
        for (int axis = 0; axis < 3; axis++) // adds the two faces across each axis, and the bevels of the four edges along it
        {
            int along = 1 << axis, one = 1 << (axis + 1) % 3, two = 1 << (axis + 2) % 3;
            int faceOne = (axis + 1) % 3 * 8, faceTwo = (axis + 2) % 3 * 8;
            for (int side = 0; side <= along; side += along)
                solid.Quad(axis * 8 + side, axis * 8 + side + one, axis * 8 + side + one + two, axis * 8 + side + two);
            foreach (int edge in (ReadOnlySpan<int>)[0, one, two, one + two])
                solid.Quad(faceOne + edge, faceOne + edge + along, faceTwo + edge + along, faceTwo + edge);
        }
        for (int corner = 0; corner < 8; corner++)
            solid.Triangles.Add((corner, 8 + corner, 16 + corner));
        return solid.OrientTriangles();
    }
}
