using System.Collections.Concurrent;
using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>A list of fonts: each character comes from the first font that has it.</summary>
/// <param name="baselineOffset">The distance from a line's middle down to its baseline, as a part of the font size.</param>
/// <param name="digits">The font for numbers, if the digits of the first font are too uneven.</param>
sealed class Face(float baselineOffset, Lazy<SKTypeface>[] chain, Lazy<SKTypeface>? digits = null)
{
    readonly ConcurrentDictionary<(SKTypeface Type, int Pixels), SKFont> _fonts = [];

    public float BaselineOffset { get; } = baselineOffset;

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
