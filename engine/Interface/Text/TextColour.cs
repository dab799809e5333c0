namespace Gloamhold.Engine;

/// <summary>Keeps text colours from data files readable on the dark background.</summary>
public static class TextColour
{
    const float MinLuminance = .38f;

    /// <summary>Lightens a colour that is too dark to read, just as far as needed: first up to its full brightness, then by adding white.</summary>
    public static Colour MakeReadable(this Colour colour)
    {
        if (Luminance(colour) >= MinLuminance)
            return colour;
        int most = Math.Max(colour.R, Math.Max(colour.G, colour.B));
        var bright = most == 0 ? colour : new Colour(Full(colour.R), Full(colour.G), Full(colour.B), colour.A);
        bool enough = Luminance(bright) >= MinLuminance;
        var (from, to) = enough ? (colour, bright) : (bright, Colour.White with { A = colour.A });
        float low = 0, high = 1;
        for (int step = 0; step < 8; step++)
        {
            float half = (low + high) / 2;
            if (Luminance(Colour.Lerp(from, to, half)) >= MinLuminance)
                high = half;
            else
                low = half;
        }
        return Colour.Lerp(from, to, high);

        byte Full(byte part) => (byte)(part * 255 / most);
    }

    static float Luminance(Colour colour) => .2126f * Linear(colour.R) + .7152f * Linear(colour.G) + .0722f * Linear(colour.B);

    static float Linear(byte part)
    {
        float x = part / 255f;
        return x <= .04f ? x / 12.92f : MathF.Pow((x + .055f) / 1.055f, 2.4f);
    }
}
