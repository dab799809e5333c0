namespace Gloamhold.Engine;

/// <summary>A source of chance that gives the same throws for the same seed.</summary>
public sealed class Dice(int seed)
{
    const int Grains = 1 << 24; // as many as a float tells apart between 0 and 1

    Random _random = new(seed);

    public void Seed(int seed) => _random = new Random(seed);

    /// <summary>A whole number from <paramref name="from"/> up to, but not including, <paramref name="to"/>; equal bounds give that number.</summary>
    public int Whole(int from, int to) => to > from ? _random.Next(from, to) : from;

    /// <summary>A number between both bounds, which can come up too.</summary>
    public float Between(float from, float to) => float.Lerp(from, to, _random.Next(Grains + 1) / (float)Grains);
}
