using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A box around a node that a ray can hit, on the node's layer.</summary>
public sealed class Pickable : Component
{
    /// <summary>The size of a ground that has no end and no height.</summary>
    public static readonly Vector3 Ground = new(float.PositiveInfinity, 0, float.PositiveInfinity);

    /// <summary>The middle of the box in the node's own space.</summary>
    public Vector3 Centre { get; set; }

    public Vector3 Size { get; set; } = Vector3.One;

    protected internal override void OnShown() => Scene.Pickables.Add(this);

    protected internal override void OnHidden() => Scene.Pickables.Remove(this);

    /// <summary>How far a ray goes before it meets the box, or none.</summary>
    internal float? Meets(Ray ray)
    {
        if (!Matrix4x4.Invert(Node.World, out var inward))
            return null;
        // In the node's own space the box stands upright. The direction is not made one unit long again, so distances stay those of the world.
        return new Ray(Vector3.Transform(ray.From, inward), Vector3.TransformNormal(ray.Direction, inward)).ToBox(Centre, Size);
    }
}
