/*
 * Checks that no two regions share a sound and that each sound exists among the assets.
 */
namespace Gloamhold.Tests;

public class RegionSoundsTests
{
    [Fact]
    public void Every_region_has_its_own_music_ambience_and_steps()
    {
        const int Regions = 10;
        // Takes the first layer of each region, beginning with layer 1.
        var regions = Enumerable.Range(0, Regions).Select(static region => new MapLevelConfig((uint)(region * MapLevelConfig.LayersPerRegion + 1)));
        string[] names = [.. regions.SelectMany(static region => new[] { region.Music, region.Ambience, $"run-{region.Biome}" }).Distinct()];
        // A name used twice would leave fewer than 30.
        Assert.Equal(3 * Regions, names.Length);
        Assert.All(names, static name => Assert.True(GameAssets.All.Has($"{name}.qoa"), name));
    }
}
