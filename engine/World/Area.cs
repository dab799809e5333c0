namespace Gloamhold.Engine;

/// <summary>A rectangle of cells in a grid.</summary>
readonly record struct Area(int X, int Z, int Width, int Depth)
{
    public bool Empty => Width <= 0 || Depth <= 0;

    public bool Has(int x, int z) => x >= X && z >= Z && x < X + Width && z < Z + Depth;

    public Area Union(Area other)
    {
        if (Empty || other.Empty)
            return Empty ? other : this;
        int x = Math.Min(X, other.X), z = Math.Min(Z, other.Z);
        return new(x, z, Math.Max(X + Width, other.X + other.Width) - x, Math.Max(Z + Depth, other.Z + other.Depth) - z);
    }

    /// <summary>Returns the area with some more cells on each side, cut off at the edges of the grid.</summary>
    public Area Grown(int by, int gridWidth, int gridDepth)
    {
        int x = Math.Max(0, X - by), z = Math.Max(0, Z - by);
        return new(x, z, Math.Min(gridWidth, X + Width + by) - x, Math.Min(gridDepth, Z + Depth + by) - z);
    }

    public Area Intersect(Area other)
    {
        int x = Math.Max(X, other.X), z = Math.Max(Z, other.Z);
        return new(x, z, Math.Min(X + Width, other.X + other.Width) - x, Math.Min(Z + Depth, other.Z + other.Depth) - z);
    }
}
