namespace Gloamhold.Pack;

/// <summary>Rooms with basins, and two slides across the layer. The speed tool at a slide's end takes the hero past everything.</summary>
sealed class Baths() : Region("baths", "Drowned Baths")
{
    public override (string Signs, int Count)[] Known => [("~", 4), ("f", 3)];

    public override string[] Rooms => ["~m$", "~*m", "~Cm", "~e"];

    public override void Lay(Sketch sketch)
    {
        int row = sketch.Pick(14, 16, 18, 20), column = sketch.Pick(16, 20, 24, 28, 32);
        sketch.Slide(Sketch.Box(row, 3, 2, 44));
        sketch.Slide(Sketch.Box(row + 3, column, 44 - row, 2));
        sketch.Split(3, 3, row - 4, 44, 8, 15, 15);
        sketch.Split(row + 3, 3, 44 - row, column - 4, 8, 15, 15);
        sketch.Split(row + 3, column + 3, 44 - row, 44 - column, 8, 15, 15);
        sketch.Thin(.15);
        sketch.Connect(2, .3, 2);
    }

    public override char Dress(Spot spot) => spot.Deepest > 3 && spot.Depth > 2 ? Sketch.Rock : '.';
}
