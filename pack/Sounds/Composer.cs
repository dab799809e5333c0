using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Writes the chords and notes of a piece, part by part.</summary>
sealed partial class Composer(Piece piece)
{
    const double BeatTolerance = 1e-6; // beats; times that are closer together count as the same

    public void Add(Part part)
    {
        double from = piece.TotalBeats;
        if (part.Lines.TryGetValue(Part.Chords, out var chords))
            Try(chords, () => AddChords(chords.Text));
        foreach (var seat in piece.Band)
            if (part.Lines.TryGetValue(seat.Name, out var line))
                Try(line, () => PlayLine(seat, line, part, from));
    }

    static void Try(RecipeLine line, Action read)
    {
        try
        {
            read();
        }
        catch (FormatException fault)
        {
            throw new RecipeFault(line.Number, fault.Message);
        }
    }

    void AddChords(string text)
    {
        foreach (string bar in text.Split('|'))
        {
            foreach (var mark in Mark.Divide(bar, piece.TotalBeats, piece.BeatsPerBar))
                piece.Chords.Add((mark.Beat, new Chord(mark.Text, piece.Key)));
            piece.TotalBeats += piece.BeatsPerBar;
        }
    }

    void PlayLine(Seat seat, RecipeLine line, Part part, double from)
    {
        if (line.Text == "~")
        {
            HoldChords(seat, line.Number, part.Loud, from);
            return;
        }
        string text = line.Text;
        int shift = 0;
        if (Same().Match(text) is { Success: true } same) // "=lead-2" copies the line of the lead, two steps lower
        {
            string other = same.Groups[1].Value;
            text = part.Lines.TryGetValue(other, out var theirs) ? theirs.Text : throw new FormatException($"\"{other}\" plays nothing here");
            _ = int.TryParse(same.Groups[2].Value, out shift);
        }
        string[] bars = text.Split('|');
        int bar = 0;
        for (double beat = from; beat < piece.TotalBeats; beat += piece.BeatsPerBar, bar++) // a line shorter than its part starts over
            foreach (var mark in Mark.Divide(bars[bar % bars.Length], beat, piece.BeatsPerBar))
                if (mark.Text == "-")
                    LengthenNotes(seat, mark);
                else
                    PlayMark(seat, mark, shift, part.Loud, line.Number);
    }

    /// <summary>Holds the chords like a string section: a note that the next chord shares sounds on instead of being struck again.</summary>
    void HoldChords(Seat seat, int line, float loud, double from)
    {
        for (int i = piece.ChordAt(from); i < piece.Chords.Count; i++)
        {
            double beat = piece.Chords[i].Beat, end = i + 1 < piece.Chords.Count ? piece.Chords[i + 1].Beat : piece.TotalBeats;
            var mark = new Mark("*", beat, end - beat);
            float strength = Strength(mark, "", loud);
            foreach (int pitch in GetChordPitches(seat, i).Select(pitch => pitch + 12 * seat.Octave))
            {
                int held = seat.Notes.FindIndex(note => note.Pitch == pitch && note.Beats < 2 * piece.BeatsPerBar && EndsAt(note, beat));
                if (held >= 0)
                    seat.Notes[held] = seat.Notes[held] with { Beats = seat.Notes[held].Beats + mark.Beats };
                else
                    seat.Notes.Add(new Note(beat, mark.Beats, pitch, strength, line));
            }
        }
    }

    /// <summary>Lengthens the notes that end where a mark starts.</summary>
    static void LengthenNotes(Seat seat, Mark mark)
    {
        for (int i = seat.Notes.Count - 1; i >= 0 && EndsAt(seat.Notes[i], mark.Beat); i--)
            seat.Notes[i] = seat.Notes[i] with { Beats = seat.Notes[i].Beats + mark.Beats };
    }

    static bool EndsAt(Note note, double beat) => Math.Abs(note.Beat + note.Beats - beat) < BeatTolerance;

    void PlayMark(Seat seat, Mark mark, int shift, float loud, int line)
    {
        var sign = Sign().Match(mark.Text);
        if (!sign.Success)
            throw new FormatException($"there is no mark \"{mark.Text}\"");
        string sharp = sign.Groups[1].Value, what = sign.Groups[2].Value, accent = sign.Groups[4].Value;
        int octave = seat.Octave + sign.Groups[3].Value.Sum(letter => letter == '\'' ? 1 : -1);
        float strength = Strength(mark, what + accent, loud);
        int[] pitches = what[0] is >= '1' and <= '7' ? [piece.Key.Pitch(sharp + what, shift)] : Pitches(seat, what[0], piece.ChordAt(mark.Beat));
        if (pitches.Length == 0)
            seat.Notes.Add(new Note(mark.Beat, mark.Beats, 0, strength, line));
        foreach (int pitch in pitches)
            seat.Notes.Add(new Note(mark.Beat, mark.Beats, pitch + 12 * octave, strength, line));
    }

    /// <summary>Returns the pitches that a letter stands for in a chord; none for percussion.</summary>
    int[] Pitches(Seat seat, char what, int at)
    {
        var chord = piece.Chords[at].Chord;
        switch (what)
        {
            case 'x' or 'X' or 'o':
                return [];
            case 'R':
                return [chord.Bass];
            case 'T' or 'F': // the third or fifth above the bass
                return [chord.Bass + 1 + (chord.Tones[what == 'T' ? 1 : 2] + 59 - chord.Bass) % 12];
            case '*':
                return GetChordPitches(seat, at);
            default: // the chord's voices from below; after the highest they go on an octave higher
                int[] places = GetChordPitches(seat, at);
                var (higher, voice) = Math.DivRem(what - 'a', places.Length);
                return [places[voice] + 12 * higher];
        }
    }

    /// <summary>Returns the pitches at which a musician plays a chord. They depend on the chord before, so all earlier chords are placed first.</summary>
    int[] GetChordPitches(Seat seat, int at)
    {
        for (int i = seat.ChordPitches.Count; i <= at; i++)
        {
            int[] place = piece.Chords[i].Chord.ChoosePitches(seat.Voices, seat.Range, i > 0 ? seat.ChordPitches[i - 1] : [], i > 0 ? piece.Chords[i - 1].Chord.Bass : 0);
            seat.ChordPitches.Add(place.Length > 0 ? place : throw new FormatException($"{seat.Voices} voices have no room in this range"));
        }
        return seat.ChordPitches[at];
    }

    /// <summary>Returns how hard a note is played: hardest on the first beat, and rising and falling over every four bars.</summary>
    float Strength(Mark mark, string accent, float loud)
    {
        double inBar = mark.Beat % piece.BeatsPerBar;
        float beat = inBar < .01 ? .07f : Math.Abs(inBar - piece.BeatsPerBar / 2) < .01 ? .04f : inBar % 1 < .01 ? 0 : -.06f;
        float breath = .06f * Wave.Sine(mark.Beat / piece.BeatsPerBar % 4 / 8);
        float asked = accent.EndsWith('!') || accent.StartsWith('X') ? .17f : accent.EndsWith('?') || accent.StartsWith('o') ? -.17f : 0;
        return .66f + loud + beat + breath + asked;
    }

    [GeneratedRegex(@"^=(\w+?)([+-]\d+)?$")]
    private static partial Regex Same();

    [GeneratedRegex(@"^([#b]?)([1-7a-hRTFxXo*])([',]*)([!?]?)$")]
    private static partial Regex Sign();
}
