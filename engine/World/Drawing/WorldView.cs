using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The camera, atmosphere and lights with which a frame of the world is drawn.</summary>
sealed class WorldView
{
    public const int MaxLights = 4;

    static readonly Atmosphere _defaultAir = new();

    readonly Light?[] _lights = new Light?[MaxLights]; // the most important ones, in descending order
    readonly float[] _weights = new float[MaxLights];

    public Matrix4x4 ToClip { get; private set; }
    public Frustum Frustum { get; private set; }
    public Vector3 Eye { get; private set; }
    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }
    public Vector3 Ahead { get; private set; }

    public Atmosphere Air { get; private set; } = _defaultAir;

    /// <summary>The point around which there is no fog.</summary>
    public Vector3 FogCentre { get; private set; }

    /// <summary>The dungeon layer whose light map is used; null for none.</summary>
    public BlockLayer? Layer { get; private set; }

    /// <summary>Half the width and height of what the camera sees at a distance of one unit.</summary>
    public Vector2 Slope { get; private set; }

    /// <summary>The distance at which pictures for the whole view are drawn, just beyond the camera's near plane.</summary>
    public float Near { get; private set; }

    /// <summary>Half a canvas unit in clip space.</summary>
    public Vector2 HalfUnit { get; private set; }

    public float OutlineScale { get; set; } = 1;

    public Vector4[] LightPlaces { get; } = new Vector4[MaxLights];

    public Vector3[] LightColours { get; } = new Vector3[MaxLights];

    public void Update(Scene scene, Camera camera)
    {
        var view = camera.View;
        (ToClip, Eye) = (view * camera.Projection, camera.Node.WorldPosition);
        (Right, Up, Ahead) = (new(view.M11, view.M21, view.M31), new(view.M12, view.M22, view.M32), new(view.M13, view.M23, view.M33));
        Frustum = new(ToClip);
        Near = camera.Near * 1.01f;
        float slope = MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        Slope = new(slope * camera.Area.Width / camera.Area.Height, slope);
        HalfUnit = new(1 / camera.Area.Width, 1 / camera.Area.Height);
        FindAir(scene, camera);
        FindLights(scene, camera);
    }

    /// <summary>Returns how far the darkness of the layer has lifted at a node, from 0 to 1.</summary>
    public float VisibilityAt(Node node) => Layer?.VisibilityAt(node.WorldPosition) ?? 1;

    /// <summary>Returns how visible an effect at a node is, from 0 to 1. On a layer it fades in the fog, as the floor does.</summary>
    public float EffectVisibilityAt(Node node)
    {
        float sight = VisibilityAt(node);
        if (Layer is null || sight <= 0)
            return sight;
        var way = node.WorldPosition - FogCentre;
        float fog = Math.Clamp((new Vector2(way.X, way.Z).Length() - Air.FogReach.From) / (Air.FogReach.To - Air.FogReach.From), 0, 1);
        return sight * (1 - fog * fog * (3 - 2 * fog));
    }

    void FindAir(Scene scene, Camera camera)
    {
        (Air, Layer) = (_defaultAir, null);
        foreach (var thing in scene.Visibles)
            if (camera.Sees(thing.Node.Layer))
                if (thing is Atmosphere air && Air == _defaultAir)
                    Air = air;
                else if (thing is BlockLayer layer)
                    Layer ??= layer;
        FogCentre = Air.FogCentre?.WorldPosition ?? Vector3.Zero;
    }

    void FindLights(Scene scene, Camera camera)
    {
        Array.Clear(_lights);
        Array.Clear(_weights);
        var centre = Air.FogCentre is null && Ahead.Y < 0 ? Eye + Ahead * (Eye.Y / -Ahead.Y) : FogCentre; // without a fog centre, the point of the ground in the middle of the picture
        foreach (var thing in scene.Visibles)
            if (thing is Light light && camera.Sees(light.Node.Layer))
                InsertLight(light, light.Weight(centre));
        for (int i = 0; i < MaxLights; i++)
        {
            var light = _lights[i];
            LightPlaces[i] = light is null ? new(0, 0, 0, 1) : new(light.Node.WorldPosition, light.Range);
            LightColours[i] = light?.CurrentLight ?? Vector3.Zero;
        }
    }

    void InsertLight(Light light, float weight)
    {
        for (int i = 0; i < MaxLights; i++)
            if (weight > _weights[i]) // the light takes this place, and the one that had it moves on down the list
                ((light, _lights[i]), (weight, _weights[i])) = ((_lights[i]!, light), (_weights[i], weight));
    }
}
