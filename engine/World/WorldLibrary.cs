namespace Gloamhold.Engine;

/// <summary>What worlds are built from: models, effects and biomes, by name.</summary>
public sealed class WorldLibrary
{
    public WorldLibrary(Assets assets)
    {
        (Models, Effects) = (new(assets), new(assets));
        var regions = assets.Names.Where(static name => name.EndsWith(".region")).Order(StringComparer.Ordinal);
        Biomes = Biome.Read(string.Join('\n', regions.Prepend("biomes.txt").Select(name => assets.Text(name) ?? "")));
        foreach (var biome in Biomes.Values)
            biome.Dress(Models);
    }

    public ModelLibrary Models { get; }

    public EffectLibrary Effects { get; }

    /// <summary>Those of biomes.txt, and one a region.</summary>
    public IReadOnlyDictionary<string, Biome> Biomes { get; }
}
