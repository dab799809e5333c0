namespace Gloamhold.Engine;

/// <summary>The models of a region's blocks: for each use, such as "tile" or "door", some models with their shares.</summary>
public sealed class BlockModels
{
    /// <summary>All uses. <see cref="BlockMesher"/> places the models of the first thirteen, the game places the others.</summary>
    public static readonly string[] Uses =
        ["tile", "path", "loose", "slide", "deep", "edge", "side", "top", "corner", "low", "end", "against", "stage", "pillar", "landmark", "lamp", "door", "breakable", "chest", "openchest", "trap", "carrier", "pool", "drypool", "speed", "weather"];

    const int MeshedUses = 13;
    const string NoModel = "none", Weather = "weather"; // "none" can stand in place of a model; weather has effects, not models

    readonly Dictionary<string, List<string>> _names = [];
    readonly Dictionary<string, BlockPiece?[]> _pieces = [];

    /// <summary>The names of the models for a use. Each one is repeated as often as its share says.</summary>
    public IReadOnlyList<string> this[string use] => _names.TryGetValue(use, out var names) ? names : [];

    public IEnumerable<string> ModelNames => _names.Where(static use => use.Key != Weather).SelectMany(static use => use.Value).Where(static name => name != NoModel).Distinct();

    internal void Add(string use, string model, int share)
    {
        if (!_names.TryGetValue(use, out var names))
            _names.Add(use, names = []);
        names.AddRange(Enumerable.Repeat(model, share));
    }

    /// <summary>Builds the geometry of all models that <see cref="BlockMesher"/> places.</summary>
    internal void Bake(ModelLibrary models, string tint, float gloss)
    {
        foreach (string use in Uses[..MeshedUses])
        {
            var made = new Dictionary<string, BlockPiece?> { [NoModel] = null };
            foreach (string name in this[use].Distinct().Where(static name => name != NoModel))
                made[name] = new(models.Bake(name, tint, coarse: true), use is "tile" or "path" or "loose" or "slide" ? gloss : 0);
            _pieces[use] = [.. this[use].Select(name => made[name])];
        }
    }

    /// <summary>Returns one of the models for a use, selected by any number; null for none.</summary>
    internal BlockPiece? Pick(string use, uint number) => _pieces[use] is { Length: > 0 } pieces ? pieces[number % pieces.Length] : null;
}
