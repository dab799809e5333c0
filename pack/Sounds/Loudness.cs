using System.Runtime.Intrinsics;

namespace Gloamhold.Pack;

/// <summary>Measures how loud a sound seems, in LUFS (ITU-R BS.1770), and brings it to a given loudness without clipping.</summary>
static class Loudness
{
    const int HopLength = Tape.Rate / 100;
    const int EffectHops = 15, MusicHops = 40; // the windows over which the mean power is measured, in steps of 10 ms
    const float MaxPeak = .84f; // -1.5 dB
    const int BlockLength = Tape.Rate / 500; // samples; the gain changes evenly from one block to the next

    /// <summary>Returns the loudness of the loudest 150 ms, which counts for effects.</summary>
    public static float MeasureEffect(ReadOnlySpan<float> left, ReadOnlySpan<float> right) => ToLufs(MeasureWindows(left, right, EffectHops).Max());

    /// <summary>Returns the loudness of a whole piece without its quiet passages, which counts for music.</summary>
    public static float MeasureMusic(Tape tape)
    {
        double[] windows = MeasureWindows(tape.Left, tape.Right, MusicHops);
        return Above(Above(-70) - 10); // the average without silence, then without what is more than 10 dB below that average

        float Above(float gate) => ToLufs(windows.Where(power => ToLufs(power) > gate).DefaultIfEmpty().Average());
    }

    /// <summary>Brings a recording to a loudness, and turns down the few peaks that would clip.</summary>
    public static void Adjust(Tape tape, float wanted, bool music)
    {
        for (int pass = 0; pass < 2; pass++) // after the first pass it is a little too quiet, because peaks were turned down
        {
            float loud = MathF.Pow(10, (wanted - (music ? MeasureMusic(tape) : MeasureEffect(tape.Left, tape.Right))) / 20);
            float[] gain = Gains(tape, loud);
            for (int i = 0; i < tape.Length; i++)
            {
                float part = i % BlockLength / (float)BlockLength, turned = loud * (gain[i / BlockLength] * (1 - part) + gain[i / BlockLength + 1] * part);
                tape.Left[i] *= turned;
                tape.Right[i] *= turned;
            }
        }
    }

    /// <summary>Returns the gain of each block, at most 1. It drops at once near a peak and rises again slowly.</summary>
    static float[] Gains(Tape tape, float loud)
    {
        int count = (tape.Length + BlockLength - 1) / BlockLength;
        float[] need = new float[count], gain = new float[count + 1];
        Array.Fill(need, 1);
        for (int i = 0; i < tape.Length; i++)
            need[i / BlockLength] = MathF.Min(need[i / BlockLength], MaxPeak / loud / MathF.Max(MathF.Abs(tape.Left[i]), MathF.Abs(tape.Right[i])));
        float now = 1;
        for (int i = 0; i < 2 * count; i++) // two rounds, so that in a loop a peak at the end also turns down the start
        {
            float least = MathF.Min(need[i % count], MathF.Min(need[(i + 1) % count], need[(i + count - 1) % count]));
            gain[i % count] = now = MathF.Min(least, now + (1 - now) * .03f);
        }
        gain[count] = gain[0];
        return gain;
    }

    static float ToLufs(double power) => (float)(-.691 + 10 * Math.Log10(power + 1e-12));

    /// <summary>Returns the mean power of each window of some hops, weighted like the ear: lows count less, highs a little more.</summary>
    static double[] MeasureWindows(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int size)
    {
        double[] sums = new double[left.Length / HopLength + 2]; // the total power up to each hop
        Vector128<double> a = default, b = default, c = default, d = default;
        double sum = 0;
        for (int i = 0; i < left.Length; i++)
        {
            var x = Vector128.Create((double)left[i], right[i]);
            var y = 1.53512485958697 * x + a;
            var z = y + c;
            (a, b) = (b - 2.69169618940638 * x + 1.69065929318241 * y, 1.19839281085285 * x - .73248077421585 * y);
            (c, d) = (d - 2 * y + 1.99004745483398 * z, y - .99007225036621 * z);
            sums[i / HopLength + 1] = sum += Vector128.Dot(z, z);
        }
        sums[^1] = sum;
        double[] windows = new double[Math.Max(1, sums.Length - size)];
        for (int i = 0; i < windows.Length; i++)
            windows[i] = (sums[Math.Min(i + size, sums.Length - 1)] - sums[i]) / HopLength / size;
        return windows;
    }
}
