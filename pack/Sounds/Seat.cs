namespace Gloamhold.Pack;

/// <summary>One player of the band: the instrument, how it is placed and played, and what it has to play.</summary>
sealed class Seat
{
    public Seat(Settings settings)
    {
        Name = settings.Word(1, "player");
        Instrument = settings.Word(2, "instrument");
        Volume = settings.Number("vol", 0);
        Pan = settings.Number("pan", 0);
        Room = settings.Number("room", .3f);
        Chorus = settings.Number("chorus", 0);
        Short = settings.Number("short", 1);
        Late = settings.Number("late", 0);
        Slip = settings.Number("slip", 9);
        Strum = settings.Number("strum", 6);
        Octave = settings.Whole("oct", 0);
        Voices = settings.Whole("voices", 3);
        float[] range = settings.List("range", 55, 74);
        Range = (range[0], range[1]);
        settings.End();
    }

    public string Name { get; }
    public string Instrument { get; }

    /// <summary>Decibels against the lead.</summary>
    public float Volume { get; }
    public float Pan { get; }
    public float Room { get; }
    public float Chorus { get; }

    /// <summary>The share of its time that a note is held.</summary>
    public float Short { get; }

    /// <summary>Milliseconds: behind the beat, off it by chance, and between the notes of a chord.</summary>
    public float Late { get; }
    public float Slip { get; }
    public float Strum { get; }

    public int Octave { get; }

    /// <summary>How many notes its chords have, and between which pitches they lie.</summary>
    public int Voices { get; }
    public (float Low, float High) Range { get; }

    /// <summary>Where it lays each chord of the piece; empty if it plays no chords.</summary>
    public List<int[]> Places { get; } = [];
    public List<Note> Notes { get; } = [];
}
