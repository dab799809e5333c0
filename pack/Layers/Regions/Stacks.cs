namespace Gloamhold.Pack;

/// <summary>Halls full of shelves. In the clearing around the landmark, a great tree, somebody waits with a story.</summary>
sealed class Stacks() : Region("stacks", "Whispering Stacks")
{
    public override (string Signs, int Count)[] TypicalSigns => [("=", 90), ("E", 1)];

    public override string[] RoomContents => ["*mb"];

    public override void AddRooms(Sketch sketch)
    {
        sketch.SplitIntoRooms(3, 3, 44, 44, least: 8, highest: 17, widest: 17);
        sketch.RemoveRooms(.18);
        sketch.ConnectRooms(reach: 2, loops: .6, width: 2);
    }

    public override char ChooseSign(Spot spot) => spot.Depth > 1 && spot.Across % 3 == 2 && (spot.Along + spot.Across * 2) % 7 > 1 ? '=' : '.';

    public override void AddSpecials(Sketch sketch, HashSet<int> hall)
    {
        foreach (int shelf in hall.Where(block => sketch[block] == '=' && WalkGraph.IsNear(block, sketch.LandmarkBlock, 5)).ToArray())
            sketch[shelf] = '.';
        sketch.Put(hall.Where(block => WalkGraph.IsNear(block, sketch.LandmarkBlock, 4)), 'E');
    }
}
