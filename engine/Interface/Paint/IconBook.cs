using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Gloamhold.Engine;

/// <summary>The recipes for all icons. Each is a line with flat shapes and their materials.</summary>
/// <remarks>
/// <code>
/// shield2 = cross-shield steel,gold,steel hole:sapphire        a shape of the icon package; materials for its parts, the largest first
/// coin = *disc gold ; *disc@0,0,.78 topaz ; *star@0,6,.6 gold  layers from back to front; @dx,dy,scale,degrees
/// *disc = M256 26A230 230 0 1 1 255.9 26Z                      a custom shape as SVG path data, in a square of 512
/// r2 = *coin                                                   another name for an icon
/// b-luck = *buff ; *coin@0,0,.6                                icons from lines above as layers; @dx,dy,scale
/// </code>
/// Options after the materials: open (the holes are transparent), hole:material (fills the holes), bevel:factor (wider or narrower rounded edges).
/// </remarks>
public sealed class IconBook
{
    /// <summary>The icon that shows where another one is missing.</summary>
    public const string Missing = "missing";

    readonly Dictionary<string, IconLayer[]> _icons = [];

    IconBook(string recipes, string outlines) => Hash = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(recipes + outlines)));

    public IEnumerable<string> Names => _icons.Keys;

    /// <summary>A hash of all recipes and shapes, which changes with each of them.</summary>
    internal string Hash { get; }

    public bool Has(string name) => _icons.ContainsKey(name);

    /// <summary>Reads the recipes. Faulty lines are reported and left out.</summary>
    /// <param name="outlines">A JSON object with the path data of each shape of the icon package that the recipes use, by name.</param>
    /// <param name="fault">Called with the number of each faulty line and a message.</param>
    public static IconBook Read(string recipes, string outlines, Action<int, string> fault)
    {
        var book = new IconBook(recipes, outlines);
        var shapes = JsonSerializer.Deserialize<Dictionary<string, string>>(outlines) ?? [];
        var lines = recipes.Split('\n').Select((line, i) => (Number: i + 1, Text: line.Trim())).Where(line => line.Text.Length > 0 && line.Text[0] != '#').ToArray();
        foreach (var (_, text) in lines)
            if (text[0] == '*' && text.Split('=', 2, StringSplitOptions.TrimEntries) is [var name, var path])
                shapes[name] = path;
        foreach (var (number, text) in lines)
            if (text[0] != '*')
                try
                {
                    book.Add(text, shapes);
                }
                catch (FormatException wrong)
                {
                    fault(number, wrong.Message);
                }
        return book;
    }

    void Add(string line, Dictionary<string, string> shapes)
    {
        if (line.Split('=', 2, StringSplitOptions.TrimEntries) is not [{ Length: > 0 } name, { Length: > 0 } recipe])
            throw new FormatException($"this is not \"name = recipe\": {line}");
        if (Has(name))
            throw new FormatException($"{name} stands here twice");
        _icons[name] = [.. recipe.Split(';', StringSplitOptions.TrimEntries).SelectMany(layer => layer is ['*', .. var icon] && !icon.Contains(' ') ? Layers(icon) : [IconLayer.Read(layer, shapes)])];
    }

    /// <summary>Returns all layers of the icon in "icon[@dx,dy,scale]".</summary>
    IEnumerable<IconLayer> Layers(string text)
    {
        var (icon, place) = IconLayer.ReadPlace(text);
        return _icons.TryGetValue(icon, out var layers)
            ? layers.Select(layer => layer with { X = place.X + layer.X * place.Scale, Y = place.Y + layer.Y * place.Scale, Scale = layer.Scale * place.Scale })
            : throw new FormatException($"no icon {icon} stands above this");
    }

    /// <summary>Paints an icon at a size in pixels.</summary>
    internal Picture Paint(string name, int size)
    {
        var layers = _icons[name];
        float outlineWidth = MathF.Max(1.7f, .027f * size), shadow = MathF.Max(1, .02f * size);
        return ReliefPainter.Paint(size, size, bevel: .055f * size, outlineWidth, shadow, [.. layers.Select(layer => layer.ForSize(size))], oversampling: size > 200 ? 2 : 3);
    }
}
