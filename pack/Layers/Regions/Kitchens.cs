namespace Gloamhold.Pack;

/// <summary>Galleries around counters. The stoves along the counters are traps, so the hero keeps to the wall.</summary>
sealed class Kitchens() : Region("kitchens", "Cinder Kitchens")
{
    public override (string Signs, int Count)[] Known => [("^", 24), ("*", 8)];

    public override string[] Rooms => ["^**m", "^*Cm", "^m$*", "^m*b"];

    public override void Lay(Sketch sketch)
    {
        var (high, wide) = sketch.Pick((8, 20), (20, 8), (10, 16));
        sketch.Split(3, 3, 44, 44, 6, high, wide);
        sketch.Thin(.15);
        sketch.Connect(2, .3, 2);
    }

    public override char Dress(Spot spot) => spot.Deepest > 2 && spot.Depth > 2 && (spot.Deepest > 3 || spot.Along % 6 > 0) ? '=' : '.';
}
