using BenchmarkDotNet.Attributes;
using Gloamhold.Desktop;

namespace Gloamhold.Bench;

/// <summary>What the 3D world costs the processor: a frame of a busy dungeon with 30 characters, and a new layer of 50 × 50 blocks with 60 torches.</summary>
[MemoryDiagnoser]
public class WorldBench
{
    const int Size = 50;

    readonly Scene _scene = new(), _dungeon = new();
    readonly WorldView _view = new();
    readonly DrawList _list = new();
    WorldLibrary _library = null!;
    Camera _camera = null!;

    [GlobalSetup]
    public void Build()
    {
        _library = new(Desktop.Program.OpenAssets());
        _camera = DungeonShot.Build(_scene, _library, crowd: 25);
        for (int i = 0; i < 60; i++)
            Frame();
    }

    /// <summary>Runs a frame of the scene, and lists all that has to be drawn, with its poses.</summary>
    [Benchmark]
    public int Frame()
    {
        _scene.Step(1 / 60f);
        _view.Update(_scene, _camera);
        _list.Collect(_scene, _camera, _view, Quality.Fantastic, isWorld: true);
        return _list.Poses.Count;
    }

    [Benchmark]
    public void Layer()
    {
        var dice = new Dice(2);
        var layer = new BlockLayer(Size, Size, _library.Biomes["crypt"]);
        for (int i = 0; i < Size * Size; i++)
            layer[i % Size, i / Size] = Block.Wall;
        for (int room = 0; room < 60; room++)
        {
            int width = dice.Whole(3, 9), depth = dice.Whole(3, 9), x = dice.Whole(1, Size - width), z = dice.Whole(1, Size - depth);
            for (int i = 0; i < width * depth; i++)
                layer[x + i % width, z + i / width] = Block.Floor;
            layer.Add(Lamp.Torch(BlockLayer.BlockCentre(x, z), layer.Biome));
        }
        layer.RevealAll();
        layer.Finish();
        new Node("layer", _dungeon.Root).Add(layer).Node.DestroyNow();
    }
}
