using System.Numerics;

namespace Gloamhold;

/// <summary>The floor, walls and spectators of the arena. They always look the same, so they are built only once.</summary>
sealed class ArenaGround
{
    public const float WallRadius = 6.6f, WallHeight = 1.5f;

    const float FloorRadius = 4.8f;
    const int Tiers = 5, CrowdGroups = 3;
    const float TierDepth = .95f, TierHeight = .62f;
    const float VisibleAngle = 1.05f; // radians to each side; the camera shows no more of the circle

    static readonly Colour _stone = Colour.Of(0x4a4478), _floor = Colour.Of(0x7a6c9c);

    static readonly Colour[] _coats = [Colour.Of(0x6a3a62), Colour.Of(0x3a4a80), Colour.Of(0x3a5a6a), Colour.Of(0x6a4a5a), Colour.Of(0x4a3a7a), Colour.Of(0x583a6a)];
    static readonly Colour[] _lights = [Colour.Of(0xffc860), Colour.Of(0xffb048), Colour.Of(0xffe0a0), Colour.Of(0xff9a50), Colour.Of(0x9ae0ff)];

    readonly Dice _dice = new(11); // always the same number, so that the crowd always looks the same

    ArenaGround()
    {
        var ground = new MeshBuilder();
        RoundFloor.Add(ground, Matrix4x4.Identity, FloorRadius, [_floor, _floor.ScaleBrightness(1.1f), _floor.ScaleBrightness(.9f), _floor.ScaleBrightness(.82f)], _dice);
        BuildWallAndTiers(ground);
        Floor = StaticMesh.Merge(ground, casts: false);
        Crowd = [.. Enumerable.Range(0, CrowdGroups).Select(BuildCrowdGroup)];
    }

    public Scenery Floor { get; }

    /// <summary>The spectators, in groups that jump together.</summary>
    public IReadOnlyList<Scenery> Crowd { get; }

    /// <summary>Returns the arena's ground, and builds it at the first call. Any thread can call this, to have it ready before the first duel.</summary>
    public static ArenaGround Of(WorldLibrary library) => library.Keep("arena", static () => new ArenaGround());

    /// <summary>Returns a point on a circle around the middle of the arena. Angle 0 is the far side.</summary>
    public static Vector3 PointOnCircle(float angle, float radius) => new(MathF.Sin(angle) * radius, 0, -MathF.Cos(angle) * radius);

    /// <summary>Builds the wall around the floor, and the tiers for the spectators.</summary>
    void BuildWallAndTiers(MeshBuilder mesh)
    {
        const int Segments = 13;
        for (int i = 0; i < Segments; i++)
        {
            float angle = (i - (Segments - 1) / 2) * 2 * VisibleAngle / (Segments - 1);
            float segmentAngle = 2 * VisibleAngle / (Segments - 1);
            var turn = Matrix4x4.CreateRotationY(-angle);
            Box(WallRadius, 0, WallHeight, .5f, _stone.ScaleBrightness(_dice.Between(.9f, 1.05f)));
            Box(WallRadius - .06f, WallHeight, .18f, .7f, _stone.ScaleBrightness(1.45f));
            for (int tier = 0; tier < Tiers; tier++)
                Box(WallRadius + .6f + tier * TierDepth, 0, WallHeight + tier * TierHeight, TierDepth, _stone.ScaleBrightness(.8f - tier * .06f));

            void Box(float radius, float bottom, float height, float depth, Colour colour) =>
                mesh.Add(Solid.Box(new(segmentAngle * (radius + depth) + .02f, height, depth), bevel: .05f),
                    turn * Matrix4x4.CreateTranslation(PointOnCircle(angle, radius) + new Vector3(0, bottom + height / 2, 0)), colour);
        }
    }

    Scenery BuildCrowdGroup(int group)
    {
        var mesh = new MeshBuilder();
        for (int tier = 0; tier < Tiers; tier++)
        {
            float radius = WallRadius + .6f + tier * TierDepth;
            int seats = (int)(2 * VisibleAngle * radius / .62f);
            for (int seat = 0; seat < seats; seat++)
            {
                float angle = (seat + .5f + _dice.Between(-.18f, .18f)) * 2 * VisibleAngle / seats - VisibleAngle, size = _dice.Between(.85f, 1.15f);
                var coatColour = _coats[_dice.Whole(0, _coats.Length)];
                var lanternColour = _lights[_dice.Whole(0, _lights.Length)];
                bool hasLantern = _dice.Whole(0, 5) < 3;
                if ((seat + tier) % CrowdGroups != group)
                    continue;
                var placement = Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(-angle)
                    * Matrix4x4.CreateTranslation(PointOnCircle(angle, radius) + new Vector3(0, WallHeight + tier * TierHeight, 0));
                float brightness = .8f - tier * .12f;
                mesh.Add(Solid.Cylinder(new(.5f, .46f, .42f), taper: .72f, bevel: .3f, steps: 8), Matrix4x4.CreateTranslation(0, .22f, 0) * placement, coatColour.ScaleBrightness(brightness));
                mesh.Add(Solid.Ball(new(.34f, .34f, .34f)), Matrix4x4.CreateTranslation(0, .56f, 0) * placement, Colour.Of(0xb07a78).ScaleBrightness(brightness));
                mesh.Add(Solid.Ball(new(.4f, .3f, .4f)), Matrix4x4.CreateTranslation(0, .65f, -.05f) * placement, coatColour.ScaleBrightness(brightness * .8f));
                if (hasLantern)
                    mesh.Add(Solid.Ball(new(.14f, .18f, .14f), steps: 3), Matrix4x4.CreateTranslation(.28f, .6f, .18f) * placement, lanternColour, glow: 1);
            }
        }
        return StaticMesh.Merge(mesh, casts: false);
    }
}
