/*
 * Builds the arena as a tree of nodes under one root: air, ground, crowd, lights, two braziers and
 * a camera. The meshes of ground and crowd come from ArenaGround and are shared, while nodes and
 * movement belong to each stage. The crowd jumps gently from the start; ZoomOnWinner then turns
 * the same camera rig to the winner and restarts the jumps higher and faster.
 */
using System.Numerics;
using static Gloamhold.ArenaGround;

namespace Gloamhold;

/// <summary>The arena: a round floor of dark stone between braziers, and tiers of spectators with lanterns behind it.</summary>
public sealed class ArenaStage
{
    const float CameraZoom = .84f; // shows both heroes and some of the spectators
    const float BrazierAngle = .42f; // radians from the middle to each side
    const float JumpHeight = .07f, JumpSeconds = .7f, CheerHeight = .26f, CheerSeconds = .3f;

    static readonly Colour _night = Colour.Of(0x3a2a78);

    /// <summary>
    /// One node per group of spectators, so a whole group moves as one. The index also sets its
    /// tempo.
    /// </summary>
    readonly Node[] _crowd;
    readonly CameraRig _cameraRig;

    /// <param name="boss">True if the opponent is a monster, who may be tall.</param>
    public ArenaStage(Node parent, WorldLibrary library, bool boss)
    {
        // ArenaGround.Of, through the static using; only the first call for a library has to build
        // the meshes.
        var ground = Of(library);
        Node = new("arena", parent);
        Node.Add(CreateAtmosphere());
        new Node("ground", Node).Add(new StaticMesh(ground.Floor));
        _crowd = [.. ground.Crowd.Select(people => new Node("crowd", Node).Add(new StaticMesh(people)).Node)];
        LetCrowdJump(JumpHeight, JumpSeconds);
        library.Effects.Play("crowdlights", Node, PointOnCircle(0, WallRadius + 1) + new Vector3(0, WallHeight + 1.6f, 0));
        AddBrazier(library, -BrazierAngle);
        AddBrazier(library, BrazierAngle);

        var camera = new Node("camera", Node);
        camera.Add(new Camera());
        _cameraRig = camera.Add(new CameraRig
        {
            Target = new("aim", Node) { Position = new(.05f, 0, -.5f) },
            View = FightStage.ViewOf(boss),
            Zoom = boss ? CameraZoom * FightStage.BossZoom : CameraZoom,
        });
    }

    public Node Node { get; }

    /// <summary>Moves the camera close to the winner, and lets the spectators cheer.</summary>
    public void ZoomOnWinner(Node winner)
    {
        (_cameraRig.Target, _cameraRig.View, _cameraRig.Lag) = (winner, CameraView.Fight, .5f);
        // This overwrites the zoom set by the constructor, including the factor for a boss.
        Node.Tween(1, 1.25f, .9f, zoom => _cameraRig.Zoom = zoom).Ease(Ease.OutSine);
        LetCrowdJump(CheerHeight, CheerSeconds);
    }

    static Atmosphere CreateAtmosphere()
    {
        var air = Atmosphere.Fight();
        // Fog and backdrop share _night, so distant tiers fade into the background.
        air.Fog = Biome.LinearLight(_night);
        air.FogReach = (7, 19);
        air.Backdrop = (Colour.Of(0x120c2c), _night);
        return air;
    }

    void AddBrazier(WorldLibrary library, float angle)
    {
        // Radius 5.7 lies between the floor's edge at 4.8 and the wall at 6.6.
        var place = PointOnCircle(angle, WallRadius - .9f);
        var stand = new MeshBuilder();
        // Scale comes first; the other way round, the position would grow too and put the stand at
        // radius 8.55, behind the wall.
        stand.Add(library.Models.Bake("sconce"), Matrix4x4.CreateScale(1.5f) * Matrix4x4.CreateTranslation(place));
        new Node("brazier", Node).Add(new StaticMesh(stand, casts: false));
        library.Effects.Play("brazier", Node, place + new Vector3(0, 2.1f, 0));
        new Node("lamp", Node) { Position = place + new Vector3(0, 2.2f, .3f) }.Add(new Light { Colour = Colour.Of(0xff9a40), Strength = 2.2f, Range = 5, Flicker = .12f });
    }

    void LetCrowdJump(float height, float seconds)
    {
        foreach (var (group, people) in _crowd.Index())
        {
            // Back to the ground first, or a cheer would start from wherever the last jump had
            // lifted the group.
            people.Position = default;
            // Different durations keep the groups out of step: .7, .861 and 1.022 seconds for a
            // base of .7.
            people.MoveTo(new(0, height, 0), seconds * (1 + group * .23f)).Ease(Ease.InOutSine).PingPong();
        }
    }
}
