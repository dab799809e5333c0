using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>The colour scheme of a window's panels, cards and tabs. All schemes are equally bright, so that texts are readable on each.</summary>
public enum Mood
{
    Night,
    Ember,
    Teal,
    Moss,
    Plum,
    Wine,
    Earth,
}

static class Moods
{
    const int Steps = 12; // in the search for the right lightness; more would make no visible difference

    // the hue in degrees, and the saturation relative to the default scheme
    static readonly (float Hue, float Strength)[] _schemes = [(0, 0), (12, .95f), (190, 1.1f), (150, .8f), (284, 1), (332, 1), (36, .7f)];

    /// <summary>Converts a colour of the default scheme to this scheme, without changing its brightness.</summary>
    public static SKColor Recolour(this Mood mood, SKColor colour)
    {
        if (mood == Mood.Night)
            return colour;
        var (hue, strength) = _schemes[(int)mood];
        colour.ToHsl(out _, out float colourful, out _);
        float wanted = Brightness(colour), dark = 0, light = 100;
        for (int i = 0; i < Steps; i++)
        {
            float middle = (dark + light) / 2;
            if (Brightness(At(middle)) < wanted)
                dark = middle;
            else
                light = middle;
        }
        return At(dark);

        SKColor At(float lightness) => SKColor.FromHsl(hue, MathF.Min(100, colourful * strength), lightness, colour.Alpha);
    }

    static float Brightness(SKColor colour) => .2126f * Linear(colour.Red) + .7152f * Linear(colour.Green) + .0722f * Linear(colour.Blue);

    static float Linear(byte part) => MathF.Pow(part / 255f, 2.2f);
}
