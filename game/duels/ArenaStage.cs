using System.Numerics;
using static Gloamhold.ArenaGround;

namespace Gloamhold;

/// <summary>The arena: a round floor of dark stone between braziers, and tiers of spectators with lanterns behind it.</summary>
public sealed class ArenaStage
{
    const float Wide = .84f; // shows both heroes and some of the spectators
    const float Brazier = .42f; // radians from the middle to each side
    const float Hop = .07f, HopSeconds = .7f, Cheer = .26f, CheerSeconds = .3f;

    static readonly Colour _night = Colour.Of(0x3a2a78);

    readonly Node[] _crowd;
    readonly CameraRig _eye;

    /// <param name="boss">True if the opponent is a monster, who may be tall.</param>
    public ArenaStage(Node parent, WorldLibrary library, bool boss)
    {
        var ground = Of(library);
        Node = new("arena", parent);
        Node.Add(Air());
        new Node("ground", Node).Add(new StaticMesh(ground.Floor));
        _crowd = [.. ground.Crowd.Select(people => new Node("crowd", Node).Add(new StaticMesh(people)).Node)];
        Move(Hop, HopSeconds);
        library.Effects.Play("crowdlights", Node, At(0, WallRadius + 1) + new Vector3(0, WallHeight + 1.6f, 0));
        Light(library, -Brazier);
        Light(library, Brazier);

        var camera = new Node("camera", Node);
        camera.Add(new Camera());
        _eye = camera.Add(new CameraRig
        {
            Target = new("aim", Node) { Position = new(.05f, 0, -.5f) },
            View = FightStage.ViewOf(boss),
            Zoom = boss ? Wide * FightStage.BossSize : Wide,
        });
    }

    public Node Node { get; }

    /// <summary>Moves the camera close to the winner, and lets the spectators cheer.</summary>
    public void Admire(Node winner)
    {
        (_eye.Target, _eye.View, _eye.Lag) = (winner, CameraView.Fight, .5f);
        Node.Tween(1, 1.25f, .9f, zoom => _eye.Zoom = zoom).Ease(Ease.OutSine);
        Move(Cheer, CheerSeconds);
    }

    static Atmosphere Air()
    {
        var air = Atmosphere.Fight();
        air.Fog = Biome.Light(_night);
        air.FogReach = (7, 19);
        air.Backdrop = (Colour.Of(0x120c2c), _night);
        return air;
    }

    /// <summary>Puts a brazier in front of the wall.</summary>
    void Light(WorldLibrary library, float angle)
    {
        var place = At(angle, WallRadius - .9f);
        var stand = new MeshBuilder();
        stand.Add(library.Models.Bake("sconce"), Matrix4x4.CreateScale(1.5f) * Matrix4x4.CreateTranslation(place));
        new Node("brazier", Node).Add(new StaticMesh(stand, casts: false));
        library.Effects.Play("brazier", Node, place + new Vector3(0, 2.1f, 0));
        new Node("lamp", Node) { Position = place + new Vector3(0, 2.2f, .3f) }.Add(new Light { Colour = Colour.Of(0xff9a40), Strength = 2.2f, Range = 5, Flicker = .12f });
    }

    void Move(float high, float seconds)
    {
        foreach (var (wave, people) in _crowd.Index())
        {
            people.Position = default;
            people.MoveTo(new(0, high, 0), seconds * (1 + wave * .23f)).Ease(Ease.InOutSine).PingPong();
        }
    }
}
