using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Conversions for angles in degrees, which are applied about x, then z, then y.</summary>
public static class Rotations
{
    const float Degree = MathF.PI / 180;

    public static Matrix4x4 Matrix(Vector3 angles) => angles == Vector3.Zero
        ? Matrix4x4.Identity
        : Matrix4x4.CreateRotationX(angles.X * Degree) * Matrix4x4.CreateRotationZ(angles.Z * Degree) * Matrix4x4.CreateRotationY(angles.Y * Degree);

    /// <summary>Returns the angles that turn +z into a direction, without roll.</summary>
    public static Vector3 Towards(Vector3 way) => new(
        MathF.Atan2(-way.Y, MathF.Sqrt(way.X * way.X + way.Z * way.Z)) / Degree,
        MathF.Atan2(way.X, way.Z) / Degree,
        0);

    /// <summary>Interpolates between two sets of angles, each the short way round.</summary>
    public static Vector3 Between(Vector3 from, Vector3 to, float part)
    {
        return from + part * new Vector3(Short(to.X - from.X), Short(to.Y - from.Y), Short(to.Z - from.Z));
        static float Short(float degrees) => MathF.IEEERemainder(degrees, 360);
    }

    /// <summary>Splits a matrix without shear into position, angles and scale.</summary>
    public static (Vector3 Position, Vector3 Angles, Vector3 Scale) Split(Matrix4x4 m)
    {
        Vector3 x = new(m.M11, m.M12, m.M13), y = new(m.M21, m.M22, m.M23), z = new(m.M31, m.M32, m.M33);
        Vector3 scale = new(x.Length(), y.Length(), z.Length());
        if (Vector3.Dot(Vector3.Cross(x, y), z) < 0) // the matrix mirrors
            scale.X = -scale.X;
        (x, y, z) = (x / scale.X, y / scale.Y, z / scale.Z);
        float roll = MathF.Asin(Math.Clamp(x.Y, -1, 1));
        var angles = MathF.Abs(x.Y) < .99999f // at a roll of 90 degrees, x and y turn about the same axis: y gets 0
            ? new Vector3(MathF.Atan2(-z.Y, y.Y), MathF.Atan2(-x.Z, x.X), roll)
            : new Vector3(MathF.Atan2(y.Z, -x.Y * y.X), 0, roll);
        return (m.Translation, angles / Degree, scale);
    }
}
