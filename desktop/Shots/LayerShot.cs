/*
 * Turns a text resource into a furnished piece of a layer and returns the camera that looks at it.
 * Build splits the text at its first empty line. The upper part becomes the map of a DungeonSet,
 * where Furnish stands something on each sign it knows; the lower part is read line by line for
 * hero, camera, lamps and models. That lower part must exist and name a hero, since the steps
 * after the loop need his figure.
 */
using System.Globalization;
using System.Numerics;

namespace Gloamhold.Desktop;

/// <summary>
/// Draws a part of a layer with all its furniture. The texts in Layers/ describe the pictures; their names begin with the biome, as in "crypt-stage".
/// A text has the rows of the map, along z, and after an empty line what stands there: "hero x z yaw", "look x z angle" for the camera, "lamp x z light", or a model with "x z yaw size ring".
/// </summary>
static class LayerShot
{
    const string Folder = "Layers.";

    /// <summary>
    /// Cuts the prefix and four characters of ending, so "Layers.crypt-stage.txt" gives
    /// "crypt-stage", the form that Build takes.
    /// </summary>
    public static IEnumerable<string> Names => typeof(LayerShot).Assembly.GetManifestResourceNames()
        .Where(static name => name.StartsWith(Folder)).Select(static name => name[Folder.Length..^".txt".Length]);

    public static Camera Build(Scene scene, WorldLibrary library, string name)
    {
        string biome = name.Split('-')[0];
        using var reader = new StreamReader(typeof(LayerShot).Assembly.GetManifestResourceStream($"{Folder}{name}.txt")!);
        // Line endings are unified first, or a text with "\r\n" would not split here. The limit of
        // 2 leaves later empty lines in the second part, where they are skipped.
        string[] parts = reader.ReadToEnd().ReplaceLineEndings("\n").Split("\n\n", 2);
        string[] map = parts[0].Split('\n');
        var set = new DungeonSet(scene, library, biome, map);
        var blockModels = library.Biomes[biome].BlockModels;
        set.Layer.TurnRockIntoDeep();
        for (int z = 0; z < map.Length; z++)
            for (int x = 0; x < map[z].Length; x++)
                Furnish(map[z][x], x, z);

        Figure? hero = null;
        (var look, float viewAngle) = (Vector3.Zero, 30.5f);
        foreach (string line in parts[1].Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            float x = Number(1), z = Number(2);
            if (words[0] == "look")
                (look, viewAngle) = (BlockLayer.BlockCentre(x, z), Number(3, viewAngle));
            else if (words[0] == "lamp")
                set.Things.PlaceRegionDecoration(blockModels["lamp"].DefaultIfEmpty("sconce").First(), x, z, 45, Number(3, 1));
            else if (words[0] == "hero")
                hero = set.Hero(x, z, Number(3));
            else if (words[0] == "chest")
                set.Things.PlaceObject(blockModels["chest"][0], x, z, Number(3), Number(4, 1));
            else
                set.Things.PlaceActor(words[0], x, z, Number(3), Number(4, 1), words.ElementAtOrDefault(5) ?? "");

            // A missing word gives the fallback, so numbers at the end of a line may be left out.
            // The invariant culture reads "1.5" the same under any system language.
            float Number(int i, float otherwise = 0) => i < words.Length ? float.Parse(words[i], CultureInfo.InvariantCulture) : otherwise;
        }
        foreach (string weather in blockModels["weather"])
            library.Effects.Play(weather, hero!.Node.Parent!, look);
        hero!.Animator.Play("RUN");
        return set.Finish(look, hero.Node, viewAngle);

        void Furnish(char sign, int x, int z)
        {
            switch (sign)
            {
                case '&': PlaceDecoration("pillar", 0); break;
                case 'A': PlaceDecoration("landmark", 45); break;
                case 'b': PlaceObject("breakable", "jar", 45); break;
                case '^': PlaceObject("trap", "trap", 0); break;
                // A wall at the lower x leaves the door unturned; otherwise it turns by 90
                // degrees.
                case 'D': PlaceObject("door", "door", IsWall(x - 1, z) ? 0 : 90); break;
                case 'C': set.Things.PlaceObject(blockModels["chest"][0], x, z, IsWall(x, z - 1) ? 0 : 90, 1.15f); break;
                case 'Q': PlaceObject("carrier", "portal", 0); break;
                case '*': set.Things.PlaceCrystal(x, z, Colour.Of(0x5ce0ff), 1.1f); break;
                case '>': set.Things.PlacePortal(x, z, .85f); break;
            }

            void PlaceDecoration(string use, float yaw)
            {
                if (PickModel(use) is { } model)
                    set.Things.PlaceRegionDecoration(model, x, z, yaw);
            }
            // Without a model of the biome's own, the fallback stands here and gets no tint.
            void PlaceObject(string use, string otherwise, float yaw) => set.Things.PlaceObject(PickModel(use) ?? otherwise, x, z, yaw, tint: PickModel(use) is null ? "" : library.Biomes[biome].ModelTint);
            // Picks by position, so the same map gives the same picture. With two names, x 9 and z
            // 3 give (2 + 3) % 2 = 1, the second name.
            string? PickModel(string use) => blockModels[use] is { Count: > 0 } names ? names[(x / 4 + z) % names.Count] : null;
            // Places outside the map, even at -1, count as no wall.
            bool IsWall(int atX, int atZ) => map.ElementAtOrDefault(atZ)?.ElementAtOrDefault(atX) is '#' or '|';
        }
    }
}
