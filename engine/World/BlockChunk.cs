namespace Gloamhold.Engine;

/// <summary>A square part of a layer. Its blocks and props are built as one piece of scenery.</summary>
public sealed class BlockChunk
{
    Task<Scenery>? _building;

    internal BlockChunk(Area blocks) => Blocks = blocks;

    /// <summary>The finished geometry in the layer's space. It stays until a new build has finished.</summary>
    public Scenery Scenery { get; private set; } = Scenery.None;

    public int FinishedBuilds { get; private set; }

    internal Area Blocks { get; }

    internal List<Prop> Props { get; } = [];

    /// <summary>True if the chunk has changed since its last build began.</summary>
    internal bool IsStale { get; set; } = true;

    internal int RevealedBlocks { get; set; }

    /// <summary>True if no build is running. Reading this takes over the result of a build that has finished.</summary>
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
        IsStale = false;
        Prop[] props = [.. Props];
        _building = Task.Run(() => Build(grid, biome, props));
    }

    internal void Finish(BlockGrid grid, Biome biome)
    {
        if (_building is not null)
            Take(_building.Result);
        if (!IsStale)
            return;
        IsStale = false;
        Take(Build(grid, biome, Props));
    }

    Scenery Build(BlockGrid grid, Biome biome, IEnumerable<Prop> props) =>
        new BlockMesher(grid, biome).Build(Blocks.X, Blocks.Z, Blocks.X + Blocks.Width, Blocks.Z + Blocks.Depth, props);

    /// <summary>Removes the geometry and returns its arrays to the pool. A running build keeps its own arrays.</summary>
    internal void Clear()
    {
        foreach (var mesh in Scenery.Meshes)
            mesh.ReturnArrays();
        Scenery = Scenery.None;
    }

    void Take(Scenery scenery)
    {
        Clear();
        (Scenery, _building) = (scenery, null);
        FinishedBuilds++;
    }
}
