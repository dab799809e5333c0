using System.Collections.Concurrent;

namespace Gloamhold.Pack;

/// <summary>One cycle of a wave, stored in versions with more and more harmonics. High pitches use few, so that none lies beyond hearing.</summary>
sealed class Wave
{
    const int Size = 2048;
    const float HighestHarmonic = 16000; // Hz

    static readonly ConcurrentDictionary<string, Wave> _cache = new();
    static readonly float[] _sine = Get("sine")._versions[0];

    readonly float[][] _versions = new float[16][];

    Wave(string name)
    {
        var strength = Harmonics(name);
        float[] sum = new float[Size + 2];
        int level = 0;
        for (int harmonic = 1; level < _versions.Length; harmonic++)
        {
            float loud = strength(harmonic);
            for (int i = 0; loud != 0 && i < sum.Length; i++)
                sum[i] += loud * MathF.Sin(MathF.Tau * (harmonic * i % Size) / Size);
            for (; level < _versions.Length && harmonic == (int)MathF.Pow(2, level / 2f); level++)
                _versions[level] = [.. sum];
        }
    }

    /// <summary>Returns a wave by its name, or by the strengths of its harmonics: "1,.5,.2".</summary>
    public static Wave Get(string name) => _cache.GetOrAdd(name, static name => new Wave(name));

    /// <summary>Returns the version of the cycle for a sound that reaches at most this pitch, in Hz.</summary>
    public float[] CycleFor(float pitch) => _versions[Math.Clamp((int)(2 * MathF.Log2(HighestHarmonic / pitch)), 0, _versions.Length - 1)];

    /// <summary>Returns the sine of an angle in full turns.</summary>
    public static float Sine(double turns)
    {
        float place = (float)(turns - Math.Floor(turns)) * Size;
        int at = (int)place;
        return _sine[at] + (place - at) * (_sine[at + 1] - _sine[at]);
    }

    static Func<int, float> Harmonics(string name)
    {
        switch (name)
        {
            case "sine":
                return harmonic => harmonic == 1 ? 1 : 0;
            case "saw":
                return harmonic => .6f / harmonic;
            case "square":
                return harmonic => harmonic % 2 * .9f / harmonic;
            case "pulse":
                return harmonic => .8f * MathF.Sin(harmonic * MathF.PI * .2f) / harmonic;
            default:
                float[] given = [.. name.Split(',').Select(Settings.ParseNumber)];
                return harmonic => given.ElementAtOrDefault(harmonic - 1);
        }
    }
}
