using System.Numerics;

namespace Gloamhold.Engine;

public static class Picking
{
    /// <summary>The nearest shown <see cref="Pickable"/> of a layer that the ray meets.</summary>
    public static Hit? Ray(Scene scene, Ray ray, int layer, float distance = 1000) => Nearest(scene, ray, 1u << layer, distance);

    /// <summary>The nearest <see cref="Pickable"/> that this camera sees under a point of the canvas.</summary>
    public static Hit? Under(Camera camera, Vector2 point, float distance = 1000) => Nearest(camera.Scene, camera.ToRay(point), camera.Layers, distance);

    static Hit? Nearest(Scene scene, Ray ray, uint layers, float distance)
    {
        Pickable? nearest = null;
        foreach (var box in scene.Pickables)
            if ((layers >> box.Node.Layer & 1) != 0 && box.Meets(ray) is { } way && way <= distance)
                (nearest, distance) = (box, way);
        return nearest is null ? null : new Hit(nearest, distance, ray.At(distance));
    }
}
