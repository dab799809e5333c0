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
    readonly bool[] _revealed;
    readonly BlockChunk[] _chunks;
    readonly List<Lamp> _lamps = [];
    LampLight? _light;
    Task<LampLight>? _lighting;
    Area _outdatedMapArea;
    bool _isLightOutdated = true;
    int _framesUntilShown;

    public BlockLayer(int width, int depth, Biome biome)
    {
        (Biome, _grid, Map) = (biome, new(width, depth), new(width, depth));
        _revealed = new bool[width * depth];
        int across = (width + ChunkBlocks - 1) / ChunkBlocks, along = (depth + ChunkBlocks - 1) / ChunkBlocks;
        _chunks = new BlockChunk[across * along];
        for (int i = 0; i < _chunks.Length; i++)
            _chunks[i] = new(new Area(i % across * ChunkBlocks, i / across * ChunkBlocks, ChunkBlocks, ChunkBlocks).Intersect(new(0, 0, width, depth)));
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
            _isLightOutdated = true;
            foreach (var chunk in _chunks)
                chunk.IsStale = chunk.IsStale || chunk.Blocks.Grown(1, Width, Depth).Has(x, z); // a wall in the next chunk may get or lose a side
        }
    }

    /// <summary>Returns the centre of a block's floor in the layer's space. Fractions of blocks are allowed.</summary>
    public static Vector3 BlockCentre(float x, float z) => new((x + .5f) * BlockSize, 0, (z + .5f) * BlockSize);

    public (int X, int Z) BlockAt(Vector3 world)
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
        ChunkOf(x, z).IsStale = true;
    }

    public void Add(Prop prop)
    {
        var chunk = ChunkOf(prop);
        chunk.Props.Add(prop);
        chunk.IsStale = true;
    }

    public void Add(Lamp lamp)
    {
        _lamps.Add(lamp);
        _isLightOutdated = true;
    }

    public void Remove(Lamp lamp) => _isLightOutdated |= _lamps.Remove(lamp);

    public bool IsRevealed(int x, int z) => _grid.Has(x, z) && _revealed[z * Width + x];

    /// <summary>Returns how visible a point of the world is, from 0 (dark) to 1. The value changes as smoothly as the map.</summary>
    internal float VisibilityAt(Vector3 world)
    {
        var texel = (world - Node.WorldPosition) / BlockSize * LayerMap.TexelsPerBlock;
        return Map.VisibilityAt((int)texel.X, (int)texel.Z);
    }

    public void SetRevealed(int x, int z, bool revealed = true)
    {
        if (!_grid.Has(x, z) || _revealed[z * Width + x] == revealed)
            return;
        _revealed[z * Width + x] = revealed;
        _outdatedMapArea = _outdatedMapArea.Union(new(x, z, 1, 1));
        ChunkOf(x, z).RevealedBlocks += revealed ? 1 : -1;
    }

    public void RevealAll()
    {
        for (int i = 0; i < _revealed.Length; i++)
            SetRevealed(i % Width, i / Width);
    }

    /// <summary>Turns rock into water or sky (<see cref="Block.Deep"/>) wherever no wall separates it from the floor.</summary>
    public void TurnRockIntoDeep()
    {
        var next = new Queue<(int X, int Z)>();
        for (int i = 0; i < _revealed.Length; i++)
        {
            var (x, z) = (i % Width, i / Width);
            if (this[x, z] is not (Block.Rock or Block.Wall))
                next.Enqueue((x, z));
            if (this[x, z] == Block.Deep)
                SetRevealed(x, z);
        }
        while (next.TryDequeue(out var at))
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(at.X - 1, at.Z), (at.X + 1, at.Z), (at.X, at.Z - 1), (at.X, at.Z + 1)])
                if (_grid.Has(x, z) && this[x, z] == Block.Rock)
                {
                    this[x, z] = Block.Deep;
                    SetRevealed(x, z);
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
        (_isLightOutdated, _lighting) = (false, null);
        Map.Update(_light, _revealed, Whole);
        Map.EndTransition();
        _outdatedMapArea = default;
    }

    /// <summary>Builds the layer on other threads within some frames, while the screen is covered. If it isn't ready by then, the last of these frames waits for it.</summary>
    public void FinishWithin(int frames) => _framesUntilShown = frames;

    protected internal override void OnLateFrame()
    {
        BlockGrid? copy = null;
        foreach (var chunk in _chunks)
            if (chunk.Idle && chunk.IsStale)
                chunk.Start(copy ??= _grid.Copy(), Biome);
        if (_isLightOutdated && _lighting is null)
        {
            _isLightOutdated = false;
            _outdatedMapArea = default;
            _lighting = ComputeLight(copy ?? _grid.Copy(), [.. _lamps], [.. _revealed]);
        }
        if (_framesUntilShown > 0 && --_framesUntilShown == 0)
            WaitForBuilds();
        if (_lighting is { IsCompleted: true })
            TakeLight();
        if (_lighting is null && !_outdatedMapArea.Empty)
        {
            Map.Update(_light!, _revealed, _outdatedMapArea);
            Map.StartTransition(_outdatedMapArea);
            _outdatedMapArea = default;
        }
        Map.ContinueTransition(Scene.Clock.Delta);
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
    Task<LampLight> ComputeLight(BlockGrid grid, Lamp[] lamps, bool[] revealed) => Task.Run(() =>
    {
        var light = new LampLight(grid, lamps);
        Map.Update(light, revealed, Whole);
        return light;
    });

    void TakeLight()
    {
        bool first = _light is null;
        _light?.Dispose();
        (_light, _lighting) = (_lighting!.Result, null);
        if (first)
            Map.EndTransition();
        else
            Map.StartTransition(Whole);
    }

    void WaitForBuilds()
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
