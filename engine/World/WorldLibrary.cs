namespace Gloamhold.Engine;

/// <summary>What worlds are built from: models, effects and biomes, by name.</summary>
public sealed class WorldLibrary(Assets assets)
{
    public ModelLibrary Models { get; } = new(assets);

    public EffectLibrary Effects { get; } = new(assets);

    public IReadOnlyDictionary<string, Biome> Biomes { get; } = Biome.Read(assets.Text("biomes.txt") ?? "");
}
