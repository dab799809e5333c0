namespace Gloamhold.Pack;

/// <summary>Records effects and pieces of music from their recipes. Each thread needs a studio of its own.</summary>
sealed class Studio
{
    const float CommonLoudness = -20; // LUFS; of all timbres, before their own volume

    readonly Voice _voice = new();

    /// <summary>Records one take of an effect. Takes differ a little, like two blows of one sword.</summary>
    public Tape RecordEffect(Effect effect, int take)
    {
        var noise = new Noise(effect.Name + take);
        float pitch = take == 1 ? 1 : 1 + .06f * noise.Next();
        int length = (int)(effect.Seconds * Tape.Rate);
        Tape dry = new(length, effect.Loops), room = new(length, effect.Loops), tape = new(length, effect.Loops);
        foreach (var timbre in Timbre.Read(effect.Recipe))
            AddTimbre(dry, timbre, timbre.At * (take == 1 ? 1 : 1 + .1f * noise.Next()), pitch, strength: 1, timbre.Length, pan: 0, noise);
        dry.MixInto(tape, loud: 1, room, effect.ReverbAmount);
        if (effect.ReverbAmount > 0)
            tape.AddReverb(room, effect.ReverbSeconds, bright: 5000);
        Loudness.Adjust(tape, effect.TargetLoudness, music: false);
        return tape;
    }

    /// <summary>Records a piece of music: brings each musician to the wanted loudness, and adds the same reverb to all.</summary>
    public Tape RecordMusic(Piece piece, IReadOnlyDictionary<string, Recipe> instruments)
    {
        int length = (int)Math.Round(piece.SecondsAt(piece.TotalBeats) * 500) * (Tape.Rate / 500); // a whole number of the blocks in which the loudness is adjusted
        Tape mix = new(length, loop: true), room = new(length, loop: true), track = new(length, loop: true);
        foreach (var seat in piece.Band)
        {
            RecordSeat(track, piece, seat, Timbre.Read(instruments[seat.Instrument]));
            if (seat.Chorus > 0)
                track.AddChorus(seat.Chorus);
            float loud = ToGain(CommonLoudness + seat.Volume - Loudness.MeasureMusic(track));
            track.MixInto(mix, loud, room, loud * seat.Room);
        }
        mix.AddReverb(room, piece.ReverbSeconds, piece.ReverbBrightness);
        Loudness.Adjust(mix, piece.TargetLoudness, music: true);
        return mix;
    }

    void RecordSeat(Tape track, Piece piece, Seat seat, Timbre[] timbres)
    {
        var noise = new Noise(piece.Name + seat.Name);
        double lastBeat = -1, strum = 0;
        foreach (var note in seat.Notes)
        {
            strum = note.Beat == lastBeat ? strum + seat.Strum : 0; // the notes of a chord start one after another, as if played by hand
            lastBeat = note.Beat;
            double from = piece.SecondsAt(note.Beat);
            double at = from + (seat.Late + strum + seat.Slip * (noise.Next() + noise.Next()) / 2) / 1000;
            float strength = Math.Clamp(note.Strength + .05f * noise.Next(), .15f, 1);
            float held = (float)(piece.SecondsAt(note.Beat + note.Beats * seat.Short) - from);
            float pitch = note.Pitch == 0 ? 1 : 440 * MathF.Pow(2, (note.Pitch - 69) / 12f); // percussion keeps the pitches of its timbres
            foreach (var timbre in timbres)
                AddTimbre(track, timbre, at + timbre.At, pitch, strength, note.Pitch == 0 ? timbre.Length : held, seat.Pan, noise);
        }
    }

    /// <summary>Adds a timbre to a recording, with all its repeats and all its voices side by side.</summary>
    void AddTimbre(Tape tape, Timbre timbre, double at, float pitch, float strength, float held, float pan, Noise noise)
    {
        int voices = timbre.Many.Voices;
        for (int n = 0; n < timbre.Times; n++)
        {
            float note = timbre.Tune.Length > 0 ? timbre.Tune[n] : MathF.Pow(2, n * timbre.Again.HalfTones / 12);
            for (int v = 0; v < voices && note > 0; v++)
            {
                float side = voices == 1 ? 0 : 2f * v / (voices - 1) - 1;
                float tuned = pitch * note * MathF.Pow(2, side * timbre.Many.Cents / 1200);
                if (timbre.LoudnessGain == 0)
                    timbre.LoudnessGain = MeasureGain(timbre, tuned, held);
                float loud = timbre.LoudnessGain * strength * strength * ToGain(timbre.Volume + n * timbre.Again.Decibels) / MathF.Sqrt(voices);
                tape.Add(_voice.Play(timbre, tuned, strength, held, noise), at + n * timbre.Gap, loud, pan + timbre.Pan + side * timbre.Many.Width);
            }
        }
    }

    /// <summary>Returns the gain that makes all timbres equally loud before their own volume, so that "vol=-12" means the same everywhere.</summary>
    float MeasureGain(Timbre timbre, float pitch, float held)
    {
        var test = _voice.Play(timbre, pitch, strength: 1, held, new Noise(timbre.Source));
        return ToGain(CommonLoudness - Loudness.MeasureEffect(test, test));
    }

    static float ToGain(float decibels) => MathF.Pow(10, decibels / 20);
}
