namespace Gloamhold.Pack;

/// <summary>One layer of a sound: a source and the settings that shape it. An instrument or effect plays all its timbres together. docs/sounds.md explains the settings.</summary>
sealed class Timbre
{
    /// <summary>The three formants of each vowel, in Hz.</summary>
    static readonly Dictionary<string, float[]> _vowels = new()
    {
        ["a"] = [720, 1200, 2600],
        ["e"] = [500, 1850, 2500],
        ["i"] = [290, 2250, 3000],
        ["o"] = [460, 820, 2500],
        ["u"] = [310, 750, 2300],
    };

    // The source: one of a wave, modes, a string, or noise.
    public readonly string Source;
    public readonly Wave? Wave;
    public readonly StruckSounds.Mode[] Modes;
    public readonly Glide? Rate; // crackles a second, for noise
    public readonly Glide? Index; // strength of the modulator, for waves
    public readonly float Ratio, Ring, Hard, Spot, Rough;

    // Pitch.
    public readonly Glide Pitch;
    public readonly (float Rate, float Depth, float Delay) Vibrato;
    public readonly (float From, float Seconds) Scoop;
    public readonly float[] Tune;

    // Filters, envelope and tremolo.
    public readonly Glide? LowPass, HighPass, BandPass;
    public readonly Glide Size;
    public readonly Glide[] Formants;
    public readonly float Q, Drive;
    public readonly float Length, Attack, Decay, Sustain, Release;
    public readonly (float Rate, float Depth) Tremolo;

    // Volume, place, voices and repeats.
    public readonly float Volume, Pan, At, Gap;
    public readonly (int Voices, float Cents, float Width) Many;
    public readonly (int Times, float HalfTones, float Decibels) Again;

    /// <summary>The gain that makes all timbres equally loud before their own volume; 0 until the timbre is first played.</summary>
    public float LoudnessGain;

    public Timbre(RecipeLine line)
    {
        var settings = new Settings(line);
        Source = settings.Word(0, "source");
        Modes = StruckSounds.Modes(Source);
        if (Source is not ("noise" or "pluck") && Modes.Length == 0)
            Wave = GetWave(line, settings.Text("harm", Source));
        Rate = settings.Glide("rate");
        Index = settings.Glide("fm");
        Ratio = settings.Number("ratio", 2);
        bool rings = Modes.Length > 0 || Source == "pluck";
        Ring = settings.Number("ring", rings ? .5f : 0);
        Hard = settings.Number("hard", .5f);
        Spot = settings.Number("spot", .21f);
        Rough = settings.Number("rough", 0);

        Pitch = settings.Glide("f") ?? new Glide("1");
        float[] vibrato = settings.Numbers("vib", 0, 0, 0), scoop = settings.Numbers("scoop", 0, .06f);
        Vibrato = (vibrato[0], vibrato[1], vibrato[2]);
        Scoop = (scoop[0], scoop[1]);
        Tune = settings.Values("tune", ',', note => note == "-" ? 0 : Glide.ReadPoint(note));

        LowPass = settings.Glide("lp");
        HighPass = settings.Glide("hp");
        BandPass = settings.Glide("bp");
        Q = settings.Number("q", .7f);
        Size = settings.Glide("size") ?? new Glide("1");
        float[][] vowels = settings.Values("vowel", '>', name => _vowels.TryGetValue(name, out float[]? tones) ? tones : throw new FormatException());
        Formants = vowels.Length == 0 ? [] : [.. Enumerable.Range(0, 3).Select(tone => new Glide(string.Join('>', vowels.Select(vowel => vowel[tone]))))];
        Drive = settings.Number("drive", 0);

        bool speaks = Formants.Length > 0; // sounds with a vowel are held for a while and then fade
        Length = settings.Number("len", Ring > 0 ? Ring : .2f);
        Attack = settings.Number("a", .002f);
        Sustain = settings.Number("s", speaks ? .7f : 0);
        Release = settings.Number("r", speaks ? Length * .4f : Ring > 0 ? 0 : .02f);
        Decay = settings.Number("d", speaks ? Length * .4f : Sustain > 0 ? .1f : 0);
        float[] tremolo = settings.Numbers("trem", 0, 0);
        Tremolo = (tremolo[0], tremolo[1]);

        Volume = settings.Number("vol", 0);
        Pan = settings.Number("pan", 0);
        At = settings.Number("at", 0);
        Gap = settings.Number("gap", .1f);
        float[] many = settings.Numbers("many", 1, 10, .6f), again = settings.Numbers("again", 0, 0, 0);
        Many = ((int)many[0], many[1], many[2]);
        Again = ((int)again[0], again[1], again[2]);
        settings.CheckAllRead();
    }

    /// <summary>How often the timbre sounds: once and for each repeat, or for each note of its tune.</summary>
    public int Times => Math.Max(Tune.Length, Again.Times + 1);

    /// <summary>When the last repeat is over, in seconds.</summary>
    public float End => At + (Times - 1) * Gap + Length + Release;

    public static Timbre[] Read(Recipe recipe) => [.. recipe.Body.Select(line => new Timbre(line))];

    static Wave GetWave(RecipeLine line, string name)
    {
        try
        {
            return Wave.Get(name);
        }
        catch (FormatException)
        {
            throw new RecipeFault(line.Number, $"there is no source \"{name}\"");
        }
    }
}
