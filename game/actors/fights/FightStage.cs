using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The place of a fight: a round floor before a gate, in the stone and the light of its biome, and a camera that looks at it.</summary>
public sealed class FightStage
{
    const float Far = .84f, Near = 1.25f, ComeSeconds = .9f; // how the eye comes and goes

    readonly WorldLibrary _library;
    readonly Biome _biome;

    public FightStage(Node parent, WorldLibrary library, string biome)
    {
        (_library, _biome) = (library, library.Biomes[biome]);
        var ground = FightGround.Of(library, biome);
        Node = new("stage", parent);
        Node.Add(Air(ground.Haze));
        new Node("ground", Node).Add(new StaticMesh(ground.Floor));
        new Node("things", Node).Add(new StaticMesh(ground.Things));
        Lights(ground.Haze);

        var camera = new Node("camera", Node);
        camera.Add(new Camera());
        Eye = camera.Add(new CameraRig { Target = new("aim", Node) { Position = new(.05f, 0, -.5f) }, View = CameraView.Fight, Zoom = Far });
        Node.Tween(Far, 1, ComeSeconds, zoom => Eye.Zoom = zoom).Ease(Ease.OutCubic); // it comes in from afar
    }

    public Node Node { get; }

    public CameraRig Eye { get; }

    /// <summary>The eye goes near to whoever has won.</summary>
    public void Admire(Node winner)
    {
        (Eye.Target, Eye.Lag) = (winner, .5f);
        Node.Tween(1, Near, ComeSeconds, zoom => Eye.Zoom = zoom).Ease(Ease.OutSine);
    }

    Atmosphere Air(Colour haze)
    {
        var air = Atmosphere.Fight();
        air.Sky = Vector3.Lerp(air.Sky, _biome.Sky * 2, .5f);
        air.Ground = Vector3.Lerp(air.Ground, _biome.Ground * 1.2f, .6f);
        air.Fog = Biome.Light(haze.Lit(.42f));
        air.Backdrop = (haze.Lit(.2f), haze);
        air.Vignette = _biome.Fog.Lit(.4f).Fade(.7f);
        return air;
    }

    void Lights(Colour haze)
    {
        _library.Effects.Play("haze", Node, new(0, -.2f, -6.4f)).Tint = haze;
        foreach (float side in new[] { -2.45f, 2.45f })
        {
            _library.Effects.Play("brazier", Node, new(side, 1.9f, -4.5f));
            Lamp(new(side, 2, -4.6f), _biome.Torch, 1.9f, 4.2f);
        }
        Lamp(new(0, 2.2f, -7), Colour.Lerp(haze, Colour.White, .4f), 1.8f, 5);
    }

    void Lamp(Vector3 place, Colour colour, float strength, float range) =>
        new Node("lamp", Node) { Position = place }.Add(new Light { Colour = colour, Strength = strength * MathF.Max(.7f, _biome.Lamps), Range = range, Flicker = .1f });
}
