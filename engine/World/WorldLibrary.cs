using System.Collections.Concurrent;

namespace Gloamhold.Engine;

/// <summary>What worlds are built from: models, effects and biomes, by name.</summary>
public sealed class WorldLibrary
{
    readonly ConcurrentDictionary<string, Lazy<object>> _kept = new();

    public WorldLibrary(Assets assets)
    {
        (Models, Effects) = (new(assets), new(assets));
        var regions = assets.Names.Where(static name => name.EndsWith(".region")).Order(StringComparer.Ordinal);
        Biomes = Biome.Read(string.Join('\n', regions.Select(assets.Text)));
        foreach (var biome in Biomes.Values)
            biome.Dress(Models);
    }

    public ModelLibrary Models { get; }

    public EffectLibrary Effects { get; }

    /// <summary>One a region.</summary>
    public IReadOnlyDictionary<string, Biome> Biomes { get; }

    /// <summary>What always looks the same is built when it is first asked for. Any thread may ask.</summary>
    public T Keep<T>(string name, Func<T> build) where T : class => (T)_kept.GetOrAdd(name, _ => new(build)).Value;
}
