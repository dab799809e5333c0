namespace Gloamhold.Pack;

/// <summary>A broken nave with chapels on both sides. The lever opens up to four hidden rooms, which become short cuts.</summary>
sealed class Crypt() : Region("crypt", "Ember Crypt")
{
    public override (string Signs, int Count)[] TypicalSigns => [("?", 5)];

    public override string[] RoomContents => ["mbbC", "*e"];

    public override int[] SecretRoomDoors => [2, 2, 2, 1];

    public override void AddRooms(Sketch sketch)
    {
        int row = 3, wide = sketch.Pick(7, 7, 9);
        foreach (int high in sketch.Pick<int[]>([13, 12, 15], [20, 21], [9, 20, 11], [14, 26], [26, 14]))
        {
            sketch.AddRoom(Sketch.BlocksInBox(row, 25 - wide / 2, high, wide));
            row += high + 2;
        }
        foreach (int side in (int[])[-1, 1])
            for (row = sketch.Pick(3, 4, 5, 6); row < 41;)
            {
                int high = sketch.Pick(5, 6, 7, 9), deep = sketch.Pick(6, 7, 9, 11), column = 25 + side * (wide / 2 + 2);
                var apse = high % 2 == 1 && deep < 10 ? Sketch.BlocksInDisc(row + high / 2, column + side * deep, high / 2) : [];
                sketch.AddRoom(Sketch.BlocksInBox(row, side > 0 ? column : column - deep + 1, high, deep).Concat(apse));
                row += high + sketch.Pick(1, 1, 2, 6);
            }
        sketch.ConnectRooms(maxWayLength: 3, extraWayChance: .2, width: 2);
    }

    public override char ChooseSign(Spot spot) =>
        spot.Deepest < 3 ? '.'
        : spot.Length > 11 ? (spot.Across == 1 || spot.Across == spot.Width - 2) && spot.Along % 4 == 2 ? '&' : spot.Depth == spot.Deepest ? ':' : '.'
        : spot.Blocks % 3 > 0 ? spot.Depth == 2 && spot.Row % 3 == 1 && spot.Column % 3 == 1 ? '&' : '.'
        : spot.Depth > 1 && spot.Across % 2 == 1 && spot.Along % 4 is 1 or 2 ? '=' : '.'; // coffins in place of pillars, in rooms whose number of blocks is a multiple of 3
}
