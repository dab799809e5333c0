using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The look of a dungeon region: the colours and models of its blocks, its light and its fog.</summary>
public sealed class Biome
{
    delegate void Setting(Biome biome, ref WordReader words);

    static readonly Dictionary<string, Setting> _settings = new()
    {
        ["floor"] = (b, ref w) => (b.DarkestFloor, b.LightestFloor) = (w.Colour(), w.Colour()),
        ["wall"] = (b, ref w) => b.Wall = w.Colour(),
        ["cap"] = (b, ref w) => b.Cap = w.Colour(),
        ["fog"] = (b, ref w) => b.Fog = w.Colour(),
        ["haze"] = (b, ref w) => b.Haze = w.Colour(),
        ["torch"] = (b, ref w) => b.Torch = w.Colour(),
        ["lantern"] = (b, ref w) => b.Lantern = w.Colour(),
        ["seams"] = (b, ref w) => b.SeamGlow = w.Colour(),
        ["sun"] = (b, ref w) => b.Sun = LinearLight(w.Colour(), w.Number()),
        ["sky"] = (b, ref w) => b.Sky = LinearLight(w.Colour(), w.Number()),
        ["ground"] = (b, ref w) => b.Ground = LinearLight(w.Colour(), w.Number()),
        ["lamps"] = (b, ref w) => b.LampStrength = w.Number(),
        ["gloss"] = (b, ref w) => b.Gloss = w.Number(),
        ["paint"] = (b, ref w) =>
        {
            while (w.HasMore)
                b._paint += $" {w.NextWord()} {w.NextWord()}";
        },
    };

    string _paint = "";
    Lazy<BlockModels>? _loadedModels;

    static Biome()
    {
        foreach (string use in BlockModels.Uses)
            _settings[use] = (b, ref w) =>
            {
                while (w.HasMore)
                    b.BlockModels.Add(use, w.NextWord().ToString(), w.HasMore ? (int)w.Number() : 1);
            };
    }

    /// <summary>The models of the region's blocks. Without a model for tiles, plain stones and bricks are drawn.</summary>
    public BlockModels BlockModels { get; } = new();

    /// <summary>The recolouring of the region's models, as text: the colours of floor, wall and cap, and those after "paint".</summary>
    public string ModelTint => $"floor {Hex(Colour.Lerp(DarkestFloor, LightestFloor, .6f))} wall {Hex(Wall)} cap {Hex(Cap)}{_paint}";

    /// <summary>The block models with their geometry, built at the first use; null if the region has no models.</summary>
    internal BlockModels? LoadedModels => _loadedModels?.Value;

    public required string Name { get; init; }
    public Colour DarkestFloor { get; private set; }
    public Colour LightestFloor { get; private set; }
    public Colour Wall { get; private set; }
    public Colour Cap { get; private set; }
    public Colour Fog { get; private set; }

    /// <summary>The colour of the distance, as in the background of fights.</summary>
    public Colour Haze { get; private set; }

    public Colour Torch { get; private set; }
    public Colour Lantern { get; private set; }

    /// <summary>The colour of glowing seams between the tiles; null for dark seams.</summary>
    public Colour? SeamGlow { get; private set; }

    public Vector3 Sun { get; private set; }
    public Vector3 Sky { get; private set; }
    public Vector3 Ground { get; private set; }

    /// <summary>The factor for the light of all lamps; a bright floor needs less.</summary>
    public float LampStrength { get; private set; } = 1;

    /// <summary>How much the floor shines, from 0 to 1.</summary>
    public float Gloss { get; private set; }

    /// <summary>Sets the library that has the block models.</summary>
    internal void SetModelLibrary(ModelLibrary models)
    {
        if (BlockModels["tile"].Count > 0)
            _loadedModels = new(() =>
            {
                BlockModels.Bake(models, ModelTint, Gloss);
                return BlockModels;
            });
    }

    static string Hex(Colour colour) => $"{colour.R:x2}{colour.G:x2}{colour.B:x2}";

    /// <summary>Reads the biomes of a text, by name.</summary>
    /// <exception cref="TextFault">A line is wrong.</exception>
    public static IReadOnlyDictionary<string, Biome> Read(string text)
    {
        var biomes = new Dictionary<string, Biome>();
        Biome? biome = null;
        foreach (var (line, indented, content) in WordReader.LinesOf(text))
        {
            var words = new WordReader(content, line);
            string key = words.NextWord().ToString();
            if (!indented && key == "biome")
            {
                biome = new() { Name = words.NextWord().ToString() };
                biomes[biome.Name] = biome;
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

    /// <summary>Converts a colour to linear light, as the shaders use it.</summary>
    public static Vector3 LinearLight(Colour colour, float strength = 1)
    {
        var share = new Vector3(colour.R, colour.G, colour.B) / 255;
        return share * share * strength;
    }
}
