using System.Collections.Concurrent;

namespace Gloamhold.Engine;

/// <summary>The models, effects and biomes of the assets, by name.</summary>
public sealed class WorldLibrary
{
    readonly ConcurrentDictionary<string, Lazy<object>> _kept = new();

    public WorldLibrary(Assets assets)
    {
        (Models, Effects) = (new(assets), new(assets));
        var regions = assets.Names.Where(static name => name.EndsWith(".region")).Order(StringComparer.Ordinal);
        Biomes = Biome.Read(string.Join('\n', regions.Select(assets.Text)));
        foreach (var biome in Biomes.Values)
            biome.SetModelLibrary(Models);
    }

    public ModelLibrary Models { get; }

    public EffectLibrary Effects { get; }

    /// <summary>The biomes by name, one for each region.</summary>
    public IReadOnlyDictionary<string, Biome> Biomes { get; }

    /// <summary>Returns the object with this name, which is built at the first call and then shared. Any thread may call this.</summary>
    public T Keep<T>(string name, Func<T> build) where T : class => (T)_kept.GetOrAdd(name, _ => new(build)).Value;
}
