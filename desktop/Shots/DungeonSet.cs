using System.Numerics;

namespace Gloamhold.Desktop;

/// <summary>Builds a dungeon layer from text, for pictures and benchmarks: "#" and "|" are wall, "=" something low, ":" and "A" path, "O" the middle of a stage, "-" floor that falls, "/" a slide, "~" floor that the hero hasn't seen, " " rock, and all else floor. Rows run along +z, columns along +x.</summary>
sealed class DungeonSet
{
    const float CameraDistance = 30;

    readonly Node _root;
    readonly Biome _biome;

    public DungeonSet(Scene scene, WorldLibrary library, string biome, string[] map)
    {
        _biome = library.Biomes[biome];
        _root = new("dungeon", scene.Root);
        Layer = new(map.Max(static row => row.Length), map.Length, _biome);
        Things = new(Layer, _root, library);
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
                    '-' => Block.Falling,
                    '/' => Block.Slide,
                    _ => Block.Floor,
                };
                Layer.SetRevealed(x, z, map[z][x] is not ('~' or ' '));
            }
    }

    public BlockLayer Layer { get; }

    /// <summary>Completes the layer, and returns a camera that looks at one of its places.</summary>
    public Camera Finish(Vector3 place, Node hero, float viewAngle = 30.5f)
    {
        Layer.Finish();
        _root.Add(Layer);
        var air = Atmosphere.Dungeon(_biome, hero);
        _root.Add(air);
        var camera = new Node("camera", _root) { Position = place + new Vector3(CameraDistance * .7071f, CameraDistance, CameraDistance * .7071f) };
        camera.LookAt(place);
        return camera.Add(new Camera { FieldOfView = viewAngle });
    }

    /// <summary>Places furniture and figures on the layer.</summary>
    public ModelPlacer Things { get; }

    public void Torch(float x, float z)
    {
        Things.PlaceDecoration("sconce", x, z);
        var flame = BlockLayer.BlockCentre(x, z) + new Vector3(0, 1.4f, 0);
        Layer.Add(Lamp.Torch(flame, _biome));
        Things.Glow("torch", flame, _biome.Torch);
    }

    /// <summary>Adds the hero in steel armour, with a ring on the ground and a lantern.</summary>
    public Figure Hero(float x, float z, float yaw)
    {
        var hero = Things.PlaceActor("hero", x, z, yaw, ring: "ring-hero");
        hero.Wear("CAPE cape1 ARMOR knightmail RSHOULDER pauldron2 LSHOULDER pauldron2 WEAPON sword2 LSHIELD knightshield");
        var lantern = new Node("lantern", _root) { Position = BlockLayer.BlockCentre(x, z) + new Vector3(1, 2.2f, .4f) };
        lantern.Add(new Light { Colour = _biome.Lantern, Strength = 1.5f * _biome.LampStrength, Range = 6.5f });
        return hero;
    }
}
