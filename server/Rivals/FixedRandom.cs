namespace Gloamhold.Server;

/// <summary>Random numbers that never change, because they are computed from a seed such as a rival's id.</summary>
static class FixedRandom
{
    /// <summary>Returns a number from 0 to 1 that is always the same for a seed and an index.</summary>
    public static float Of(uint seed, uint index)
    {
        uint mixed = seed * 0x9e3779b1 ^ index * 0x85ebca77;
        mixed = (mixed ^ mixed >> 16) * 0x7feb352d;
        mixed = (mixed ^ mixed >> 15) * 0x846ca68b;
        return ((mixed ^ mixed >> 16) >> 8) / (float)(1 << 24);
    }
}
