namespace Gloamhold.Engine;

/// <summary>A square of a layer's blocks with its props, in one piece of scenery.</summary>
public sealed class BlockChunk
{
    Task<Scenery>? _building;

    internal BlockChunk(Area blocks) => Blocks = blocks;

    /// <summary>What it shows, in the layer's space; an older state while a new one is being built.</summary>
    public Scenery Scenery { get; private set; } = Scenery.None;

    /// <summary>How often it was built.</summary>
    public int Builds { get; private set; }

    internal Area Blocks { get; }

    internal List<Prop> Props { get; } = [];

    /// <summary>Something in it changed since its last building began.</summary>
    internal bool Stale { get; set; } = true;

    internal int SeenBlocks { get; set; }

    /// <summary>True if nothing is being built; takes over what was.</summary>
    internal bool Idle
    {
        get
        {
            if (_building is { IsCompleted: true })
                Take(_building.Result);
            return _building is null;
        }
    }

    internal void Start(BlockGrid grid, Biome biome)
    {
        Stale = false;
        Prop[] props = [.. Props];
        _building = Task.Run(() => Build(grid, biome, props));
    }

    internal void Finish(BlockGrid grid, Biome biome)
    {
        if (_building is not null)
            Take(_building.Result);
        if (!Stale)
            return;
        Stale = false;
        Take(Build(grid, biome, Props));
    }

    Scenery Build(BlockGrid grid, Biome biome, IEnumerable<Prop> props) =>
        new BlockMesher(grid, biome).Build(Blocks.X, Blocks.Z, Blocks.X + Blocks.Width, Blocks.Z + Blocks.Depth, props);

    /// <summary>Shows nothing any more, and leaves its arrays to another square. What is still being built keeps its own.</summary>
    internal void Clear()
    {
        foreach (var mesh in Scenery.Meshes)
            mesh.GiveBack();
        Scenery = Scenery.None;
    }

    void Take(Scenery scenery)
    {
        Clear();
        (Scenery, _building) = (scenery, null);
        Builds++;
    }
}
