namespace Gloamhold.Engine;

/// <summary>What a region's blocks wear: models by use, each with its share.</summary>
public sealed class Clothes
{
    /// <summary>What can be dressed. The mesher places the first thirteen by itself, a layer's builder the others.</summary>
    public static readonly string[] Uses =
        ["tile", "path", "loose", "slide", "deep", "edge", "side", "top", "corner", "low", "end", "against", "stage", "pillar", "landmark", "lamp", "door", "breakable", "chest", "openchest", "trap", "carrier", "pool", "drypool", "speed", "weather"];

    const int Meshed = 13;
    const string Nothing = "none", Weather = "weather"; // stands in place of a model; is made of effects

    readonly Dictionary<string, List<string>> _names = [];
    readonly Dictionary<string, BlockPiece?[]> _pieces = [];

    /// <summary>The names for a use, each as often as its share says.</summary>
    public IReadOnlyList<string> this[string use] => _names.TryGetValue(use, out var names) ? names : [];

    /// <summary>All models that it is made of.</summary>
    public IEnumerable<string> Models => _names.Where(static use => use.Key != Weather).SelectMany(static use => use.Value).Where(static name => name != Nothing).Distinct();

    internal void Add(string use, string model, int share)
    {
        if (!_names.TryGetValue(use, out var names))
            _names.Add(use, names = []);
        names.AddRange(Enumerable.Repeat(model, share));
    }

    /// <summary>Makes the geometry of all that the mesher places.</summary>
    internal void Bake(ModelLibrary models, string tint, float gloss)
    {
        foreach (string use in Uses[..Meshed])
        {
            var made = new Dictionary<string, BlockPiece?> { [Nothing] = null };
            foreach (string name in this[use].Distinct().Where(static name => name != Nothing))
                made[name] = new(models.Bake(name, tint, coarse: true), use is "tile" or "path" or "loose" or "slide" ? gloss : 0);
            _pieces[use] = [.. this[use].Select(name => made[name])];
        }
    }

    /// <summary>The piece for a use whose turn it is; null if there is none.</summary>
    internal BlockPiece? Pick(string use, uint number) => _pieces[use] is { Length: > 0 } pieces ? pieces[number % pieces.Length] : null;
}
