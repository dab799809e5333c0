using System.Numerics;
using System.Runtime.CompilerServices;

namespace Gloamhold.Engine;

public sealed partial class Solid
{
    /// <summary>Returns a ball that becomes a soft box as <paramref name="round"/> grows from 2 to 5. It is a cube's grid, spaced by equal angles and pushed outwards, so it has no poles.</summary>
    /// <param name="steps">The number of squares along each edge of the grid.</param>
    /// <param name="cut">The share of the height that is cut off at the bottom, which makes a dome.</param>
    public static Solid Ball(Vector3 size, float taper = 1, float round = 2, int steps = 4, float cut = 0)
    {
        var solid = new Solid();
        var half = size / 2;
        float floor = cut > 0 ? cut * 2 - 1 : float.MinValue;
        for (int axis = 0; axis < 3; axis++)
            for (int side = -1; side <= 1; side += 2)
            {
                int first = solid.Points.Count;
                for (int u = 0; u <= steps; u++)
                    for (int v = 0; v <= steps; v++)
                    {
                        var way = Vector3.Zero;
                        way[axis] = side;
                        way[(axis + 1) % 3] = MathF.Tan((u * 2f / steps - 1) * MathF.PI / 4);
                        way[(axis + 2) % 3] = MathF.Tan((v * 2f / steps - 1) * MathF.PI / 4);
                        solid.AddOnBall(way, half, taper, round, floor);
                    }
                for (int u = 0; u < steps; u++)
                    for (int v = 0; v < steps; v++)
                    {
                        int a = first + u * (steps + 1) + v, b = a + steps + 1;
                        solid.Quad(a, b, b + 1, a + 1);
                    }
            }
        return solid.OrientTriangles();
    }

    /// <summary>Adds the point of the ball in a direction, with its normal. On the unit ball |x|ⁿ + |y|ⁿ + |z|ⁿ = 1, with <paramref name="round"/> as n.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void AddOnBall(Vector3 way, Vector3 half, float taper, float round, float floor)
    {
        var size = Vector3.Abs(way);
        float length = MathF.Pow(Power(size.X, round) + Power(size.Y, round) + Power(size.Z, round), 1 / round);
        var unit = way / length;
        var normal = new Vector3(Slope(unit.X), Slope(unit.Y), Slope(unit.Z)) / half;
        float height = unit.Y;
        if (height < floor)
        {
            height = floor;
            normal = unit.Y < floor - .25f ? -Vector3.UnitY : new(normal.X, -MathF.Abs(normal.Y) * .3f - .001f, normal.Z); // the rim of the cut stays soft
        }
        float wide = 1 + (taper - 1) * (height * .5f + .5f);
        normal.Y -= (taper - 1) * .5f * (unit.X * half.X * normal.X + unit.Z * half.Z * normal.Z) / (wide * half.Y);
        normal.X /= wide;
        normal.Z /= wide;
        Add(new(unit.X * half.X * wide, height * half.Y, unit.Z * half.Z * wide), Vector3.Normalize(normal));

        float Slope(float value) => MathF.CopySign(Power(MathF.Abs(value), round - 1), value);
    }

    static float Power(float value, float exponent) => exponent switch
    {
        1 => value,
        2 => value * value,
        _ => MathF.Pow(value, exponent),
    };
}
