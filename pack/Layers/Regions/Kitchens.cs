namespace Gloamhold.Pack;

/// <summary>Galleries around counters. The stoves along the counters are traps, so the hero keeps to the wall.</summary>
sealed class Kitchens() : Region("kitchens", "Cinder Kitchens")
{
    public override (string Signs, int Count)[] TypicalSigns => [("^", 24), ("*", 8)];

    public override string[] RoomContents => ["^**m", "^*Cm", "^m$*", "^m*b"];

    public override void AddRooms(Sketch sketch)
    {
        var (high, wide) = sketch.Pick((8, 20), (20, 8), (10, 16));
        sketch.SplitIntoRooms(3, 3, 44, 44, minSide: 6, maxHeight: high, maxWidth: wide);
        sketch.RemoveRooms(.15);
        sketch.ConnectRooms(maxWayLength: 2, extraWayChance: .3, width: 2);
    }

    public override char ChooseSign(Spot spot) => spot.Deepest > 2 && spot.Depth > 2 && (spot.Deepest > 3 || spot.Along % 6 > 0) ? '=' : '.';
}
