using System.Collections.Concurrent;
using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>A chain of fonts: each character comes from the first that has it.</summary>
/// <param name="middle">How far a line's baseline is below its middle, as a part of the size.</param>
/// <param name="digits">The font of numbers, if the first one's dance too much.</param>
sealed class Face(float middle, Lazy<SKTypeface>[] chain, Lazy<SKTypeface>? digits = null)
{
    readonly ConcurrentDictionary<(SKTypeface Type, int Pixels), SKFont> _fonts = [];

    public float Middle { get; } = middle;

    public SKFont Font(int character, int pixels) =>
        _fonts.GetOrAdd((TypeOf(character), pixels), static key => new(key.Type, key.Pixels) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None });

    public bool Has(int character) => chain.Any(type => type.Value.ContainsGlyph(character));

    SKTypeface TypeOf(int character)
    {
        if (digits is not null && character < 128 && "0123456789,.%+-/:".Contains((char)character))
            return digits.Value;
        for (int i = 0; i < chain.Length - 1; i++)
            if (chain[i].Value.ContainsGlyph(character))
                return chain[i].Value;
        return chain[^1].Value;
    }
}
