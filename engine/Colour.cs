/*
 * An immutable value of four bytes, so fading, tinting and blending return a new colour and leave
 * the operands as they were.
 */
using System.Globalization;

namespace Gloamhold.Engine;

/// <summary>A colour with straight (not premultiplied) alpha.</summary>
public readonly record struct Colour(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Colour White = new(255, 255, 255);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(0, 0, 0, 0);

    /// <summary>Returns the colour that is written as 0xRRGGBB.</summary>
    public static Colour Of(uint rgb, float alpha = 1) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb, (byte)(alpha * 255 + .5f));

    /// <summary>Reads "#RRGGBB", "#RRGGBBAA" or either without its "#".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Colour colour)
    {
        text = text.TrimStart('#');
        // The length is checked too, because a short number such as "fff" or one with extra
        // leading zeros also parses as hex.
        bool good = uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint hex) && text.Length is 6 or 8;
        // With eight digits the lowest byte is alpha: 11223380 gives the colour 112233 with alpha
        // 0x80. Bad text gives 0, 0, 0, 0.
        colour = !good ? default : text.Length == 6 ? Of(hex) : Of(hex >> 8) with { A = (byte)hex };
        return good;
    }

    /// <summary>
    /// Multiplies the present alpha instead of replacing it: 128 faded by .5 becomes 64.
    /// </summary>
    public Colour Fade(float alpha) => this with { A = (byte)(A * Math.Clamp(alpha, 0, 1) + .5f) };

    public Colour ScaleBrightness(float factor)
    {
        return this with { R = Part(R), G = Part(G), B = Part(B) };

        // Without the clamp, 200 * 1.5 = 300 would not fit into a byte; fractions are cut off.
        byte Part(byte value) => (byte)Math.Clamp(value * factor, 0, 255);
    }

    /// <summary>Multiplies two colours, alpha included; white changes nothing.</summary>
    public Colour Times(Colour other) => new((byte)(R * other.R / 255), (byte)(G * other.G / 255), (byte)(B * other.B / 255), (byte)(A * other.A / 255));

    public static Colour Lerp(Colour from, Colour to, float part)
    {
        return new(Mix(from.R, to.R), Mix(from.G, to.G), Mix(from.B, to.B), Mix(from.A, to.A));
        // The difference is an int, so it may be negative: from 200 to 100 at .25 gives 175.
        byte Mix(byte a, byte b) => (byte)(a + (b - a) * Math.Clamp(part, 0, 1) + .5f);
    }
}
