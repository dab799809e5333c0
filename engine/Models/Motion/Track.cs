namespace Gloamhold.Engine;

/// <summary>The keys of one channel of one part in a clip.</summary>
/// <param name="Target">The index of the channel value, as <see cref="Moves.Index"/> returns it.</param>
/// <param name="Times">The time of each key in seconds; the first is 0.</param>
readonly record struct Track(int Target, float[] Times, float[] Values, KeyEase[] Eases)
{
    /// <summary>Returns the value at a time. The cursor remembers the next key, because time usually advances only a little.</summary>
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
