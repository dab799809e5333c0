namespace Gloamhold.Pack;

/// <summary>Plays one timbre once, in mono: the source, then vowel, filters, drive and envelope.</summary>
sealed partial class Voice
{
    const int Rate = Tape.Rate;
    const int UpdateInterval = 64; // samples between two updates of pitch, filters and volume

    float[] _sound = [], _source = [], _part = [];
    float[] _pitch = []; // Hz; one value for each step, and one more

    /// <summary>Returns the sound of a note that is held for some seconds. It is valid until the next call.</summary>
    public Span<float> Play(Timbre timbre, float pitch, float strength, float held, Noise noise)
    {
        float seconds = SoundLength(timbre, held);
        int steps = (int)(seconds * Rate / UpdateInterval) + 1, count = steps * UpdateInterval;
        if (_sound.Length < count)
        {
            (_sound, _source, _part) = (new float[count * 2], new float[count * 2], new float[count * 2]);
            _pitch = new float[steps * 2 + 1];
        }
        var sound = _sound.AsSpan(0, count);
        sound.Clear();
        CalculatePitches(timbre, pitch, steps, held, noise);
        if (timbre.Modes.Length > 0)
            PlayModes(sound, timbre, strength, noise);
        else if (timbre.Wave is { } wave)
            PlayWave(sound, timbre, wave.CycleFor(HighestPitch(steps)), strength, held, noise);
        else if (timbre.Source == "pluck")
            PlayString(sound, timbre, strength, noise);
        else
            PlayNoise(sound, timbre, noise);
        ApplyVowel(sound, timbre, held);
        ApplyFilter(sound, timbre.BandPass, timbre.Q, FilterKind.BandPass, size: null, scale: 1, held);
        ApplyFilter(sound, timbre.HighPass, timbre.Q, FilterKind.HighPass, size: null, scale: 1, held);
        ApplyFilter(sound, timbre.LowPass, timbre.Q, FilterKind.LowPass, size: null, scale: .35f + .65f * strength, held); // soft notes are darker
        ApplyEnvelope(sound, timbre, held, seconds);
        return sound;
    }

    static float SoundLength(Timbre timbre, float held)
    {
        if (timbre.Ring == 0)
            return held + timbre.Release;
        return timbre.Release > 0 ? MathF.Min(timbre.Ring, held + timbre.Release) : timbre.Ring;
    }

    /// <summary>Calculates the pitch at each step: a little out of tune, with a scoop at the start and then vibrato.</summary>
    void CalculatePitches(Timbre timbre, float pitch, int steps, float held, Noise noise)
    {
        float drift = .03f * noise.Next(), turn = noise.Next(), pace = timbre.Vibrato.Rate * (1 + .08f * noise.Next());
        for (int i = 0; i <= steps; i++)
        {
            float time = i * UpdateInterval / (float)Rate, grown = Math.Clamp((time - timbre.Vibrato.Delay) * 4, 0, 1);
            float scoop = timbre.Scoop.From * MathF.Max(0, 1 - time / timbre.Scoop.Seconds);
            float halfTones = drift + scoop + timbre.Vibrato.Depth * grown * Wave.Sine(turn + time * pace);
            _pitch[i] = pitch * timbre.Pitch.At(time / held) * MathF.Pow(2, halfTones / 12);
        }
    }

    float HighestPitch(int steps)
    {
        float highest = _pitch[0];
        foreach (float pitch in _pitch.AsSpan(0, steps))
            highest = MathF.Max(highest, pitch);
        return highest;
    }

    static void ApplyEnvelope(Span<float> sound, Timbre timbre, float held, float seconds)
    {
        float loud = 0;
        for (int i = 0; i < sound.Length; i += UpdateInterval)
        {
            float next = EnvelopeAt(timbre, (i + UpdateInterval) / (float)Rate, held, seconds), slope = (next - loud) / UpdateInterval;
            foreach (ref float x in sound.Slice(i, UpdateInterval))
            {
                loud += slope;
                x = (timbre.Drive > 0 ? MathF.Tanh(x * (1 + timbre.Drive * 4)) : x) * loud;
            }
        }
    }

    /// <summary>Returns the volume at a time, the envelope. Without a sustain, sounds fade over their whole length; struck ones fade by themselves.</summary>
    static float EnvelopeAt(Timbre timbre, float time, float held, float seconds)
    {
        float rise = MathF.Min(1, time / timbre.Attack);
        float end = Math.Clamp((seconds - time) / MathF.Min(.01f, seconds * .2f), 0, 1);
        float decay = timbre.Decay > 0 ? timbre.Decay : held - timbre.Attack;
        float rest = MathF.Max(0, 1 - MathF.Max(0, MathF.Min(time, held) - timbre.Attack) / decay);
        float body = timbre.Ring > 0 ? 1 : timbre.Sustain + (1 - timbre.Sustain) * rest * rest * MathF.Sqrt(rest);
        float loudnessLeft = time > held && timbre.Release > 0 ? MathF.Max(0, 1 - (time - held) / timbre.Release) : 1;
        float tremolo = 1 - timbre.Tremolo.Depth * (.5f + .5f * Wave.Sine(timbre.Tremolo.Rate * time));
        return body * loudnessLeft * loudnessLeft * rise * rise * (3 - 2 * rise) * end * tremolo;
    }
}
