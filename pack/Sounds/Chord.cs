using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>A chord of a key, written as a Roman numeral: "ii7", "bVI", "V7sus4", or "V/7" with step 7 in the bass.</summary>
sealed partial class Chord
{
    static readonly string[] _numerals = ["I", "II", "III", "IV", "V", "VI", "VII"];

    public Chord(string text, MusicKey key)
    {
        var match = Form().Match(text);
        if (!match.Success)
            throw new FormatException($"there is no chord \"{text}\"");
        string sharp = match.Groups[1].Value, numeral = match.Groups[2].Value, fifth = match.Groups[3].Value;
        string seventh = match.Groups[4].Value, sus = match.Groups[5].Value, bass = match.Groups[6].Value;

        int root = key.Pitch(sharp + (Array.IndexOf(_numerals, numeral.ToUpperInvariant()) + 1));
        List<int> tones =
        [
            0,
            sus switch { "sus4" => 5, "sus2" => 2, _ => char.IsUpper(numeral[0]) ? 4 : 3 },
            fifth switch { "o" => 6, "+" => 8, _ => 7 },
        ];
        if (seventh.Length > 0)
            tones.Add(seventh switch { "6" => 9, "M7" => 11, _ => fifth == "o" ? 9 : 10 });
        Tones = [.. tones.Select(tone => (root + tone) % 12)];
        Bass = 33 + ((bass.Length == 0 ? root : key.Pitch(bass)) + 3) % 12;
    }

    /// <summary>The pitch classes of the chord from the root up: 0 is C, 11 is B.</summary>
    public int[] Tones { get; }

    /// <summary>The bass note as a MIDI number, from 33 (A1) to 44 (G#2).</summary>
    public int Bass { get; }

    /// <summary>Returns a pitch for each voice within a range, so that the voices move smoothly from the chord before; empty if the range is too small.</summary>
    public int[] ChoosePitches(int voices, (float Low, float High) range, int[] before, int bassBefore)
    {
        int[] best = [];
        float least = float.MaxValue;
        Try([], (int)range.Low);
        return best;

        void Try(int[] chosen, int from)
        {
            if (chosen.Length == voices)
            {
                float cost = RatePitches(chosen, (range.Low + range.High) / 2, before, bassBefore);
                if (cost < least)
                    (least, best) = (cost, chosen);
                return;
            }
            for (int pitch = from; pitch <= range.High; pitch++)
                if (Tones.Contains(pitch % 12))
                    Try([.. chosen, pitch], pitch + 1);
        }
    }

    /// <summary>Rates the pitches for a chord; lower is better. Good voices move little, include third and seventh, keep apart, and avoid parallel fifths and octaves.</summary>
    float RatePitches(int[] now, float middle, int[] before, int bassBefore)
    {
        int[] all = [Bass, .. now], old = [bassBefore, .. before];
        float cost = MathF.Abs((float)now.Average() - middle) * .5f;
        cost += now[^1] - now[0] > 14 ? 4 : 0;
        cost += 3 * (now.Length - now.DistinctBy(pitch => pitch % 12).Count());
        for (int tone = 0; tone < Tones.Length; tone++)
            if (!all.Any(pitch => pitch % 12 == Tones[tone]))
                cost += tone == 2 ? 2 : 12; // the fifth is missed least
        for (int i = 1; i < all.Length; i++)
        {
            cost += i > 1 && all[i] - all[i - 1] < 3 ? 1.5f : 0;
            cost += i < old.Length ? MathF.Abs(all[i] - old[i]) : 0;
            for (int j = 0; j < i && i < old.Length; j++)
                cost += IsParallel(all[i], all[j], old[i], old[j]) ? 8 : 0;
        }
        return cost;
    }

    static bool IsParallel(int high, int low, int oldHigh, int oldLow) =>
        high != oldHigh && low != oldLow && (high - low) % 12 is 0 or 7 && (oldHigh - oldLow - high + low) % 12 == 0;

    [GeneratedRegex(@"^([b#]?)(VII|VI|V|IV|III|II|I)(\+|o|)(6|M7|7|)(sus4|sus2|)(?:/([b#]?[1-7]))?$", RegexOptions.IgnoreCase)]
    private static partial Regex Form();
}
