using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// A dungeon layer, made of blocks. The outer corner of block (0, 0) is at the node; the others follow along +x and +z.
/// The geometry is built in chunks of 10 × 10 blocks, the light of the lamps in one <see cref="LayerMap"/>, both on other threads.
/// </summary>
public sealed class BlockLayer : Visible
{
    /// <summary>The width and depth of a block in world units.</summary>
    public const float BlockSize = 1.6f;

    const int ChunkBlocks = 10;

    readonly BlockGrid _grid;
    readonly bool[] _seen;
    readonly BlockChunk[] _chunks;
    readonly List<Lamp> _lamps = [];
    LampLight? _light;
    Task<LampLight>? _lighting;
    Area _discovered;
    bool _dark = true;
    int _patience;

    public BlockLayer(int width, int depth, Biome biome)
    {
        (Biome, _grid, Map) = (biome, new(width, depth), new(width, depth));
        _seen = new bool[width * depth];
        int across = (width + ChunkBlocks - 1) / ChunkBlocks, along = (depth + ChunkBlocks - 1) / ChunkBlocks;
        _chunks = new BlockChunk[across * along];
        for (int i = 0; i < _chunks.Length; i++)
            _chunks[i] = new(new Area(i % across * ChunkBlocks, i / across * ChunkBlocks, ChunkBlocks, ChunkBlocks).Within(new(0, 0, width, depth)));
    }

    public Biome Biome { get; }

    public int Width => _grid.Width;

    public int Depth => _grid.Depth;

    public LayerMap Map { get; }

    /// <summary>The chunks of the layer, row by row.</summary>
    public IReadOnlyList<BlockChunk> Chunks => _chunks;

    public Block this[int x, int z]
    {
        get => _grid[x, z];
        set
        {
            if (!_grid.Has(x, z) || _grid[x, z] == value)
                return;
            _grid[x, z] = value;
            _dark = true;
            foreach (var chunk in _chunks)
                chunk.Stale = chunk.Stale || chunk.Blocks.Grown(1, Width, Depth).Has(x, z); // a wall in the next chunk may get or lose a side
        }
    }

    /// <summary>Returns the centre of a block's floor in the layer's space. Fractions of blocks are allowed.</summary>
    public static Vector3 Middle(float x, float z) => new((x + .5f) * BlockSize, 0, (z + .5f) * BlockSize);

    /// <summary>Returns the block at a point of the world.</summary>
    public (int X, int Z) At(Vector3 world)
    {
        var place = (world - Node.WorldPosition) / BlockSize;
        return ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Z));
    }

    /// <summary>Tints the floor of a block, for example around a monster. White removes the tint.</summary>
    public void Tint(int x, int z, Colour tint)
    {
        if (!_grid.Has(x, z) || _grid.Tint(x, z) == tint)
            return;
        _grid.SetTint(x, z, tint);
        ChunkOf(x, z).Stale = true;
    }

    public void Add(Prop prop)
    {
        var chunk = ChunkOf(prop);
        chunk.Props.Add(prop);
        chunk.Stale = true;
    }

    public void Add(Lamp lamp)
    {
        _lamps.Add(lamp);
        _dark = true;
    }

    public void Remove(Lamp lamp) => _dark |= _lamps.Remove(lamp);

    public bool Seen(int x, int z) => _grid.Has(x, z) && _seen[z * Width + x];

    /// <summary>Returns how visible a point of the world is, from 0 (dark) to 1. The value changes as smoothly as the map.</summary>
    internal float Sight(Vector3 world)
    {
        var texel = (world - Node.WorldPosition) / BlockSize * LayerMap.Texels;
        return Map.Sight((int)texel.X, (int)texel.Z);
    }

    /// <summary>Reveals a block or covers it in darkness again.</summary>
    public void See(int x, int z, bool seen = true)
    {
        if (!_grid.Has(x, z) || _seen[z * Width + x] == seen)
            return;
        _seen[z * Width + x] = seen;
        _discovered = _discovered.With(new(x, z, 1, 1));
        ChunkOf(x, z).SeenBlocks += seen ? 1 : -1;
    }

    public void SeeAll()
    {
        for (int i = 0; i < _seen.Length; i++)
            See(i % Width, i / Width);
    }

    /// <summary>Turns rock into water or sky (<see cref="Block.Deep"/>) wherever no wall separates it from the floor.</summary>
    public void Deepen()
    {
        var next = new Queue<(int X, int Z)>();
        for (int i = 0; i < _seen.Length; i++)
        {
            var (x, z) = (i % Width, i / Width);
            if (this[x, z] is not (Block.Rock or Block.Wall))
                next.Enqueue((x, z));
            if (this[x, z] == Block.Deep)
                See(x, z);
        }
        while (next.TryDequeue(out var at))
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(at.X - 1, at.Z), (at.X + 1, at.Z), (at.X, at.Z - 1), (at.X, at.Z + 1)])
                if (_grid.Has(x, z) && this[x, z] == Block.Rock)
                {
                    this[x, z] = Block.Deep;
                    See(x, z);
                    next.Enqueue((x, z));
                }
    }

    /// <summary>Builds everything at once and skips all transitions, for screenshots and tests.</summary>
    public void Finish()
    {
        _lighting?.Wait();
        Parallel.ForEach(_chunks, chunk => chunk.Finish(_grid, Biome));
        _light?.Dispose();
        _light = new(_grid, [.. _lamps]);
        (_dark, _lighting) = (false, null);
        Map.Update(_light, _seen, Whole);
        Map.Arrive();
        _discovered = default;
    }

    /// <summary>Allows some frames for building the layer on other threads, while a mask hides it. If that is not enough, the last of these frames waits for the rest.</summary>
    public void FinishWithin(int frames) => _patience = frames;

    protected internal override void OnLateFrame()
    {
        BlockGrid? copy = null;
        foreach (var chunk in _chunks)
            if (chunk.Idle && chunk.Stale)
                chunk.Start(copy ??= _grid.Copy(), Biome);
        if (_dark && _lighting is null)
        {
            _dark = false;
            _discovered = default;
            _lighting = Shine(copy ?? _grid.Copy(), [.. _lamps], [.. _seen]);
        }
        if (_patience > 0 && --_patience == 0)
            Await();
        if (_lighting is { IsCompleted: true })
            TakeLight();
        if (_lighting is null && !_discovered.Empty)
        {
            Map.Update(_light!, _seen, _discovered);
            Map.Follow(_discovered);
            _discovered = default;
        }
        Map.Glide(Scene.Clock.Delta);
    }

    /// <summary>Returns the arrays to the pool, for the next layer. A running build keeps its own.</summary>
    protected internal override void OnDestroyed()
    {
        foreach (var chunk in _chunks)
            chunk.Clear();
        _light?.Dispose();
        _light = null;
        if (_lighting is null)
            Map.Dispose();
    }

    Area Whole => new(0, 0, Width, Depth);

    /// <summary>Computes the whole light map on another thread. Blocks that are revealed meanwhile are added afterwards.</summary>
    Task<LampLight> Shine(BlockGrid grid, Lamp[] lamps, bool[] seen) => Task.Run(() =>
    {
        var light = new LampLight(grid, lamps);
        Map.Update(light, seen, Whole);
        return light;
    });

    void TakeLight()
    {
        bool first = _light is null;
        _light?.Dispose();
        (_light, _lighting) = (_lighting!.Result, null);
        if (first)
            Map.Arrive();
        else
            Map.Follow(Whole);
    }

    void Await()
    {
        foreach (var chunk in _chunks)
            chunk.Finish(_grid, Biome);
        _lighting?.Wait();
    }

    BlockChunk ChunkOf(Prop prop)
    {
        var at = prop.Place.Translation / BlockSize;
        return ChunkOf(Math.Clamp((int)at.X, 0, Width - 1), Math.Clamp((int)at.Z, 0, Depth - 1));
    }

    BlockChunk ChunkOf(int x, int z) => _chunks[z / ChunkBlocks * ((Width + ChunkBlocks - 1) / ChunkBlocks) + x / ChunkBlocks];
}
