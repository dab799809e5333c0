namespace Gloamhold.Pack;

/// <summary>Clearings with ways one block wide. On these a monster appears behind the hero: the way back costs a fight, a way round does not.</summary>
sealed class Marsh() : Region("marsh", "Mumblecap Marsh")
{
    public override (string Signs, int Count)[] TypicalSigns => [("p", 7)];

    public override string[] RoomContents => ["*$", "m$C"];

    public override (double Share, string Who) Guards => (.6, "p");

    public override void AddRooms(Sketch sketch)
    {
        int turns = sketch.Pick(2, 3);
        sketch.AddRoundRooms([2.6, 3.4, 4.2, 5.4], minGap: 2, maxGap: 3.5, count: sketch.Pick(15, 17, 19, 21), swing: angle => .9 * Math.Sin(angle * turns + turns));
        sketch.ConnectRooms(maxWayLength: 6, extraWayChance: .45, width: 1);
    }

    public override char ChooseSign(Spot spot) => spot.Deepest > 4 && spot.Depth > spot.Deepest - 2 ? '&' : '.';
}
