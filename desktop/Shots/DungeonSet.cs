using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>Sets up a dungeon layer for pictures and measures: "#" is wall, "=" something low, ":" path, "O" the middle of a stage, "~" floor that nobody saw yet, " " rock, and all else floor. Rows run along +z, columns along +x.</summary>
sealed class DungeonSet
{
    public const float ActorSize = 1.42f;
    const float Lean = 12; // degrees back from the camera, so that faces show
    const float CameraWay = 30;

    readonly WorldLibrary _library;
    readonly Node _root;
    readonly Biome _biome;

    public DungeonSet(Scene scene, WorldLibrary library, string biome, string[] map)
    {
        (_library, _biome) = (library, library.Biomes[biome]);
        _root = new("dungeon", scene.Root);
        Layer = new(map.Max(static row => row.Length), map.Length, _biome);
        for (int z = 0; z < map.Length; z++)
            for (int x = 0; x < map[z].Length; x++)
            {
                Layer[x, z] = map[z][x] switch
                {
                    '#' or '|' => Block.Wall,
                    ' ' => Block.Rock,
                    '=' => Block.Low,
                    ':' or 'A' => Block.Path,
                    'O' => Block.Stage,
                    '-' => Block.Loose,
                    _ => Block.Floor,
                };
                Layer.See(x, z, map[z][x] is not ('~' or ' '));
            }
    }

    public BlockLayer Layer { get; }

    /// <summary>Builds the layer and looks at a place of it.</summary>
    public Camera Finish(Vector3 place, Node hero, float lens = 30.5f)
    {
        Layer.Finish();
        _root.Add(Layer);
        var air = Atmosphere.Dungeon(_biome, hero);
        _root.Add(air);
        var camera = new Node("camera", _root) { Position = place + new Vector3(CameraWay * .7071f, CameraWay, CameraWay * .7071f) };
        camera.LookAt(place);
        return camera.Add(new Camera { Lens = lens });
    }

    /// <param name="light">Against a usual torch: many in a small room would bleach it.</param>
    public void Torch(float x, float z, float size = 1, float light = 1)
    {
        string tint = _biome.Name == "void" ? "fire e830b0 flame ff9ae0" : "";
        Deco("sconce", x, z, size: size, tint: tint);
        var flame = BlockLayer.Middle(x, z) + new Vector3(0, 1.4f * size, 0);
        var lamp = Lamp.Torch(flame, _biome);
        Layer.Add(lamp with { Light = lamp.Light * light });
        Glow("torch", flame, _biome.Torch);
    }

    /// <summary>Something that the region brings along. What has a TORCH burns there, as bright as that socket's size.</summary>
    public void Furnish(string model, float x, float z, float yaw, float light = 1)
    {
        Deco(model, x, z, yaw, tint: _biome.Tint);
        if (!_library.Models[model].Sockets.TryGetValue("TORCH", out var torch))
            return;
        var flame = BlockLayer.Middle(x, z) + Vector3.Transform(torch.Local.Translation, Turns.Matrix(new(0, yaw, 0)));
        var lamp = Lamp.Torch(flame, _biome);
        Layer.Add(lamp with { Light = lamp.Light * torch.Size * light, Range = lamp.Range * MathF.Sqrt(torch.Size) });
        Glow("torch", flame, _biome.Torch, MathF.Sqrt(torch.Size));
    }

    public void Crystal(float x, float z, Colour colour, float size = 1)
    {
        Thing("crystal", x, z, size: size, tint: $"gem {colour.R:x2}{colour.G:x2}{colour.B:x2}");
        var heart = BlockLayer.Middle(x, z) + new Vector3(0, .6f, 0);
        Layer.Add(Lamp.Crystal(heart, colour, _biome));
        Glow("crystal", heart, colour);
    }

    public void Portal(float x, float z, float size)
    {
        Thing("portal", x, z, size: size);
        var heart = BlockLayer.Middle(x, z) + new Vector3(0, .38f, 0);
        Layer.Add(Lamp.Portal(heart, Colour.Of(0xa060ff), _biome));
        Glow("portal", heart, Colour.White);
    }

    /// <summary>Something that nobody can touch: part of the layer.</summary>
    public void Deco(string model, float x, float z, float yaw = 0, float size = 1, string tint = "") =>
        Layer.Add(new Prop(_library.Models.Bake(model, tint, coarse: true), Place(x, z, yaw, size)));

    /// <summary>Something to touch, with an outline.</summary>
    public void Thing(string model, float x, float z, float yaw = 0, float size = 1, string tint = "")
    {
        var node = new Node(model, _root) { Position = BlockLayer.Middle(x, z), Angles = new(0, yaw, 0), Scale = new(size) };
        node.Add(new Figure(_library.Models, model) { Tint = tint });
    }

    public Figure Actor(string model, float x, float z, float yaw, float size = 1, string ring = "")
    {
        var node = new Node(model, _root);
        var back = Matrix4x4.CreateFromAxisAngle(Vector3.Normalize(new(1, 0, -1)), -Lean * MathF.PI / 180);
        node.World = Matrix4x4.CreateScale(size * ActorSize) * Turns.Matrix(new(0, yaw, 0)) * back * Matrix4x4.CreateTranslation(BlockLayer.Middle(x, z));
        if (ring.Length > 0)
            _library.Effects.Play(ring, _root, BlockLayer.Middle(x, z), size * ActorSize);
        return node.Add(new Figure(_library.Models, model) { Coarse = true });
    }

    /// <summary>The hero in steel, with ring and lantern.</summary>
    public Figure Hero(float x, float z, float yaw)
    {
        var hero = Actor("hero", x, z, yaw, ring: "ring-hero");
        hero.Wear("CAPE cape1 ARMOR knightmail RSHOULDER pauldron2 LSHOULDER pauldron2 WEAPON sword2 LSHIELD knightshield");
        var lantern = new Node("lantern", _root) { Position = BlockLayer.Middle(x, z) + new Vector3(1, 2.2f, .4f) };
        lantern.Add(new Light { Colour = _biome.Lantern, Strength = 1.5f * _biome.Lamps, Range = 6.5f });
        return hero;
    }

    static Matrix4x4 Place(float x, float z, float yaw, float size) =>
        Matrix4x4.CreateScale(size) * Turns.Matrix(new(0, yaw, 0)) * Matrix4x4.CreateTranslation(BlockLayer.Middle(x, z));

    void Glow(string effect, Vector3 place, Colour tint, float size = 1) => _library.Effects.Play(effect, _root, place, size).Tint = tint;
}
