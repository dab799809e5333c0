using System.Numerics;

namespace Gloamhold;

/// <summary>The place of a fight: the floor, walls and lamps of its region, and a camera that looks at it.</summary>
public sealed class FightStage
{
    public const float BossZoom = .84f;
    const float StartZoom = .84f, WinnerZoom = 1.25f, ZoomSeconds = .9f;

    readonly WorldLibrary _library;
    readonly Biome _biome;

    /// <param name="boss">True for a boss fight: the region's emblem lies on the floor, and the camera keeps more distance.</param>
    public FightStage(Node parent, WorldLibrary library, string biome, bool boss = false)
    {
        (_library, _biome) = (library, library.Biomes[biome]);
        var ground = FightGround.Of(library, biome);
        Node = new("stage", parent);
        Node.Add(CreateAtmosphere());
        new Node("ground", Node).Add(new StaticMesh(boss ? ground.BossFloor : ground.Floor));
        new Node("things", Node).Add(new StaticMesh(ground.Walls));
        AddLights(ground.Flames);
        foreach (string weather in GameApplication.Instance.Settings.HasWeather ? _biome.BlockModels["weather"] : [])
            library.Effects.Play(weather, Node);

        var camera = new Node("camera", Node);
        camera.Add(new Camera());
        float size = boss ? BossZoom : 1;
        Rig = camera.Add(new CameraRig { Target = new("aim", Node) { Position = new(.05f, 0, -.5f) }, View = ViewOf(boss), Zoom = StartZoom * size });
        Node.Tween(StartZoom * size, size, ZoomSeconds, zoom => Rig.Zoom = zoom).Ease(Ease.OutCubic);
    }

    /// <summary>Returns the camera view. For a boss it looks higher, because he is tall and has his health bar above the scene.</summary>
    public static CameraView ViewOf(bool boss) => boss ? CameraView.Fight with { AimHeight = CameraView.Fight.AimHeight + .5f } : CameraView.Fight;

    public Node Node { get; }

    public CameraRig Rig { get; }

    public void ZoomOnWinner(Node winner)
    {
        (Rig.Target, Rig.View, Rig.Lag) = (winner, CameraView.Fight, .5f);
        Node.Tween(Rig.Zoom, WinnerZoom, ZoomSeconds, zoom => Rig.Zoom = zoom).Ease(Ease.OutSine);
    }

    Atmosphere CreateAtmosphere()
    {
        var air = Atmosphere.Fight();
        air.Sky = Vector3.Lerp(air.Sky, _biome.Sky * 2, .5f);
        air.Ground = Vector3.Lerp(air.Ground, _biome.Ground * 1.2f, .6f);
        air.Fog = Biome.LinearLight(_biome.Haze.ScaleBrightness(.42f));
        air.FogReach = (4, 14);
        air.Backdrop = (_biome.Haze.ScaleBrightness(.2f), _biome.Haze);
        air.Vignette = _biome.Fog.ScaleBrightness(.4f).Fade(.7f);
        return air;
    }

    void AddLights(IEnumerable<Vector3> flames)
    {
        _library.Effects.Play("haze", Node, new(0, -.2f, -8.5f)).Tint = _biome.Haze;
        foreach (var flame in flames)
        {
            _library.Effects.Play("brazier", Node, flame);
            AddLamp(flame, _biome.Torch, 1.9f, 4.2f);
        }
        AddLamp(new(0, 2.2f, -7), Colour.Lerp(_biome.Haze, Colour.White, .4f), 1.8f, 5);
    }

    void AddLamp(Vector3 place, Colour colour, float strength, float range) =>
        new Node("lamp", Node) { Position = place }.Add(new Light { Colour = colour, Strength = strength * MathF.Max(.7f, _biome.LampStrength), Range = range, Flicker = .1f });
}
