namespace Gloamhold.Pack;

/// <summary>A musician's seat in the band: the instrument, how it is played and placed, and its notes.</summary>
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
        Octave = settings.WholeNumber("oct", 0);
        Voices = settings.WholeNumber("voices", 3);
        float[] range = settings.Numbers("range", 55, 74);
        Range = (range[0], range[1]);
        settings.CheckAllRead();
    }

    public string Name { get; }
    public string Instrument { get; }

    /// <summary>The volume in decibels, relative to the lead.</summary>
    public float Volume { get; }
    public float Pan { get; }
    public float Room { get; }
    public float Chorus { get; }

    /// <summary>The share of its length for which a note is held; .7 is staccato.</summary>
    public float Short { get; }

    /// <summary>The delay of all notes, in milliseconds. <see cref="Slip"/> shifts each note at random, <see cref="Strum"/> spreads the notes of a chord.</summary>
    public float Late { get; }
    public float Slip { get; }
    public float Strum { get; }

    public int Octave { get; }

    /// <summary>The number of notes in each chord; <see cref="Range"/> holds the lowest and highest pitch as MIDI numbers.</summary>
    public int Voices { get; }
    public (float Low, float High) Range { get; }

    /// <summary>The pitches at which this musician plays each chord of the piece; empty if none are played.</summary>
    public List<int[]> ChordPitches { get; } = [];
    public List<Note> Notes { get; } = [];
}
