/*
 * Splits a square into rooms and drops some before ways are laid; later the sketch asks for each
 * block's sign, then for the specials.
 */
namespace Gloamhold.Pack;

/// <summary>Halls full of shelves. In the clearing around the landmark, a great tree, somebody waits with a story.</summary>
sealed class Stacks() : Region("stacks", "Whispering Stacks")
{
    public override (string Signs, int Count)[] TypicalSigns => [("=", 90), ("E", 1)];

    public override string[] RoomContents => ["*mb"];

    public override void AddRooms(Sketch sketch)
    {
        sketch.SplitIntoRooms(3, 3, 44, 44, minSide: 8, maxHeight: 17, maxWidth: 17);
        sketch.RemoveRooms(.18);
        sketch.ConnectRooms(maxWayLength: 2, extraWayChance: .6, width: 2);
    }

    /// <summary>
    /// Keeps the room's edge free; the gaps, two blocks in seven, shift by line: Along 3 and 4 at
    /// Across 2, 4 and 5 at Across 5.
    /// </summary>
    public override char ChooseSign(Spot spot) => spot.Depth > 1 && spot.Across % 3 == 2 && (spot.Along + spot.Across * 2) % 7 > 1 ? '=' : '.';

    public override void AddSpecials(Sketch sketch, HashSet<int> landmarkRoom)
    {
        // Put takes only free floor, so shelves go first.
        foreach (int shelf in landmarkRoom.Where(block => sketch[block] == '=' && WalkGraph.IsNear(block, sketch.LandmarkBlock, 5)).ToArray())
            sketch[shelf] = '.';
        sketch.Put(landmarkRoom.Where(block => WalkGraph.IsNear(block, sketch.LandmarkBlock, 4)), 'E');
    }
}
