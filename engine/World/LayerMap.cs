using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The light map of a layer, a small texture that changes smoothly. RGB is the square root of a quarter of the lamps' light, alpha is what the player has revealed.</summary>
public sealed class LayerMap : IDisposable
{
    public const int TexelsPerBlock = 4;

    const int WallReach = TexelsPerBlock + 1; // the texels that light and visibility spread into walls
    const int BlurPasses = 3;
    const float TransitionSeconds = .35f;

    readonly int _byteCount; // of the texture; the arrays can be longer
    byte[] _targetPixels;
    Vector4[] _texels = [], _nextTexels = []; // rented from the pool during an update
    bool[] _hasLight = [], _nextHasLight = [];
    Area _transitionArea;
    float _stepRemainder;

    internal LayerMap(int blocksWide, int blocksDeep)
    {
        (Width, Depth) = (blocksWide * TexelsPerBlock, blocksDeep * TexelsPerBlock);
        _byteCount = Width * Depth * 4;
        (Pixels, _targetPixels) = (Spares<byte>.Arrays.Rent(_byteCount), Spares<byte>.Arrays.Rent(_byteCount));
        Array.Clear(Pixels); // nothing is seen yet
    }

    public int Width { get; }

    public int Depth { get; }

    /// <summary>The RGBA bytes of all texels, row by row. The array can be longer.</summary>
    public byte[] Pixels { get; private set; }

    /// <summary>Returns the arrays to the pool, for the map of another layer.</summary>
    public void Dispose()
    {
        Spares<byte>.Arrays.Return(Pixels);
        Spares<byte>.Arrays.Return(_targetPixels);
        (Pixels, _targetPixels) = ([], []);
    }

    /// <summary>The area that has changed since the last call of <see cref="ClearChanged"/>.</summary>
    internal Area ChangedArea { get; private set; }

    internal void ClearChanged() => ChangedArea = default;

    /// <summary>Returns how visible a texel is, from 0 to 1; 0 outside the map.</summary>
    internal float VisibilityAt(int x, int z)
    {
        if ((uint)x >= (uint)Width || (uint)z >= (uint)Depth)
            return 0;
        float visibility = Pixels[(z * Width + x) * 4 + 3] / 255f;
        return visibility * visibility; // as in world.fs
    }

    /// <summary>Computes the texels of some blocks. This may run on any thread while the map is shown, one update at a time. <see cref="StartTransition"/> then shows the result.</summary>
    /// <param name="revealed">For each block, whether the player has revealed it.</param>
    internal void Update(LampLight light, bool[] revealed, Area blocks)
    {
        var area = TexelsAround(blocks);
        var readArea = area.Grown(WallReach + BlurPasses, Width, Depth);
        int size = Width * Depth;
        (_texels, _nextTexels) = (Spares<Vector4>.Arrays.Rent(size), Spares<Vector4>.Arrays.Rent(size));
        (_hasLight, _nextHasLight) = (Spares<bool>.Arrays.Rent(size), Spares<bool>.Arrays.Rent(size));
        Collect(light, revealed, readArea);
        for (int i = 0; i < WallReach; i++)
            SpreadIntoWalls(readArea);
        for (int i = 0; i < BlurPasses; i++)
            BlurVisibility(readArea);
        for (int z = area.Z; z < area.Z + area.Depth; z++)
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                int at = z * Width + x;
                var texel = Vector4.SquareRoot(Vector4.Max(_texels[at], Vector4.Zero) / 4) with { W = _texels[at].W };
                for (int i = 0; i < 4; i++)
                    _targetPixels[at * 4 + i] = (byte)(Math.Clamp(texel[i], 0, 1) * 255 + .5f);
            }
        Spares<Vector4>.Arrays.Return(_texels);
        Spares<Vector4>.Arrays.Return(_nextTexels);
        Spares<bool>.Arrays.Return(_hasLight);
        Spares<bool>.Arrays.Return(_nextHasLight);
    }

    /// <summary>Starts the transition to the new texels of some blocks.</summary>
    internal void StartTransition(Area blocks) => _transitionArea = _transitionArea.Union(TexelsAround(blocks));

    internal void ContinueTransition(float seconds)
    {
        if (_transitionArea.Empty)
            return;
        _stepRemainder += seconds / TransitionSeconds * 255;
        int step = (int)_stepRemainder;
        _stepRemainder -= step;
        if (step == 0)
            return;
        bool arrived = true;
        for (int z = _transitionArea.Z; z < _transitionArea.Z + _transitionArea.Depth; z++)
        {
            int row = z * Width * 4, end = row + (_transitionArea.X + _transitionArea.Width) * 4;
            for (int i = row + _transitionArea.X * 4; i < end; i++)
            {
                int way = _targetPixels[i] - Pixels[i];
                if (way == 0)
                    continue;
                Pixels[i] += (byte)Math.Clamp(way, -step, step);
                arrived &= Pixels[i] == _targetPixels[i];
            }
        }
        ChangedArea = ChangedArea.Union(_transitionArea);
        if (arrived)
            _transitionArea = default;
    }

    internal void EndTransition()
    {
        Array.Copy(_targetPixels, Pixels, _byteCount);
        _transitionArea = default;
        ChangedArea = new(0, 0, Width, Depth);
    }

    /// <summary>Returns the texels that depend on some blocks.</summary>
    Area TexelsAround(Area blocks) => new Area(blocks.X * TexelsPerBlock, blocks.Z * TexelsPerBlock, blocks.Width * TexelsPerBlock, blocks.Depth * TexelsPerBlock).Grown(WallReach + BlurPasses, Width, Depth);

    void Collect(LampLight light, bool[] revealed, Area area)
    {
        for (int z = area.Z; z < area.Z + area.Depth; z++)
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                int at = z * Width + x;
                var texel = light.Texels[at];
                _hasLight[at] = texel.W > 0;
                if (!revealed[z / TexelsPerBlock * (Width / TexelsPerBlock) + x / TexelsPerBlock])
                    texel.W = 0;
                _texels[at] = texel;
            }
    }

    // Spreads light and visibility one texel further into the walls.
    void SpreadIntoWalls(Area area)
    {
        var dim = new Vector4(.72f, .72f, .72f, .97f);
        for (int z = area.Z; z < area.Z + area.Depth; z++)
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                int at = z * Width + x;
                (_nextTexels[at], _nextHasLight[at]) = (_texels[at], _hasLight[at]);
                if (_hasLight[at])
                    continue;
                var sum = Vector4.Zero;
                int count = 0;
                var near = new Area(x, z, 1, 1).Grown(1, Width, Depth).Intersect(area);
                for (int nearZ = near.Z; nearZ < near.Z + near.Depth; nearZ++)
                    for (int other = nearZ * Width + near.X, end = other + near.Width; other < end; other++)
                        if (_hasLight[other])
                        {
                            sum += _texels[other];
                            count++;
                        }
                if (count > 0)
                    (_nextTexels[at], _nextHasLight[at]) = (sum / count * dim, true);
            }
        (_texels, _nextTexels, _hasLight, _nextHasLight) = (_nextTexels, _texels, _nextHasLight, _hasLight);
    }

    void BlurVisibility(Area area)
    {
        const float BlurLimit = .75f; // no blur where the mean visibility is higher
        for (int z = area.Z; z < area.Z + area.Depth; z++)
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                float sum = 0;
                var near = new Area(x, z, 1, 1).Grown(1, Width, Depth).Intersect(area);
                for (int nearZ = near.Z; nearZ < near.Z + near.Depth; nearZ++)
                    for (int other = nearZ * Width + near.X, end = other + near.Width; other < end; other++)
                        sum += _texels[other].W;
                int at = z * Width + x;
                float mean = sum / (near.Width * near.Depth);
                _nextTexels[at] = mean < BlurLimit ? _texels[at] with { W = mean } : _texels[at];
            }
        (_texels, _nextTexels) = (_nextTexels, _texels);
    }
}
