using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The light map of a layer, a small texture that changes smoothly. RGB is the square root of a quarter of the lamps' light, alpha is what the player has revealed.</summary>
public sealed class LayerMap : IDisposable
{
    public const int Texels = 4;

    const int Spread = Texels + 1; // texels
    const int Soften = 3;
    const float GlideSeconds = .35f;

    readonly int _bytes; // of the texture; the arrays can be longer
    byte[] _goal;
    Vector4[] _now = [], _next = []; // rented from the pool during an update
    bool[] _known = [], _learnt = [];
    Area _gliding;
    float _owed;

    internal LayerMap(int blocksWide, int blocksDeep)
    {
        (Width, Depth) = (blocksWide * Texels, blocksDeep * Texels);
        _bytes = Width * Depth * 4;
        (Pixels, _goal) = (Spares<byte>.Arrays.Rent(_bytes), Spares<byte>.Arrays.Rent(_bytes));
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
        Spares<byte>.Arrays.Return(_goal);
        (Pixels, _goal) = ([], []);
    }

    /// <summary>The area that has changed since the last call of <see cref="Taken"/>.</summary>
    internal Area Changed { get; private set; }

    internal void Taken() => Changed = default;

    /// <summary>Returns how visible a texel is, from 0 to 1; 0 outside the map.</summary>
    internal float Sight(int x, int z)
    {
        if ((uint)x >= (uint)Width || (uint)z >= (uint)Depth)
            return 0;
        float seen = Pixels[(z * Width + x) * 4 + 3] / 255f;
        return seen * seen; // as in world.fs
    }

    /// <summary>Computes the texels of some blocks. This may run on any thread while the map is shown, one update at a time. <see cref="Follow"/> then shows the result.</summary>
    /// <param name="seen">For each block, whether the player has revealed it.</param>
    internal void Update(LampLight light, bool[] seen, Area blocks)
    {
        var area = Around(blocks);
        var read = area.Grown(Spread + Soften, Width, Depth);
        int size = Width * Depth;
        (_now, _next) = (Spares<Vector4>.Arrays.Rent(size), Spares<Vector4>.Arrays.Rent(size));
        (_known, _learnt) = (Spares<bool>.Arrays.Rent(size), Spares<bool>.Arrays.Rent(size));
        Collect(light, seen, read);
        for (int i = 0; i < Spread; i++)
            IntoWalls(read);
        for (int i = 0; i < Soften; i++)
            SoftenSight(read);
        for (int z = area.Z; z < area.Z + area.Depth; z++)
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                int at = z * Width + x;
                var texel = Vector4.SquareRoot(Vector4.Max(_now[at], Vector4.Zero) / 4) with { W = _now[at].W };
                for (int i = 0; i < 4; i++)
                    _goal[at * 4 + i] = (byte)(Math.Clamp(texel[i], 0, 1) * 255 + .5f);
            }
        Spares<Vector4>.Arrays.Return(_now);
        Spares<Vector4>.Arrays.Return(_next);
        Spares<bool>.Arrays.Return(_known);
        Spares<bool>.Arrays.Return(_learnt);
    }

    /// <summary>Starts the transition to the new texels of some blocks.</summary>
    internal void Follow(Area blocks) => _gliding = _gliding.With(Around(blocks));

    /// <summary>Continues the transition of all texels.</summary>
    internal void Glide(float seconds)
    {
        if (_gliding.Empty)
            return;
        _owed += seconds / GlideSeconds * 255;
        int step = (int)_owed;
        _owed -= step;
        if (step == 0)
            return;
        bool arrived = true;
        for (int z = _gliding.Z; z < _gliding.Z + _gliding.Depth; z++)
        {
            int row = z * Width * 4, end = row + (_gliding.X + _gliding.Width) * 4;
            for (int i = row + _gliding.X * 4; i < end; i++)
            {
                int way = _goal[i] - Pixels[i];
                if (way == 0)
                    continue;
                Pixels[i] += (byte)Math.Clamp(way, -step, step);
                arrived &= Pixels[i] == _goal[i];
            }
        }
        Changed = Changed.With(_gliding);
        if (arrived)
            _gliding = default;
    }

    /// <summary>Ends all transitions at once.</summary>
    internal void Arrive()
    {
        Array.Copy(_goal, Pixels, _bytes);
        _gliding = default;
        Changed = new(0, 0, Width, Depth);
    }

    /// <summary>Returns the texels that depend on some blocks.</summary>
    Area Around(Area blocks) => new Area(blocks.X * Texels, blocks.Z * Texels, blocks.Width * Texels, blocks.Depth * Texels).Grown(Spread + Soften, Width, Depth);

    void Collect(LampLight light, bool[] seen, Area area)
    {
        for (int z = area.Z; z < area.Z + area.Depth; z++)
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                int at = z * Width + x;
                var texel = light.Texels[at];
                _known[at] = texel.W > 0;
                if (!seen[z / Texels * (Width / Texels) + x / Texels])
                    texel.W = 0;
                _now[at] = texel;
            }
    }

    // Spreads light and visibility one texel further into the walls.
    void IntoWalls(Area area)
    {
        var dim = new Vector4(.72f, .72f, .72f, .97f);
        for (int z = area.Z; z < area.Z + area.Depth; z++)
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                int at = z * Width + x;
                (_next[at], _learnt[at]) = (_now[at], _known[at]);
                if (_known[at])
                    continue;
                var sum = Vector4.Zero;
                int count = 0;
                var near = new Area(x, z, 1, 1).Grown(1, Width, Depth).Within(area);
                for (int nearZ = near.Z; nearZ < near.Z + near.Depth; nearZ++)
                    for (int other = nearZ * Width + near.X, end = other + near.Width; other < end; other++)
                        if (_known[other])
                        {
                            sum += _now[other];
                            count++;
                        }
                if (count > 0)
                    (_next[at], _learnt[at]) = (sum / count * dim, true);
            }
        (_now, _next, _known, _learnt) = (_next, _now, _learnt, _known);
    }

    void SoftenSight(Area area)
    {
        const float Clear = .75f; // no blur where the mean visibility is higher
        for (int z = area.Z; z < area.Z + area.Depth; z++)
            for (int x = area.X; x < area.X + area.Width; x++)
            {
                float sum = 0;
                var near = new Area(x, z, 1, 1).Grown(1, Width, Depth).Within(area);
                for (int nearZ = near.Z; nearZ < near.Z + near.Depth; nearZ++)
                    for (int other = nearZ * Width + near.X, end = other + near.Width; other < end; other++)
                        sum += _now[other].W;
                int at = z * Width + x;
                float mean = sum / (near.Width * near.Depth);
                _next[at] = mean < Clear ? _now[at] with { W = mean } : _now[at];
            }
        (_now, _next) = (_next, _now);
    }
}
