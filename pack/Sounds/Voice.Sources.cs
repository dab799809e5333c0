namespace Gloamhold.Pack;

partial class Voice
{
    /// <summary>Fills the sound with noise, or with single crackles if the timbre has a rate.</summary>
    static void PlayNoise(Span<float> sound, Timbre timbre, Noise noise)
    {
        for (int i = 0; i < sound.Length; i++)
            if (timbre.Rate == null || MathF.Abs(noise.Next()) * Rate < timbre.Rate.At(i / (float)sound.Length))
                sound[i] = noise.Next();
    }

    /// <summary>Fills the sound with a wave. If the timbre has an FM index, a second wave modulates the phase.</summary>
    void PlayWave(Span<float> sound, Timbre timbre, float[] wave, float strength, float held, Noise noise)
    {
        const float FullCycle = 4294967296; // a cycle; the phase is a 32-bit number that overflows at its end
        const int FractionBits = 21; // the phase's lower bits, which lie between two samples of the wave; the upper ones are the sample's index
        uint phase = (uint)(MathF.Abs(noise.Next()) * .1f * FullCycle), modulator = 0;
        float loud = 1, odd = 1;
        for (int i = 0; i < sound.Length; i += UpdateInterval)
        {
            float pitch = _pitch[i / UpdateInterval], index = (timbre.Index?.At(i / (held * Rate)) ?? 0) * strength * FullCycle / MathF.Tau;
            uint pace = (uint)(pitch * odd * FullCycle / Rate);
            uint faster = (uint)(int)((_pitch[i / UpdateInterval + 1] - pitch) * FullCycle / Rate / UpdateInterval);
            foreach (ref float x in sound.Slice(i, UpdateInterval))
            {
                pace += faster;
                phase += pace;
                if (timbre.Rough > 0 && phase < pace)
                {
                    // A growl turns down every other cycle, and never repeats one exactly.
                    loud = 1 - timbre.Rough * (loud > .8f ? .7f + .2f * noise.Next() : .1f + .1f * noise.Next());
                    odd = 1 + timbre.Rough * .1f * noise.Next();
                }
                uint at = phase;
                if (index > 0)
                {
                    modulator += (uint)(pace * timbre.Ratio);
                    at += (uint)(long)(index * Wave.Sine(modulator / FullCycle));
                }
                int sample = (int)(at >> FractionBits);
                float part = (int)(at & ((1 << FractionBits) - 1)) * (1f / (1 << FractionBits));
                x = loud * (wave[sample] + part * (wave[sample + 1] - wave[sample]));
            }
        }
    }

    /// <summary>Fills the sound with a plucked string: a ring buffer of samples that loses some of its highs in each round.</summary>
    void PlayString(Span<float> sound, Timbre timbre, float strength, Noise noise)
    {
        float pitch = _pitch[1], turn = MathF.Tau * pitch / Rate;
        float ring = timbre.Ring * MathF.Min(1.5f, MathF.Sqrt(330 / pitch)); // low strings ring longer
        // The main tone fades over the whole ring, the highs (around 4 kHz) over a part of it: a harder pluck sounds brighter for longer.
        float loss = (MathF.Pow(10, 6 / (ring * (.12f + .5f * timbre.Hard) * pitch)) - 1) / .274f;
        float lowPass = (2 * loss + 1 - MathF.Sqrt(4 * loss + 1)) / (2 * loss);
        float kept = (1 - lowPass) / MathF.Sqrt(1 - 2 * lowPass * MathF.Cos(turn) + lowPass * lowPass);
        float gain = MathF.Min(.99995f, MathF.Pow(10, -3 / (ring * pitch)) / kept);

        // The buffer and its two filters together delay by one cycle. The all-pass filter adds the fraction of a sample.
        float delay = Rate / pitch - MathF.Atan2(lowPass * MathF.Sin(turn), 1 - lowPass * MathF.Cos(turn)) / turn;
        float[] line = new float[(int)(delay - .3f)];
        float rest = delay - line.Length, allPass = (1 - rest) / (1 + rest);
        FillStringBuffer(line, timbre, strength, noise);

        float before = 0, after = 0, last = 0;
        int at = 0;
        foreach (ref float x in sound)
        {
            (after, before) = (allPass * (line[at] - after) + before, line[at]);
            last = after + lowPass * (last - after);
            x = before;
            line[at] = last * gain;
            at = at + 1 < line.Length ? at + 1 : 0;
        }
    }

    /// <summary>Fills the buffer with the shape of the plucked string: a step at the plucked spot, smoother for a softer finger.</summary>
    static void FillStringBuffer(float[] line, Timbre timbre, float strength, Noise noise)
    {
        float dull = MathF.Exp(-MathF.Tau * 700 * MathF.Pow(2, timbre.Hard * 4 + strength * 2) / Rate), one = 0, two = 0;
        for (int round = 0; round < 2; round++) // the first round only settles the filter
            for (int i = 0; i < line.Length; i++)
            {
                float shape = (i < timbre.Spot * line.Length ? 1 : 0) - timbre.Spot + .12f * noise.Next();
                one += (1 - dull) * (shape - one);
                line[i] = two += (1 - dull) * (one - two);
            }
    }

    void PlayModes(Span<float> sound, Timbre timbre, float strength, Noise noise)
    {
        float brightest = 500 * MathF.Pow(2, timbre.Hard * 5 + strength * 1.5f);
        foreach (var mode in timbre.Modes)
        {
            float pitch = _pitch[1] * mode.Pitch * (mode.Pitch == 1 ? 1 : 1 + .004f * noise.Next()), seconds = timbre.Ring * mode.Ring;
            float turn = MathF.Tau * pitch / Rate, fade = MathF.Pow(10, -3 / (seconds * Rate));
            float cos = fade * MathF.Cos(turn), sin = fade * MathF.Sin(turn);
            float x = pitch > 16000 ? 0 : mode.Strength * (1 + .2f * noise.Next()) / (1 + pitch * pitch / (brightest * brightest)), y = 0;
            foreach (ref float sample in sound[..Math.Min(sound.Length, (int)(seconds * 1.3f * Rate))])
            {
                (x, y) = (cos * x - sin * y, sin * x + cos * y);
                sample += y;
            }
        }
    }
}
