using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>All effects side by side, each begun anew when it ends, and below them a figure in every guise.</summary>
static class EffectsShot
{
    const int Across = 5;
    const float Apart = 2.6f;

    static readonly (string Name, Guise Guise)[] _guises =
    [
        ("flash", new() { Flash = Colour.Of(0xffffff, .7f) }),
        ("alpha", new() { Alpha = .45f }),
        ("dissolve", new() { Dissolve = .5f }),
        ("grey", new() { Grey = 1 }),
        ("rim", new() { Rim = Colour.Of(0xff5030), Tint = Colour.Of(0xffd0d0) }),
        ("seethrough", new() { SeeThrough = Colour.Of(0xff5a40, .6f) }),
    ];

    public static Camera Build(Scene scene, WorldLibrary library)
    {
        var root = new Node("effects", scene.Root);
        root.Add(new Atmosphere { Vignette = Colour.Of(0x120a28, .5f) });
        var ground = new MeshBuilder();
        ground.Add(Solid.Box(new(60, .2f, 60), bevel: 0), Matrix4x4.CreateTranslation(0, -.1f, 0), Colour.Of(0x4a4c66));
        ground.Add(Solid.Box(new(2, .9f, .3f)), Matrix4x4.CreateTranslation(-4.2f, .45f, 10.3f), Colour.Of(0x7d7599));
        new Node("ground", root).Add(new StaticMesh(ground, casts: false));

        string[] names = [.. library.Effects.Names.Order()];
        for (int i = 0; i < names.Length; i++)
            Repeat(library, new Node(names[i], root) { Position = new((Across / 2 - i % Across) * Apart, .3f, (i / Across - 3) * Apart) }, names[i]);
        for (int i = 0; i < _guises.Length; i++)
        {
            var figure = Stand(root, library, new((2.5f - i) * 1.7f, 0, 9.6f));
            figure.PutOn(_guises[i].Name, _guises[i].Guise);
        }
        var runner = Stand(root, library, new(-4, 0, 12.2f));
        runner.Animator.Play("RUN");
        runner.Node.Angles = new(0, 90, 0);
        runner.Node.Add(new AfterImages { Leaving = true });
        runner.Node.MoveTo(new(4, 0, 12.2f), .9f).PingPong();
        runner.Socket("WEAPON").Add(new WeaponTrail { Drawing = true });

        var camera = new Node("camera", root) { Position = new(0, 22, 30) };
        camera.LookAt(new(0, 0, 2));
        return camera.Add(new Camera { Lens = 33 });
    }

    static void Repeat(WorldLibrary library, Node at, string name)
    {
        if (at)
            library.Effects.Play(name, at, then: () => Repeat(library, at, name));
    }

    static Figure Stand(Node root, WorldLibrary library, Vector3 place) =>
        new Node("hero", root) { Position = place, Scale = new(1.2f) }.Add(new Figure(library.Models, "hero"));
}
