namespace Gloamhold.Pack;

/// <summary>Halls full of shelves. In the clearing around the landmark, a great tree, somebody waits with a story.</summary>
sealed class Stacks() : Region("stacks", "Whispering Stacks")
{
    public override (string Signs, int Count)[] Known => [("=", 90), ("E", 1)];

    public override string[] Rooms => ["*mb"];

    public override void Lay(Sketch sketch)
    {
        sketch.Split(3, 3, 44, 44, 8, 17, 17);
        sketch.Thin(.18);
        sketch.Connect(2, .6, 2);
    }

    public override char Dress(Spot spot) => spot.Depth > 1 && spot.Across % 3 == 2 && (spot.Along + spot.Across * 2) % 7 > 1 ? '=' : '.';

    public override void Finish(Sketch sketch, HashSet<int> hall)
    {
        foreach (int shelf in hall.Where(block => sketch[block] == '=' && Net.IsNear(block, sketch.Landmark, 5)).ToArray())
            sketch[shelf] = '.';
        sketch.Put(hall.Where(block => Net.IsNear(block, sketch.Landmark, 4)), 'E');
    }
}
