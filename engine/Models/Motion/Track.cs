namespace Gloamhold.Engine;

/// <summary>How one channel of one part runs through a clip.</summary>
/// <param name="Target">The number of its value among <see cref="Moves"/>.</param>
/// <param name="Times">When each key is reached; the first is 0.</param>
readonly record struct Track(int Target, float[] Times, float[] Values, KeyEase[] Eases)
{
    /// <summary>The value at a time. The cursor remembers the last key, since time mostly goes on by a little.</summary>
    public float At(float time, ref byte cursor)
    {
        int next = cursor;
        if (next == 0 || time < Times[next - 1])
            next = 1;
        while (next < Times.Length && Times[next] < time)
            next++;
        if (next >= Times.Length)
            return Values[^1];
        cursor = (byte)next;
        float from = Times[next - 1], span = Times[next] - from;
        if (span <= 0)
            return Values[next];
        return Values[next - 1] + (Values[next] - Values[next - 1]) * Ease(Eases[next], (time - from) / span);
    }

    static float Ease(KeyEase ease, float t)
    {
        float left = 1 - t;
        return ease switch
        {
            KeyEase.Lin => t,
            KeyEase.In => t * t * t,
            KeyEase.Out => 1 - left * left * left,
            KeyEase.Back => 1 - 2.7f * left * left * left + 1.7f * left * left,
            KeyEase.Step => t < 1 ? 0 : 1,
            _ => t * t * (3 - 2 * t),
        };
    }
}
