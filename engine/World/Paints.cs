namespace Gloamhold.Engine;

public static class Paints
{
    /// <summary>A lighter or darker tone of the colour.</summary>
    public static Colour Lit(this Colour colour, float light) => colour with { R = Lit(colour.R, light), G = Lit(colour.G, light), B = Lit(colour.B, light) };

    /// <summary>Both colours multiplied, alpha too: white changes nothing.</summary>
    public static Colour Times(this Colour one, Colour other) =>
        new((byte)(one.R * other.R / 255), (byte)(one.G * other.G / 255), (byte)(one.B * other.B / 255), (byte)(one.A * other.A / 255));

    static byte Lit(byte value, float light) => (byte)Math.Clamp(value * light, 0, 255);
}
