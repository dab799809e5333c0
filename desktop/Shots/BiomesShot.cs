/*
 * Builds one small sample room, with the same map for each biome, and returns the camera for it.
 * Build lets DungeonSet turn the map into a layer, then adds torches, the biome's own things, a
 * crystal, a chest, a monster and the hero. Finish comes last, since it completes the layer and
 * needs the hero's node.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>A small room in one of the biomes, with what grows and lurks there.</summary>
static class BiomesShot
{
    /// <summary>
    /// Rows run along z and columns along x: the floor spans 3 to 7 both ways, with a niche at x 8,
    /// z 5 and a gap in the wall at x 5, z 8.
    /// </summary>
    static readonly string[] _map = ["~~~~~~~~~~~", "~~~~~~~~~~~", "~~#######~~", "~~#.....#~~", "~~#.....##~", "~~#......#~", "~~#.....##~", "~~#.....#~~", "~~###.###~~", "~~~~~~~~~~~", "~~~~~~~~~~~"];

    static readonly Dictionary<string, (string Monster, uint Crystal, string[] Things)> _dwellers = new()
    {
        ["crypt"] = ("skeleton", 0x5ce0ff, ["pillar", "jar", "bones"]),
        ["ice"] = ("ghost", 0x58d0ff, ["crystal gem 40b8ff", "snow", "snow"]),
        ["lava"] = ("dragon", 0xff7a30, ["pillar stone 7a4a48 stone2 5c3a40", "lavapit", "bones"]),
        ["swamp"] = ("shroom", 0x8cff6a, ["spore glow 6affc0", "spore glow ff8ad0", "tuft"]),
        ["desert"] = ("mimic", 0x40e0c8, ["obelisk stone d2a468 stone2 b88850", "jar orange 3fb0a8", "bones"]),
        ["void"] = ("warlock", 0xff60d8, ["shard", "shard amethyst 40d8ff", "pebbles"]),
    };

    public static IEnumerable<string> Names => _dwellers.Keys;

    public static Camera Build(Scene scene, WorldLibrary library, string biome)
    {
        var set = new DungeonSet(scene, library, biome, _map);
        var (monster, crystal, things) = _dwellers[biome];
        // 2.95 lies beside the walls at x 2 and z 2, the far ones for a camera that looks from +x
        // and +z.
        foreach (var (x, z) in new[] { (2.95f, 4.6f), (4.6f, 2.95f), (2.95f, 6.9f), (6.9f, 2.95f) })
            set.Torch(x, z, 1.1f, light: .6f);
        var places = new[] { (3.2f, 3.2f, 45f), (5.2f, 7, 90), (7, 5.2f, 60) };
        // A biome can have at most three things, as there are three places.
        for (int i = 0; i < things.Length; i++)
        {
            // The first word is the model, the rest its options: "crystal gem 40b8ff" gives
            // "crystal" and "gem 40b8ff", while "jar" has no second part and passes "".
            string[] words = things[i].Split(' ', 2);
            set.Things.Thing(words[0], places[i].Item1, places[i].Item2, places[i].Item3, 1.15f, words.ElementAtOrDefault(1) ?? "");
        }
        set.Things.Crystal(3.4f, 6.2f, Colour.Of(crystal));
        set.Things.Thing("chest", 5.7f, 3.3f, 0, 1.05f);
        set.Things.Actor(monster, 4.2f, 5, 52, monster == "dragon" ? .8f : .95f);
        var hero = set.Hero(6, 5.4f, 28);
        return set.Finish(BlockLayer.Middle(5.05f, 5.05f), hero.Node, lens: 20);
    }
}
