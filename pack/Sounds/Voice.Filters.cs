/*
 * Shapes a played source in place: the vowel stage runs the band-pass once for each formant and
 * sums the results, and Play then uses the same filter for the timbre's own corners. Both need
 * Play to have sized the buffers and filled _pitch, and a length that is a multiple of
 * UpdateInterval.
 */
namespace Gloamhold.Pack;

partial class Voice
{
    enum FilterKind { LowPass, BandPass, HighPass }

    /// <summary>Makes the sound speak a vowel: strengthens its three formants and weakens the rest.</summary>
    void ApplyVowel(Span<float> sound, Timbre timbre, float held)
    {
        if (timbre.Formants.Length == 0)
            return;
        Span<float> source = _source.AsSpan(0, sound.Length), part = _part.AsSpan(0, sound.Length);
        // Each formant must filter the untouched source, while sound itself collects the sum.
        sound.CopyTo(source);
        for (int tone = 0; tone < timbre.Formants.Length; tone++)
        {
            source.CopyTo(part);
            ApplyFilter(part, timbre.Formants[tone], q: 5 + 2 * tone, FilterKind.BandPass, timbre.Size, scale: 1, held);
            // The unfiltered sound is turned down to .18 once, in the first pass; the formants
            // join it at 1, .67 and .34.
            for (int i = 0; i < sound.Length; i++)
                sound[i] = sound[i] * (tone == 0 ? .18f : 1) + part[i] * (1 - .33f * tone);
        }
    }

    /// <summary>Filters the sound with a state variable filter. The corner frequency may change over time and follow the sound's pitch.</summary>
    void ApplyFilter(Span<float> sound, Glide? corner, float q, FilterKind pass, Glide? size, float scale, float held)
    {
        if (corner == null)
            return;
        float one = 0, two = 0, k = 1 / q;
        for (int i = 0; i < sound.Length; i += UpdateInterval)
        {
            // Runs from 0 to 1 while the note is held, and beyond 1 during its release.
            float way = i / (held * Rate);
            // A relative corner of 2 on a 440 Hz note gives 880 Hz; a size of 2 halves that.
            float pitch = corner.At(way) * scale * (corner.IsRelativeToPitch ? _pitch[i / UpdateInterval] : 1) / (size?.At(way) ?? 1);
            float g = MathF.Tan(MathF.PI * Math.Clamp(pitch, 20, 19000) / Rate);
            float a = 1 / (1 + g * (g + k)), b = g * a, c = g * b;
            // Weights of the input and the two states in the output; the factor k keeps the
            // band-pass peak at 1 for any q.
            var (now, first, second) = pass switch
            {
                FilterKind.LowPass => (c, b, 1 - c),
                FilterKind.BandPass => (b * k, a * k, -b * k),
                _ => (1 - b * k - c, -a * k - b, b * k + c - 1),
            };
            foreach (ref float x in sound.Slice(i, UpdateInterval))
            {
                // The states need the input after x is overwritten, and the tuple updates both
                // from their previous values.
                float old = x;
                x = now * old + first * one + second * two;
                (one, two) = ((2 * a - 1) * one + 2 * b * (old - two), 2 * b * one + ((1 - 2 * c) * two + 2 * c * old));
            }
        }
    }
}
