using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The part of the world that a camera sees.</summary>
readonly struct Frustum
{
    readonly Vector4 _left, _right, _bottom, _top, _near; // the planes around it: XYZ is the normal, which points inwards, and W the offset

    public Frustum(in Matrix4x4 toClip)
    {
        Vector4 x = Column(toClip, 0), y = Column(toClip, 1), w = Column(toClip, 3);
        (_left, _right, _bottom, _top, _near) = (w + x, w - x, w + y, w - y, Column(toClip, 2));
    }

    /// <summary>True if a part of a box may be visible. <paramref name="low"/> and <paramref name="high"/> are its corners in its own space.</summary>
    public bool Sees(Vector3 low, Vector3 high, in Matrix4x4 world)
    {
        var middle = new Vector4(Vector3.Transform((low + high) / 2, world), 1);
        var half = (high - low) / 2;
        var x = new Vector3(world.M11, world.M12, world.M13) * half.X;
        var y = new Vector3(world.M21, world.M22, world.M23) * half.Y;
        var z = new Vector3(world.M31, world.M32, world.M33) * half.Z;
        return Before(_left) && Before(_right) && Before(_bottom) && Before(_top) && Before(_near);

        bool Before(Vector4 plane)
        {
            var normal = plane.AsVector3();
            return Vector4.Dot(plane, middle) + MathF.Abs(Vector3.Dot(normal, x)) + MathF.Abs(Vector3.Dot(normal, y)) + MathF.Abs(Vector3.Dot(normal, z)) > 0;
        }
    }

    public bool Sees(Vector3 middle, float radius) => Sees(new(-radius), new(radius), Matrix4x4.CreateTranslation(middle));

    static Vector4 Column(in Matrix4x4 m, int column) => new(m[0, column], m[1, column], m[2, column], m[3, column]);
}
