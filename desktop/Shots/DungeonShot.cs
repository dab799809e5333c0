/*
 * Builds a crypt from a drawn map, furnishes and lights it, fills it with monsters round a running
 * hero, and returns the camera from DungeonSet.Finish. Build goes from the fixed pieces to the
 * scattered ones: torches and things, then AddDecorations, then the actors and the extra crowd.
 * AddDecorations asks the set's layer which blocks are revealed floor and passes some of them to
 * AddMoss. The Dice made in Build is shared by them all, so the order of calls decides which
 * numbers each step gets.
 */
using System.Numerics;

namespace Gloamhold.Desktop;

/// <summary>Draws a part of a dungeon that is full of monsters and things.</summary>
static class DungeonShot
{
    /// <summary>
    /// A row's index is z and a character's index is x, both from 0, and the coordinates in Build
    /// and AddDecorations rely on that. The door at 9, 12, for example, fills the gap in the wall
    /// of column 9. Moving walls here means moving the things beside them too.
    /// </summary>
    static readonly string[] _map =
    [
        "~~~~~~~~~~~~~~~~~~~~~~~~",
        "~~~~~~~~~~~~~~~~~~~~~~~~",
        "~~~~~~~~~~~~~~~~~~~~~~~~",
        "~~~###########~~~~~~~~~~",
        "~~~#.........####~~~~~~~",
        "~~~#............#~~~~~~~",
        "~~~#............#~~~~~~~",
        "~~~#............#~~~~~~~",
        "~~~#............#~~~~~~~",
        "~~~#.....##..####~~~~~~~",
        "~~~#.....#......#~~~~~~~",
        "~~~#.....#......#~~~~~~~",
        "~~~#............######~~",
        "~~~#.....#...........#~~",
        "~~~#.....#......#....#~~",
        "~~~#.....#......#....#~~",
        "~~~~##########..#....#~~",
        "~~~~~~~~~~~~~~~~#....~~~",
        "~~~~~~~~~~~~~~~~~..~~~~~",
        "~~~~~~~~~~~~~~~~~~~~~~~~",
        "~~~~~~~~~~~~~~~~~~~~~~~~",
    ];

    static readonly string[] _crowd = ["slime", "skeleton", "goblin", "bat", "shroom", "spider", "ghost", "mimic"];

    /// <param name="crowd">The number of monsters besides the usual ones.</param>
    public static Camera Build(Scene scene, WorldLibrary library, int crowd = 0)
    {
        var set = new DungeonSet(scene, library, "crypt", _map);
        // The moss draws from this dice before the crowd does, so a larger crowd leaves the moss
        // where it was, while a change to the map or the moss shifts the crowd.
        var dice = new Dice(4);
        foreach (var (x, z) in new[] { (3.95f, 5.5f), (3.95f, 9), (5.5f, 3.95f), (9, 3.95f), (9.85f, 10.9f), (9.85f, 14), (14.5f, 9.85f), (18, 12.85f), (16.85f, 17), (15, 7) })
            set.Torch(x, z);
        set.Things.PlaceObject("chest", 10.1f, 10.1f, yaw: 45, size: 1.2f);
        set.Things.PlaceObject("jar", 10, 15.2f);
        set.Things.PlaceObject("jar", 10.9f, 15.3f, size: .75f);
        set.Things.PlaceObject("crate", 10, 8, yaw: 78);
        set.Things.PlaceObject("crate", 15, 10, yaw: 60, size: .95f);
        set.Things.PlaceObject("trap", 16, 13, size: 1.05f);
        set.Things.PlaceObject("trap", 11, 9, size: 1.05f);
        set.Things.PlaceObject("door", 9, 12, yaw: 90);
        set.Things.PlaceCrystal(7, 10, Colour.Of(0x5ce0ff), 1.3f);
        set.Things.PlacePortal(17.75f, 15.6f, 1.1f);
        AddDecorations(set, dice);

        var hero = set.Hero(12, 12, yaw: 72);
        hero.Animator.Play("RUN");
        set.Things.PlaceActor("skeleton", 11, 14, yaw: 80, ring: "ring-elite");
        set.Things.PlaceActor("minotaur", 7, 7, yaw: 38, size: 1.4f, ring: "ring-boss");
        set.Things.PlaceActor("slime", 13, 10, yaw: 10, size: .9f);
        set.Things.PlaceActor("slime", 15, 11, yaw: 30, size: .68f);
        // The crowd stands in rows of five, 2.4 apart along x and 2 along z, each place shaken by
        // up to .3. For i = 7 that is column 2 of row 1: about 9.3, 6.6, and the last name in
        // _crowd, after which the names repeat.
        for (int i = 0; i < crowd; i++)
            set.Things.PlaceActor(_crowd[i % _crowd.Length], 4.5f + i % 5 * 2.4f + dice.Between(-.3f, .3f), 4.6f + i / 5 * 2 + dice.Between(-.3f, .3f), dice.Between(0, 360), .8f);
        // The point repeats the block where the hero was placed, so the two must be moved
        // together.
        return set.Finish(BlockLayer.BlockCentre(12, 12) + new Vector3(.35f, .2f, .35f), hero.Node);
    }

    static void AddDecorations(DungeonSet set, Dice dice)
    {
        set.Things.PlaceDecoration("rug", 7, 7, yaw: 90, size: 1.45f);
        // The first entry is written with floats throughout, which gives the array its tuple type;
        // the whole numbers in the others convert to it.
        foreach (var (model, x, z, yaw, size) in new[]
        {
            ("bones", 13.6f, 13.4f, 40f, 1f), ("bones", 19.4f, 14.4f, 90, 1), ("pebbles", 10.6f, 11.2f, 90, 1), ("pebbles", 14.6f, 14.6f, 20, 1), ("pebbles", 5.2f, 8.2f, 60, 1),
            ("barrel", 8, 13, 90, 1.1f), ("barrel", 8, 14, 50, .9f), ("barrel", 20, 13.1f, 90, 1), ("barrel", 20, 13.95f, 50, .85f),
            ("banner", 3.62f, 7.2f, 90, .8f), ("banner", 3.62f, 12.5f, 90, .8f), ("banner", 7.2f, 3.62f, 0, .8f), ("banner", 9.62f, 15, 90, .7f),
        })
            set.Things.PlaceDecoration(model, x, z, yaw, size);
        // The dice is thrown for revealed floor only, as the conditions before it cut the test
        // short. About 26 in 100 such blocks reach AddMoss, which tries one of four sides, so a
        // floor with a single wall gets moss about 6 or 7 times in 100.
        for (int z = 0; z < set.Layer.Depth; z++)
            for (int x = 0; x < set.Layer.Width; x++)
                if (set.Layer[x, z] == Block.Floor && set.Layer.IsRevealed(x, z) && dice.Whole(0, 100) < 26)
                    AddMoss(set, dice, x, z);
    }

    // Adds moss and grass where a wall is beside this floor.
    static void AddMoss(DungeonSet set, Dice dice, int x, int z)
    {
        // Exactly one of the two steps is 0. The floors in _map keep away from its border, so the
        // neighbour looked up next lies inside the map.
        var (right, ahead) = dice.Whole(0, 4) switch { 0 => (1, 0), 1 => (-1, 0), 2 => (0, 1), _ => (0, -1) };
        if (set.Layer[x + right, z + ahead] != Block.Wall)
            return;
        // Moves .36 towards the wall and up to .3 along it. With x = 4 and the wall at x = 3, atX
        // is 3.64 and only atZ varies.
        float atX = x + right * .36f + (right == 0 ? dice.Between(-.3f, .3f) : 0), atZ = z + ahead * .36f + (ahead == 0 ? dice.Between(-.3f, .3f) : 0);
        set.Things.PlaceDecoration("mossy", atX, atZ, dice.Whole(0, 360), size: .7f, tint: "moss 5f8a5a");
        // About half of the moss gets a tuft at the very same place.
        if (dice.Whole(0, 2) == 0)
            set.Things.PlaceDecoration("tuft", atX, atZ, dice.Whole(0, 360), size: 1.2f, tint: "moss 6fa05a");
    }
}
