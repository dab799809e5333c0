using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>A fight at the moment of a strike.</summary>
static class FightShot
{
    /// <summary>The strike lands this many seconds after the start; a little later the picture is at its best.</summary>
    public const float StrikeTime = .22f, BestTime = .3f;

    const float WallRadius = 6.7f;
    const string Stone = "stone 5c4f86 stone2 463c6c";

    public static void Build(Canvas canvas, WorldLibrary library)
    {
        var stage = new Node("fight", canvas.Scene.Root);
        stage.Add(Atmosphere.Fight());
        var numbers = new Widget("numbers", canvas).Add(new FloatingTexts());
        var dice = new Dice(5);
        var ground = new MeshBuilder();
        RoundFloor.Add(ground, Matrix4x4.Identity, 4.6f, [Colour.Of(0x8a84a0), Colour.Of(0x7c7694), Colour.Of(0x968fac), Colour.Of(0x726c8a)], dice);
        for (int i = -6; i <= 6; i++)
            Wall(ground, library.Models, i, dice);
        ground.Add(Solid.Box(new(5, .7f, 1), bevel: .1f), Matrix4x4.CreateTranslation(0, 4.4f, -6.3f), Colour.Of(0x40365f));
        new Node("ground", stage).Add(new StaticMesh(ground, casts: false));

        var things = new MeshBuilder();
        foreach (var (model, x, z, yaw, size, tint) in new[]
        {
            ("bones", -3.6f, 1.4f, -40f, 1.3f, ""), ("crystal", 3.9f, -2, 0, 1.5f, ""), ("crystal", -4, -.4f, -60, 1.2f, "gem c070ff"),
            ("pebbles", 2.4f, 2.9f, 0, 1.5f, ""), ("pebbles", -2.6f, 2.4f, -50, 1.4f, ""),
        })
            things.Add(library.Models.Bake(model, tint), Place(new(x, 0, z), yaw, size));
        new Node("things", stage).Add(new StaticMesh(things, casts: true));

        Vector3 heroPlace = new(1.2f, 0, 1.5f), foePlace = new(-1.08f, 0, -.3f);
        var hero = Stand(stage, library, "hero", heroPlace, -52, 1.3f);
        hero.Wear("CAPE cape1 ARMOR knightmail RSHOULDER pauldron2 LSHOULDER pauldron2 WEAPON sword2 LSHIELD knightshield");
        hero.Animator.Play("ATTACK1");
        var foe = Stand(stage, library, "skeleton", foePlace, 42, 1.3f);
        var slime = Stand(stage, library, "slime", new(1.5f, 0, -2.1f), -26, 1.15f);
        var boss = Stand(stage, library, "minotaur", new(-.28f, 0, -3.7f), -8, 1.55f);

        Play("ring-hero", heroPlace);
        Play("ring-boss", foePlace, 1.1f);
        Play("gate", new(0, -.2f, -6.4f));
        Play("brazier", new(2.5f, 1.9f, -4.5f));
        Play("brazier", new(-2.5f, 1.9f, -4.5f));
        hero.Later("strike", StrikeTime, () => Strike(foePlace + new Vector3(.45f, .85f, .45f)));
        Lamp(stage, new(2.4f, 2, -4.6f), Colour.Of(0xffa850), 1.9f, 4.2f);
        Lamp(stage, new(-2.4f, 2, -4.6f), Colour.Of(0xffa850), 1.9f, 4.2f);
        Lamp(stage, new(0, 2.2f, -7), Colour.Of(0xc880ff), 1.8f, 5);

        var aim = new Vector3(.05f, 1.35f, -.5f);
        var camera = new Node("camera", stage) { Position = aim + new Vector3(0, 5, 15) };
        camera.LookAt(aim);
        camera.Add(new Camera { Lens = 26.8f });

        numbers.Show("86", "dmg", boss.Node, new(1.75f, 1.8f, 0));
        numbers.Show("+42", "heal", slime.Node, new(.25f, 1.35f, 0));

        void Strike(Vector3 hit)
        {
            foe.Animator.Play("BEAT");
            numbers.Show("CRIT! 1248", "crit", foe.Node, new(.75f, 2.75f, 0)).Angles = new(0, 0, 8);
            foe.PutOn("hit", new Guise { Flash = Colour.Of(0xf29a80, .3f) });
            Play("hit", hit);
            var swing = Matrix4x4.CreateScale(-1, 1, 1) * Matrix4x4.CreateRotationZ(.5f) * Matrix4x4.CreateRotationX(-.5f);
            Play("slash", hit).World = swing * Matrix4x4.CreateTranslation(hit + new Vector3(1.15f, -.15f, .3f));
        }

        Node Play(string effect, Vector3 place, float size = 1) => library.Effects.Play(effect, stage, place, size).Node;
    }

    // One stretch of the curved wall: bricks, and in some places a pillar with a torch or a banner. The middle is open.
    static void Wall(MeshBuilder mesh, ModelLibrary models, int number, Dice dice)
    {
        float angle = number * .2f, yaw = angle * 180 / MathF.PI;
        var place = new Vector3(MathF.Sin(angle) * -WallRadius, 0, -MathF.Cos(angle) * WallRadius + .2f);
        int aside = Math.Abs(number);
        for (int course = 0; aside >= 2 && course < 7; course++)
            for (int half = 0; half < 2; half++)
            {
                float width = (course % 2 == 0) == (half == 0) ? .8f : .5f, x = half == 0 ? -.66f + width / 2 : .66f - width / 2;
                var brick = Matrix4x4.CreateTranslation(x, course * .59f + .1f, dice.Between(0, .07f)) * Place(place, yaw, 1);
                mesh.Add(Solid.Box(new(width - .03f, .56f, .6f), bevel: .07f), brick, Colour.Of(0x4e4474).Lit(dice.Between(.7f, .86f)));
            }
        if (aside is 2 or 5)
        {
            mesh.Add(models.Bake("pillar", Stone), Place(place + new Vector3(0, 0, .5f), yaw, 1.5f), outlines: false);
            mesh.Add(models.Bake("pillar", Stone), Place(place + new Vector3(0, 1.9f, .5f), yaw, 1.5f), outlines: false);
            mesh.Add(models.Bake("sconce"), Place(place + new Vector3(MathF.Sign(number) * .1f, 0, 1.3f), 0, 1.15f), outlines: false);
        }
        if (aside is 3 or 4)
            mesh.Add(models.Bake("banner", number > 0 ? "cape 7a3ad0" : "cape d83a48"), Place(place + new Vector3(0, 1.6f, .45f), yaw, 1.5f), outlines: false);
    }

    static Figure Stand(Node stage, WorldLibrary library, string model, Vector3 place, float yaw, float size) =>
        new Node(model, stage) { Position = place, Angles = new(0, yaw, 0), Scale = new(size) }.Add(new Figure(library.Models, model));

    static void Lamp(Node stage, Vector3 place, Colour colour, float strength, float range) =>
        new Node("lamp", stage) { Position = place }.Add(new Light { Colour = colour, Strength = strength, Range = range, Flicker = .1f });

    static Matrix4x4 Place(Vector3 place, float yaw, float size) => Matrix4x4.CreateScale(size) * Turns.Matrix(new(0, yaw, 0)) * Matrix4x4.CreateTranslation(place);
}
