using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The light of all lamps for each texel of a layer's map. Walls cast soft shadows, and the floor is darker beside them.</summary>
sealed class LampLight : IDisposable
{
    const float TexelSize = BlockLayer.BlockSize / LayerMap.TexelsPerBlock;
    const float WallShadeReach = .55f, WallShade = .2f;

    /// <summary>The offsets from a lamp at which its rays begin. Several rays make soft shadows.</summary>
    static readonly Vector2[] _rayOffsets = [new(0, 0), new(.22f, .1f), new(-.2f, .16f), new(.06f, -.24f), new(-.14f, -.16f)];

    readonly BlockGrid _grid;

    public LampLight(BlockGrid grid, Lamp[] lamps)
    {
        _grid = grid;
        Width = grid.Width * LayerMap.TexelsPerBlock;
        int size = Width * grid.Depth * LayerMap.TexelsPerBlock;
        Texels = Spares<Vector4>.Arrays.Rent(size);
        Array.Clear(Texels, 0, size);
        Parallel.For(0, grid.Depth, z =>
        {
            for (int x = 0; x < grid.Width; x++)
                if (!grid.IsSolid(x, z))
                    LightBlock(x, z, lamps);
        });
    }

    public int Width { get; }

    /// <summary>The light of each texel. W is the factor that darkens the floor beside walls. Solid blocks have 0 everywhere.</summary>
    public Vector4[] Texels { get; }

    public void Dispose() => Spares<Vector4>.Arrays.Return(Texels);

    void LightBlock(int blockX, int blockZ, Lamp[] lamps)
    {
        for (int i = 0; i < LayerMap.TexelsPerBlock * LayerMap.TexelsPerBlock; i++)
        {
            int x = blockX * LayerMap.TexelsPerBlock + i % LayerMap.TexelsPerBlock, z = blockZ * LayerMap.TexelsPerBlock + i / LayerMap.TexelsPerBlock;
            var place = new Vector2(x + .5f, z + .5f) * TexelSize;
            var light = Vector3.Zero;
            foreach (var lamp in lamps)
            {
                var source = new Vector2(lamp.Place.X, lamp.Place.Z);
                float near = 1 - Vector2.Distance(source, place) / lamp.Range;
                if (near <= 0)
                    continue;
                int freeRays = 0;
                foreach (var ray in _rayOffsets)
                    if (HasFreeLine(source + ray, place))
                        freeRays++;
                light += lamp.Light * (near * near * freeRays / _rayOffsets.Length);
            }
            Texels[z * Width + x] = new(light, 1 - WallShade + WallShade * Math.Clamp(DistanceToWall(blockX, blockZ, place) / WallShadeReach, 0, 1));
        }
    }

    /// <summary>True if no solid block lies between two points. The block of the first one does not count, because torches hang on walls.</summary>
    bool HasFreeLine(Vector2 from, Vector2 to)
    {
        const float Size = BlockLayer.BlockSize;
        int x = (int)MathF.Floor(from.X / Size), z = (int)MathF.Floor(from.Y / Size);
        int endX = (int)MathF.Floor(to.X / Size), endZ = (int)MathF.Floor(to.Y / Size);
        var way = to - from;
        int stepX = way.X < 0 ? -1 : 1, stepZ = way.Y < 0 ? -1 : 1;
        // Walks along the line from block to block. All these are shares of the line: what crosses one block, and where the next column and row begin.
        float acrossX = Size / MathF.Max(MathF.Abs(way.X), 1e-6f), acrossZ = Size / MathF.Max(MathF.Abs(way.Y), 1e-6f);
        float nextX = MathF.Abs((x + (stepX > 0 ? 1 : 0)) * Size - from.X) / Size * acrossX;
        float nextZ = MathF.Abs((z + (stepZ > 0 ? 1 : 0)) * Size - from.Y) / Size * acrossZ;
        while (x != endX || z != endZ)
        {
            if (nextX < nextZ)
                (x, nextX) = (x + stepX, nextX + acrossX);
            else
                (z, nextZ) = (z + stepZ, nextZ + acrossZ);
            if (_grid.IsSolid(x, z))
                return false;
            if (MathF.Min(nextX, nextZ) > 1)
                return true;
        }
        return true;
    }

    float DistanceToWall(int blockX, int blockZ, Vector2 place)
    {
        const float Half = BlockLayer.BlockSize / 2;
        float nearest = WallShadeReach;
        for (int i = 0; i < 9; i++)
        {
            int x = blockX + i % 3 - 1, z = blockZ + i / 3 - 1;
            if (!_grid.IsSolid(x, z))
                continue;
            var away = Vector2.Abs(place - new Vector2(x + .5f, z + .5f) * BlockLayer.BlockSize) - new Vector2(Half);
            nearest = MathF.Min(nearest, Vector2.Max(away, Vector2.Zero).Length());
        }
        return nearest;
    }
}
