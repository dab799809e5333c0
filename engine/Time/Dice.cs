namespace Gloamhold.Engine;

/// <summary>Random numbers, which are the same for the same seed.</summary>
public sealed class Dice(int seed)
{
    const int FloatSteps = 1 << 24; // the number of steps that a float can tell apart between 0 and 1

    Random _random = new(seed);

    public void Seed(int seed) => _random = new Random(seed);

    /// <summary>Returns a whole number from <paramref name="from"/> up to, but not including, <paramref name="to"/>; if they are equal, that number.</summary>
    public int Whole(int from, int to) => to > from ? _random.Next(from, to) : from;

    /// <summary>Returns a number between both bounds, including them.</summary>
    public float Between(float from, float to) => float.Lerp(from, to, _random.Next(FloatSteps + 1) / (float)FloatSteps);
}
