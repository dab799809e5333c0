namespace Gloamhold.Engine;

/// <summary>A colour to calculate with, each value from 0 to 255.</summary>
readonly record struct Tint(float R, float G, float B)
{
    public static Tint operator *(Tint light, float by) => new(light.R * by, light.G * by, light.B * by);
    public static Tint operator +(Tint a, Tint b) => new(a.R + b.R, a.G + b.G, a.B + b.B);
    public Tint ToWhite(float part) => new(R + (255 - R) * part, G + (255 - G) * part, B + (255 - B) * part);
}
