/*
 * Compares neighbouring notes of each melodic seat with the chords under them, and yields a fault
 * as the caller enumerates, at most one for each pair.
 */
namespace Gloamhold.Pack;

/// <summary>Finds mistakes in tunes: notes that clash with the chord, and parallels with the bass.</summary>
static class TuneCheck
{
    const int MaxBassPitch = 47; // MIDI number; notes that are this low on average are no tune

    public static IEnumerable<(int Line, string What)> FindFaults(Piece piece)
    {
        foreach (var seat in piece.Band)
        {
            // The test for an empty list must come before Average, which throws when there are no
            // notes.
            if (seat.ChordPitches.Count > 0 || seat.Notes.Count == 0 || seat.Notes.Average(note => note.Pitch) <= MaxBassPitch)
                continue;
            foreach (var (now, next) in seat.Notes.Zip(seat.Notes.Skip(1)))
                if (FindFault(piece, now, next) is { } what)
                    yield return (now.Line, $"{piece.Name}, bar {1 + (int)(now.Beat / piece.BeatsPerBar)}: {seat.Name} {what}");
        }
    }

    static string? FindFault(Piece piece, Note now, Note next)
    {
        Chord chord = piece.Chords[piece.ChordAt(now.Beat)].Chord, then = piece.Chords[piece.ChordAt(next.Beat)].Chord;
        int step = next.Pitch - now.Pitch;
        // A foreign note passes if it is off the beat, shorter than half a beat, or moves on by at
        // most two half tones in under two beats.
        bool onBeat = now.Beat % 1 == 0 && now.Beats >= .5, stepsOn = Math.Abs(step) <= 2 && now.Beats < 2;
        if (onBeat && !stepsOn && !chord.Tones.Contains(now.Pitch % 12))
            return "holds a note that is foreign to the chord, or leaps from it";

        // A remainder of 0 is a unison or octave, 7 a fifth: bass 36 to 38 under tune 67 to 69
        // gives 7 twice.
        int above = (now.Pitch - chord.Bass) % 12, thenAbove = (next.Pitch - then.Bass) % 12;
        // The product is 0 if the tune or the bass stays put, so only movement in one direction
        // counts.
        bool joined = now.Beat + now.Beats > next.Beat - .1, sameWay = step * (then.Bass - chord.Bass) > 0;
        return above is 0 or 7 && above == thenAbove && sameWay && joined ? "runs in parallel with the bass" : null;
    }
}
