using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A light that comes with an effect and fades.</summary>
/// <param name="Seconds">The duration; infinite if the light stays until the effect is stopped.</param>
public sealed record EffectFlash(Colour Colour, float Strength, float Range, float Seconds, float Flicker, Vector3 At)
{
    /// <summary>Reads "light 40B0FF 1.2 3.6 for .15".</summary>
    internal static EffectFlash Read(ref Words words)
    {
        var flash = new EffectFlash(words.Colour(), words.Number(), words.Number(), float.PositiveInfinity, 0, Vector3.Zero);
        while (words.More)
            flash = words.Next() switch
            {
                "for" => flash with { Seconds = words.Number() },
                "flicker" => flash with { Flicker = words.Number() },
                "at" => flash with { At = words.Place() },
                _ => throw words.Fault("a light knows \"for\", \"flicker\" and \"at\""),
            };
        return flash;
    }
}
