using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>What a dungeon layer is made of and how its air looks.</summary>
public sealed class Biome
{
    delegate void Setting(Biome biome, ref Words words);

    static readonly Dictionary<string, Setting> _settings = new()
    {
        ["floor"] = (b, ref w) => (b.Darkest, b.Lightest) = (w.Colour(), w.Colour()),
        ["wall"] = (b, ref w) => b.Wall = w.Colour(),
        ["cap"] = (b, ref w) => b.Cap = w.Colour(),
        ["fog"] = (b, ref w) => b.Fog = w.Colour(),
        ["haze"] = (b, ref w) => b.Haze = w.Colour(),
        ["torch"] = (b, ref w) => b.Torch = w.Colour(),
        ["lantern"] = (b, ref w) => b.Lantern = w.Colour(),
        ["seams"] = (b, ref w) => b.Seams = w.Colour(),
        ["sun"] = (b, ref w) => b.Sun = Light(w.Colour(), w.Number()),
        ["sky"] = (b, ref w) => b.Sky = Light(w.Colour(), w.Number()),
        ["ground"] = (b, ref w) => b.Ground = Light(w.Colour(), w.Number()),
        ["lamps"] = (b, ref w) => b.Lamps = w.Number(),
        ["gloss"] = (b, ref w) => b.Gloss = w.Number(),
        ["paint"] = (b, ref w) =>
        {
            while (w.More)
                b._paint += $" {w.Next()} {w.Next()}";
        },
    };

    string _paint = "";
    Lazy<Clothes>? _dressed;

    static Biome()
    {
        foreach (string use in Clothes.Uses)
            _settings[use] = (b, ref w) =>
            {
                while (w.More)
                    b.Clothes.Add(use, w.Next().ToString(), w.More ? (int)w.Number() : 1);
            };
    }

    /// <summary>The models that its blocks wear; without tiles it has plain stones and bricks.</summary>
    public Clothes Clothes { get; } = new();

    /// <summary>Recolours its models: its own floor, wall and cap, and what "paint" names.</summary>
    public string Tint => $"floor {Hex(Colour.Lerp(Darkest, Lightest, .6f))} wall {Hex(Wall)} cap {Hex(Cap)}{_paint}";

    /// <summary>Its clothes as geometry, made when first asked for; null if it has none.</summary>
    internal Clothes? Dressed => _dressed?.Value;

    public required string Name { get; init; }
    public Colour Darkest { get; private set; }
    public Colour Lightest { get; private set; }
    public Colour Wall { get; private set; }
    public Colour Cap { get; private set; }
    public Colour Fog { get; private set; }

    /// <summary>What shines out of its depths where one looks far.</summary>
    public Colour Haze { get; private set; }

    public Colour Torch { get; private set; }
    public Colour Lantern { get; private set; }

    /// <summary>The glow between the tiles; without one the seams are dark.</summary>
    public Colour? Seams { get; private set; }

    public Vector3 Sun { get; private set; }
    public Vector3 Sky { get; private set; }
    public Vector3 Ground { get; private set; }

    /// <summary>Scales all lamps: a bright floor needs less.</summary>
    public float Lamps { get; private set; } = 1;

    /// <summary>How much the floor shines.</summary>
    public float Gloss { get; private set; }

    /// <summary>Says where the models of its clothes are.</summary>
    internal void Dress(ModelLibrary models)
    {
        if (Clothes["tile"].Count > 0)
            _dressed = new(() =>
            {
                Clothes.Bake(models, Tint, Gloss);
                return Clothes;
            });
    }

    static string Hex(Colour colour) => $"{colour.R:x2}{colour.G:x2}{colour.B:x2}";

    /// <summary>Reads a table of biomes.</summary>
    /// <exception cref="TextFault">A line is wrong.</exception>
    public static IReadOnlyDictionary<string, Biome> Read(string text)
    {
        var biomes = new Dictionary<string, Biome>();
        Biome? biome = null;
        foreach (var (line, indented, said) in Words.LinesOf(text))
        {
            var words = new Words(said, line);
            string key = words.Next().ToString();
            if (!indented && key == "biome")
            {
                biome = new() { Name = words.Next().ToString() };
                if (!biomes.TryAdd(biome.Name, biome))
                    throw words.Fault($"there are two biomes \"{biome.Name}\"");
            }
            else if (biome is null || !indented)
                throw words.Fault($"\"{key}\" belongs to no biome");
            else if (_settings.TryGetValue(key, out var setting))
                setting(biome, ref words);
            else
                throw words.Fault($"a biome has no \"{key}\"");
        }
        return biomes;
    }

    /// <summary>Light as the shader counts it: of a colour, so many times.</summary>
    public static Vector3 Light(Colour colour, float strength = 1)
    {
        var share = new Vector3(colour.R, colour.G, colour.B) / 255;
        return share * share * strength;
    }
}
