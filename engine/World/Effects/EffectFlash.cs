using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A light that comes with an effect and fades.</summary>
/// <param name="Seconds">The duration; infinite if the light stays until the effect is stopped.</param>
public sealed record EffectFlash(Colour Colour, float Strength, float Range, float Seconds, float Flicker, Vector3 At)
{
    /// <summary>Reads "light 40B0FF 1.2 3.6 for .15".</summary>
    internal static EffectFlash Read(ref WordReader words)
    {
        var flash = new EffectFlash(words.Colour(), Strength: words.Number(), Range: words.Number(), Seconds: float.PositiveInfinity, Flicker: 0, At: Vector3.Zero);
        while (words.HasMore)
            flash = words.NextWord() switch
            {
                "for" => flash with { Seconds = words.Number() },
                "flicker" => flash with { Flicker = words.Number() },
                "at" => flash with { At = words.Vector() },
                _ => throw words.Fault("a light knows \"for\", \"flicker\" and \"at\""),
            };
        return flash;
    }
}
