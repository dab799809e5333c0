/*
 * Lays six centred rows of chambers that narrow to one and widen again, then a hall between two
 * side rooms, and connects them last, when all rooms exist.
 */
namespace Gloamhold.Pack;

/// <summary>Chambers full of chests in the shape of an hourglass, and a throne hall. All ways meet in the waist.</summary>
sealed class Tombs() : Region("tombs", "Hourglass Tombs")
{
    public override (string Signs, int Count)[] TypicalSigns => [("C", 14)];

    public override string[] RoomContents => ["Cm", "CbC", "CCe", "C$m", "CC"];

    public override void AddRooms(Sketch sketch)
    {
        int row = 2;
        // Each choice adds up to 30; with six gaps and the start at 2, the hall's row 38 comes
        // next.
        int[] rowHeights = sketch.Pick<int[]>([5, 5, 5, 5, 5, 5], [8, 4, 4, 4, 6, 4], [4, 6, 5, 4, 4, 7], [4, 4, 7, 3, 7, 5]);
        int[] chamberCounts = sketch.Pick<int[]>([5, 4, 3, 1, 3, 4], [4, 4, 2, 1, 3, 5], [5, 5, 3, 1, 2, 4], [5, 3, 1, 2, 4, 5], [4, 3, 2, 1, 2, 5]);
        foreach (var (count, high) in chamberCounts.Zip(rowHeights))
        {
            // A slot is 7 columns plus 2 of rock, so five chambers span 43, from column 4.
            int left = 25 - (count * 9 - 2) / 2 + (count < 5 ? sketch.Pick(-1, 0, 1) : 0);
            // A double chamber fills two slots, 7 + 2 + 7 = 16, so its i++ skips the second.
            for (int i = 0; i < count; i++)
                if (i + 1 < count && sketch.Chance(.3))
                    sketch.AddRoom(Sketch.BlocksInBox(row, left + i++ * 9, high, 16));
                else
                    sketch.AddRoom(Sketch.BlocksInBox(row, left + i * 9, high, sketch.Pick(5, 6, 7, 7)));
            row += high + 1;
        }
        int hallColumn = sketch.Pick(10, 13, 16, 19, 22, 24);
        sketch.AddRoom(Sketch.BlocksInBox(38, 3, 6, hallColumn - 4));
        sketch.AddRoom(Sketch.BlocksInBox(38, hallColumn, 9, 15));
        // Ends at column 45 for any hallColumn: 26 + 20 or 40 + 6.
        sketch.AddRoom(Sketch.BlocksInBox(38, hallColumn + 16, 6, 30 - hallColumn));
        sketch.ConnectRooms(maxWayLength: 4, extraWayChance: .35, width: 1);
    }

    /// <summary>
    /// Single chambers are at most 8 long and stay open.
    /// </summary>
    public override char ChooseSign(Spot spot) => spot.Length > 9 && spot.Depth > 2 && spot.Along % 3 > 0 ? '=' : '.';
}
