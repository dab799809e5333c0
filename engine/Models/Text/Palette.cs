/*
 * Holds the named colours with their gloss and turns the colour words of model lines into paints.
 * The static Read fills the table once from a text of name and value pairs; Has and Find serve the
 * "tint" lines, and the other Read makes a paint through Shade, with a model's tints laid over the
 * table.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The named colours of all models. "steel c8d4ea*.9" defines a colour and its gloss.</summary>
sealed class Palette
{
    static readonly Vector3 _light = new(1, .97f, .88f), _dark = new(.16f, .09f, .26f);

    readonly Dictionary<string, (Vector3 Colour, float Gloss)> _colours = [];

    public static Palette Read(string file, string text, Action<ModelFault> fault)
    {
        var palette = new Palette();
        string[] lines = text.Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            string[] words = lines[i].Split('#')[0].Split((char[])[' ', '\r'], StringSplitOptions.RemoveEmptyEntries);
            for (int w = 0; w < words.Length; w += 2)
            {
                // A name without a value gets an empty one, which fails the length check and is
                // reported like a bad colour.
                string[] value = words.ElementAtOrDefault(w + 1)?.Split('*') ?? [""];
                float gloss = 0;
                if (value[0].Length == 6 && Colour.TryParse(value[0], out var colour) && (value.Length == 1 || AssetNumber.TryRead(value[1], out gloss)))
                {
                    // The first definition of a name stays; a second one is only reported.
                    if (!palette._colours.TryAdd(words[w], (ToVector(colour), gloss)))
                        fault(new(file, i + 1, $"the colour \"{words[w]}\" stands twice"));
                }
                else
                    fault(new(file, i + 1, $"\"{words[w]}\" needs a colour such as c8d4ea or c8d4ea*.9"));
            }
        }
        return palette;
    }

    public bool Has(string name) => _colours.ContainsKey(name);

    /// <summary>Returns a colour by its name or six hexadecimal digits, or null if there is none.</summary>
    public Vector3? Find(string colour) => _colours.TryGetValue(colour, out var named) ? named.Colour
        : colour.Length == 6 && Colour.TryParse(colour, out var read) ? ToVector(read) : null;

    /// <summary>Reads a paint: "+" lighter, "-" darker, "a&gt;b" from foot to top, "!" glows, "~" glows a little. Returns null if a name is unknown.</summary>
    public Paint? Read(string text, IReadOnlyDictionary<string, Vector3> tints)
    {
        // The glow mark counts for the whole paint and must stand at its end. "steel>moss+~" runs
        // from steel to a lighter moss with a glow of .35, and takes its gloss from the foot.
        float glow = text.EndsWith('!') ? 1 : text.EndsWith('~') ? .35f : 0;
        string[] ends = text.TrimEnd('!', '~').Split('>');
        if (ends.Length > 2 || Shade(ends[0], tints) is not { } foot || Shade(ends[^1], tints) is not { } top)
            return null;
        return new(foot.Colour, top.Colour, foot.Gloss, glow);
    }

    (Vector3 Colour, float Gloss)? Shade(string text, IReadOnlyDictionary<string, Vector3> tints)
    {
        string name = text.TrimEnd('+', '-');
        if (!_colours.TryGetValue(name, out var found))
            return null;
        // A tint replaces the colour before shading, so "moss+" is a lighter shade of the tint.
        // The gloss remains that of the palette.
        var colour = tints.GetValueOrDefault(name, found.Colour);
        // Opposite signs cancel out. Each step covers a part of the way that is left, so "--" goes
        // 1 - .72 * .72, about 48%, towards _dark and can't overshoot.
        int steps = text.AsSpan(name.Length).Count('+') - text.AsSpan(name.Length).Count('-');
        for (int i = 0; i < Math.Abs(steps); i++)
            colour = steps > 0 ? Vector3.Lerp(colour, _light, .24f) : Vector3.Lerp(colour, _dark, .28f);
        return (colour, found.Gloss);
    }

    static Vector3 ToVector(Colour colour) => new Vector3(colour.R, colour.G, colour.B) / 255;
}
