namespace Gloamhold.Pack;

/// <summary>The right half mirrors the left, with a ballroom in the middle. Elites and gilded monsters come in pairs; only secrets are not mirrored.</summary>
sealed class Ballroom() : Region("ballroom", "Mirror Ballroom")
{
    public override (string Signs, int Count)[] TypicalSigns => [("e", 8), ("g", 4)];

    public override string[] RoomContents => ["e*", "gC", "e$", "g$b", "b*"];

    public override void AddRooms(Sketch sketch)
    {
        // The first three rooms lie in the middle: the ballroom, the portal's room and the arrival's.
        sketch.AddRoom(Sketch.BlocksInDisc(24, 24.5, sketch.Pick(6, 7, 8)));
        sketch.AddRoom(Sketch.BlocksInBox(2, 19, 8, 12));
        sketch.AddRoom(Sketch.BlocksInBox(40, 19, 8, 12));
        sketch.SplitIntoRooms(3, 3, 44, 21, minSide: 6, maxHeight: 13, maxWidth: 12);
        sketch.RemoveRooms(.2, kept: 3);
        sketch.ConnectRooms(maxWayLength: 3, extraWayChance: .4, width: 2);
        sketch.MirrorLeftHalf(first: 3);
    }

    public override char ChooseSign(Spot spot) =>
        spot.Deepest < 3 ? '.'
        : spot.Blocks % 3 > 0 ? spot.Depth == 2 && spot.Row % 3 == 1 && spot.Column % 3 == 1 ? '&' : '.'
        : spot.Depth > 1 && spot.Across % 2 == 1 && spot.Along % 4 is 1 or 2 ? '=' : '.'; // sofas in place of pillars, in rooms whose number of blocks is a multiple of 3
}
