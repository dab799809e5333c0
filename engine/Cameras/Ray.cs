using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A line into the world; its direction is one unit long.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float distance) => From + Direction * distance;

    /// <summary>How far it is to a level plane at that height, or none if the ray never meets it.</summary>
    public float? ToHeight(float height)
    {
        float distance = (height - From.Y) / Direction.Y;
        return float.IsFinite(distance) && distance >= 0 ? distance : null;
    }

    /// <summary>How far it is to an upright box, or none. From inside it is 0.</summary>
    public float? ToBox(Vector3 centre, Vector3 size)
    {
        float near = 0, far = float.PositiveInfinity;
        for (int axis = 0; axis < 3; axis++)
        {
            float middle = centre[axis] - From[axis], half = MathF.Abs(size[axis]) / 2;
            if (Direction[axis] == 0)
            {
                if (MathF.Abs(middle) > half)
                    return null;
                continue;
            }
            float one = (middle - half) / Direction[axis], other = (middle + half) / Direction[axis];
            (near, far) = (MathF.Max(near, MathF.Min(one, other)), MathF.Min(far, MathF.Max(one, other)));
        }
        return near <= far ? near : null;
    }
}
