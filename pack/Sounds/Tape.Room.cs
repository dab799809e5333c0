namespace Gloamhold.Pack;

partial class Tape
{
    const int EchoSize = 8192, BlurSize = 1024; // samples; powers of two that hold the longest lag
    static readonly int[] _echoLags = [1021, 1327, 1693, 2111, 2617, 3251, 4021, 4999]; // samples; primes, because lags with common factors would ring
    static readonly int[] _blurLags = [211, 347, 521, 743, 237, 373, 547, 769];

    /// <summary>Makes one musician sound like several: adds two copies to each side, with slowly changing delays.</summary>
    public void AddChorus(float amount)
    {
        AddChorus(Left, start: 0, amount);
        AddChorus(Right, start: 1.9, amount);
    }

    void AddChorus(float[] side, double start, float amount)
    {
        double step = LoopAngle(.55), cos = Math.Cos(step), sin = Math.Sin(step), x = Math.Cos(start), y = Math.Sin(start);
        float[] past = new float[2048];
        for (int i = loop ? -past.Length : 0; i < length; i++)
        {
            float dry = past[i & (past.Length - 1)] = side[i < 0 ? i + length : i];
            if (i < 0)
                continue;
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
            side[i] = dry * (1 - amount * .35f) + (SampleBefore(past, i, 560 + 130 * (float)y) + SampleBefore(past, i, 940 + 260 * (float)(x * y))) * amount * .5f;
        }
    }

    /// <summary>Adds the reverb of the sound in <paramref name="send"/>: eight echoes that feed each other and grow duller.</summary>
    /// <param name="seconds">The time until the reverb is silent.</param>
    /// <param name="bright">The frequency in Hz above which the echoes grow duller.</param>
    public void AddReverb(Tape send, float seconds, float bright)
    {
        float[][] echoes = [.. _echoLags.Select(_ => new float[EchoSize])], blurs = [.. _blurLags.Select(_ => new float[BlurSize])];
        float[] echoGains = [.. _echoLags.Select(lag => MathF.Pow(10, -3 * lag / (seconds * Rate)))], heard = new float[8], lows = new float[2];
        float damping = MathF.Exp(-MathF.Tau * bright / Rate), lowCut = MathF.Tau * 180 / Rate;
        int early = loop ? Math.Min(length, (int)(seconds * 1.2f * Rate)) : 0; // a loop starts with the reverb of its end
        double step = LoopAngle(.7), cos = Math.Cos(step), sin = Math.Sin(step), x = Math.Cos(step * early), y = -Math.Sin(step * early);
        for (int i = -early; i < length; i++)
        {
            (x, y) = (x * cos - y * sin, x * sin + y * cos);
            float sum = 0, sway = 14 * (float)x, swing = 14 * (float)y; // the lags change slowly, because constant ones would hum
            for (int e = 0; e < 8; e++)
            {
                float lag = _echoLags[e] - 15 + ((e & 1) == 0 ? sway : swing) * ((e & 2) - 1);
                sum += heard[e] = SampleBefore(echoes[e], i, lag) * echoGains[e] * (1 - damping) + heard[e] * damping;
            }
            for (int side = 0; side < 2; side++)
            {
                float sound = (side == 0 ? send.Left : send.Right)[i < 0 ? i + length : i];
                sound -= lows[side] += lowCut * (sound - lows[side]);
                for (int b = side * 4; b < side * 4 + 4; b++)
                    sound = Diffuse(blurs[b], i, _blurLags[b], sound);
                for (int e = side; e < 8; e += 2)
                    echoes[e][i & (EchoSize - 1)] = sound * .5f + heard[e] - sum * .25f;
            }
            if (i >= 0)
            {
                Left[i] = Left[i] + heard[0] - heard[2] + heard[4] - heard[6];
                Right[i] = Right[i] + heard[1] - heard[3] + heard[5] - heard[7];
            }
        }
    }

    /// <summary>Spreads a sound over time without changing its timbre: an all-pass filter.</summary>
    static float Diffuse(float[] past, int now, int lag, float sound)
    {
        float through = past[(now - lag) & (BlurSize - 1)] - .65f * sound;
        past[now & (BlurSize - 1)] = sound + .65f * through;
        return through;
    }
}
