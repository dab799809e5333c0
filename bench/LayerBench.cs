using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>What a layer costs: its rules, a way across it, keeping it, and its picture with all who stand there.</summary>
[MemoryDiagnoser]
public class LayerBench : GameBench
{
    const uint Layer = 70;
    const float Mask = .1f; // seconds in which it is built

    GameMap _map = null!;
    (int X, int Y) _far;

    protected override void Begin()
    {
        Game.BeginAtOnce();
        Game.EnterGame(1);
        _map = new(Layer, 0);
        _map.UnmaskAllBlock();
        _far = _map.Blocks.Select(static block => (block.X, block.Y)).Where(place => _map.FindPath(_map.Start, place) is not null).MaxBy(place => _map.FindPath(_map.Start, place)!.Count);
    }

    /// <summary>Ten layers without a picture, as for a sweep.</summary>
    [Benchmark]
    public int Ten()
    {
        int blocks = 0;
        for (int i = 0; i < 10; i++)
            blocks += new GameMap(Layer, i).Blocks.Count();
        return blocks;
    }

    [Benchmark]
    public int Way() => _map.FindPath(_map.Start, _far)!.Count;

    [Benchmark]
    public string Keep() => _map.Pack(_map.Start);

    /// <summary>All that the player waits for when he comes to a layer, and what is built meanwhile beside the game.</summary>
    [Benchmark]
    public void Show()
    {
        var run = new Expedition(Game.GetPlayer()!, _map, _map.Start);
        var node = new Node("run", Game.Scene.Root);
        node.Add(run);
        new Node("layer", node).Add(new LayerView(run)).ShowKnown();
        Game.Scene.Pass(Mask);
        run.End();
        Game.Scene.Step(0);
    }
}
