namespace Gloamhold.Pack;

/// <summary>A stereo recording. Sound that runs past the end continues at the start, which closes a loop.</summary>
sealed partial class Tape(int length, bool loop)
{
    public const int Rate = Engine.Qoa.SampleRate;
    const float SilenceLevel = .0003f; // -70 dB

    public readonly float[] Left = new float[length], Right = new float[length];

    public int Length => length;

    /// <summary>Returns the sound as 16-bit samples, left and right in turn. Silence at the end is cut off, except in a loop.</summary>
    public short[] ToSamples()
    {
        int end = length;
        while (!loop && end > 1 && MathF.Max(MathF.Abs(Left[end - 1]), MathF.Abs(Right[end - 1])) < SilenceLevel)
            end--;
        short[] samples = new short[2 * end];
        for (int i = 0; i < end; i++)
        {
            samples[2 * i] = (short)(Left[i] * short.MaxValue);
            samples[2 * i + 1] = (short)(Right[i] * short.MaxValue);
        }
        return samples;
    }

    /// <summary>Adds a mono sound at a time in seconds. Its pan goes from -1 (left) to 1 (right).</summary>
    public void Add(ReadOnlySpan<float> sound, double seconds, float loud, float pan)
    {
        int at = (int)((long)(seconds * Rate) % length + length) % length;
        float angle = (Math.Clamp(pan, -1, 1) + 1) * MathF.PI / 4;
        float left = loud * 1.414f * MathF.Cos(angle), right = loud * 1.414f * MathF.Sin(angle);
        foreach (float x in sound)
        {
            Left[at] += x * left;
            Right[at] += x * right;
            at = at + 1 < length ? at + 1 : 0;
        }
    }

    /// <summary>Adds this recording to a mix and to the input of a reverb, and clears it.</summary>
    public void MixInto(Tape mix, float loud, Tape room, float wet)
    {
        MixInto(Left, mix.Left, loud, room.Left, wet);
        MixInto(Right, mix.Right, loud, room.Right, wet);
    }

    static void MixInto(float[] side, float[] mix, float loud, float[] room, float wet)
    {
        for (int i = 0; i < side.Length; i++)
        {
            mix[i] += side[i] * loud;
            room[i] += side[i] * wet;
            side[i] = 0;
        }
    }

    /// <summary>Returns the angle per sample of a slow oscillation that fits into the recording a whole number of times, so that a loop closes.</summary>
    double LoopAngle(double perSecond) => Math.Tau * Math.Max(1, Math.Round(perSecond * length / Rate)) / length;

    /// <summary>Returns a sample from the past, interpolated between two. <paramref name="past"/> is a ring buffer whose length is a power of two.</summary>
    static float SampleBefore(float[] past, int now, float lag)
    {
        int whole = (int)lag;
        float later = past[(now - whole) & (past.Length - 1)], earlier = past[(now - whole - 1) & (past.Length - 1)];
        return later + (lag - whole) * (earlier - later);
    }
}
