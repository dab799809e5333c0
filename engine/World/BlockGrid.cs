namespace Gloamhold.Engine;

/// <summary>The blocks of a layer. Everything outside the grid counts as rock.</summary>
sealed class BlockGrid(int width, int depth)
{
    readonly Block[] _blocks = new Block[width * depth];
    readonly Colour[] _tints = [.. Enumerable.Repeat(Colour.White, width * depth)];

    public int Width => width;
    public int Depth => depth;

    public Block this[int x, int z]
    {
        get => Has(x, z) ? _blocks[z * width + x] : Block.Rock;
        set => _blocks[z * width + x] = value;
    }

    public bool Has(int x, int z) => (uint)x < (uint)width && (uint)z < (uint)depth;

    /// <summary>True if the block stops light.</summary>
    public bool IsSolid(int x, int z) => this[x, z] is Block.Rock or Block.Wall;

    /// <summary>Returns the colour that is multiplied with the block's floor.</summary>
    public Colour Tint(int x, int z) => _tints[z * width + x];

    public void SetTint(int x, int z, Colour tint) => _tints[z * width + x] = tint;

    /// <summary>Returns a copy, which another thread can read while this grid changes.</summary>
    public BlockGrid Copy()
    {
        var copy = new BlockGrid(width, depth);
        _blocks.CopyTo(copy._blocks, 0);
        _tints.CopyTo(copy._tints, 0);
        return copy;
    }
}
