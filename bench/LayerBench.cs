using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>What a layer costs: generating it, finding a way across it, saving it, and showing it with its monsters.</summary>
[MemoryDiagnoser]
public class LayerBench : GameBench
{
    const uint Layer = 70;
    const float MaskSeconds = .1f; // how long a mask hides a new layer while it is built

    GameMap _map = null!;
    (int X, int Y) _farthestBlock;

    protected override void Prepare()
    {
        Game.BeginAtOnce();
        Game.EnterGame(1);
        _map = new(Layer, earlierEntries: 0);
        _map.UnmaskAllBlock();
        _farthestBlock = _map.Blocks.Select(static block => (block.X, block.Y)).Where(place => _map.FindPath(_map.Start, place) is not null).MaxBy(place => _map.FindPath(_map.Start, place)!.Count);
    }

    /// <summary>Generates ten layers without showing them, as a sweep does.</summary>
    [Benchmark]
    public int GenerateTenLayers()
    {
        int blocks = 0;
        for (int i = 0; i < 10; i++)
            blocks += new GameMap(Layer, i).Blocks.Count();
        return blocks;
    }

    [Benchmark]
    public int FindPath() => _map.FindPath(_map.Start, _farthestBlock)!.Count;

    [Benchmark]
    public string PackLayer() => _map.Pack(_map.Start);

    /// <summary>Shows a layer: all that the player waits for on arrival, and what other threads build meanwhile.</summary>
    [Benchmark]
    public void Show()
    {
        var run = new Expedition(Game.GetPlayer()!, _map, _map.Start);
        var node = new Node("run", Game.Scene.Root);
        node.Add(run);
        new Node("layer", node).Add(new LayerView(run)).ShowKnown();
        Game.Scene.Pass(MaskSeconds);
        run.End();
        Game.Scene.Step(0);
    }
}
