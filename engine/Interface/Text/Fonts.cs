using System.Collections.Concurrent;
using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>The game's fonts, with a cache of all letters that were used.</summary>
public sealed class Fonts
{
    readonly ConcurrentDictionary<(Face Face, int Pixels, int Character, int Outline, int Drop), Letter> _letters = [];

    readonly Lazy<SKTypeface>[] _all;

    Fonts(Func<string, byte[]?> file)
    {
        Lazy<SKTypeface> text = Font("text"), heavy = Font("digits"), title = Font("title"), chinese = Font("chinese"), heavyChinese = Font("chinese-title");
        Text = new(baselineOffset: .345f, [text, chinese]);
        Bold = new(.345f, [heavy, heavyChinese]);
        Title = new(.335f, [title, heavyChinese], digits: heavy);
        _all = [text, heavy, title, chinese, heavyChinese];

        Lazy<SKTypeface> Font(string name) => new(() =>
        {
            byte[] data = file($"fonts/{name}.ttf") ?? throw new FileNotFoundException($"The game lacks its font {name}");
            using var copy = SKData.CreateCopy(data); // without a copy the data could be garbage-collected before the font has taken hold of it
            return SKTypeface.FromData(copy) ?? throw new InvalidDataException($"The font {name} is damaged");
        });
    }

    internal Face Text { get; }
    internal Face Bold { get; }
    internal Face Title { get; }

    /// <summary>Loads the fonts from files such as "fonts/text.ttf", each when it is first needed.</summary>
    public static Fonts Load(Func<string, byte[]?> file) => new(file);

    /// <summary>Loads all fonts on another thread, because a Chinese one takes longer than a frame.</summary>
    public void LoadInBackground() => Task.Run(() => Array.ForEach(_all, static font => _ = font.Value));

    /// <summary>Returns a letter at a size in pixels.</summary>
    /// <param name="outline">The outline's width in quarter pixels; 0 is the letter itself.</param>
    /// <param name="drop">How many pixels the outline reaches further down.</param>
    internal Letter Letter(Face face, int pixels, int character, int outline = 0, int drop = 0) =>
        _letters.GetOrAdd((face, pixels, character, outline, drop), static key => new(key.Face.Font(key.Character, key.Pixels), key.Character, key.Outline / 4f, key.Drop));
}
