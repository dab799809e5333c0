/*
 * Lays two slides first, then fills the three areas around them with rooms, thins these out and
 * connects what is left.
 */
namespace Gloamhold.Pack;

/// <summary>Rooms with basins, and two slides across the layer. The speed tool at a slide's end takes the hero past everything.</summary>
sealed class Baths() : Region("baths", "Drowned Baths")
{
    public override (string Signs, int Count)[] TypicalSigns => [("~", 4), ("f", 3)];

    public override string[] RoomContents => ["~m$", "~*m", "~Cm", "~e"];

    public override void AddRooms(Sketch sketch)
    {
        int row = sketch.Pick(14, 16, 18, 20), column = sketch.Pick(16, 20, 24, 28, 32);
        sketch.AddSlide(Sketch.BlocksInBox(row, 3, 2, 44));
        sketch.AddSlide(Sketch.BlocksInBox(row + 3, column, 44 - row, 2));
        // The areas stop one block short of the slides: with row 14, rooms take rows 3 to 12 and
        // the slide 14 and 15.
        sketch.SplitIntoRooms(3, 3, row - 4, 44, minSide: 8, maxHeight: 15, maxWidth: 15);
        sketch.SplitIntoRooms(row + 3, 3, 44 - row, column - 4, minSide: 8, maxHeight: 15, maxWidth: 15);
        sketch.SplitIntoRooms(row + 3, column + 3, 44 - row, 44 - column, minSide: 8, maxHeight: 15, maxWidth: 15);
        sketch.RemoveRooms(.15);
        sketch.ConnectRooms(maxWayLength: 2, extraWayChance: .3, width: 2);
    }

    /// <summary>
    /// Leaves a walk two blocks wide around the basin: an 8 by 8 room gets 4 by 4 blocks of rock.
    /// </summary>
    public override char ChooseSign(Spot spot) => spot.Deepest > 3 && spot.Depth > 2 ? Sketch.Rock : '.';
}
