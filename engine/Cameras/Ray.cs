using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A line into the world; its direction is one unit long.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float distance) => From + Direction * distance;
}
