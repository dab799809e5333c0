using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A ray in the world. Its direction has the length 1.</summary>
public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float distance) => From + Direction * distance;
}
