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
        sketch.AddRoundRooms([2.6, 3.4, 4.2, 5.4], 2, 3.5, sketch.Pick(15, 17, 19, 21), angle => .9 * Math.Sin(angle * turns + turns));
        sketch.ConnectRooms(6, .45, 1);
    }

    public override char ChooseSign(Spot spot) => spot.Deepest > 4 && spot.Depth > spot.Deepest - 2 ? '&' : '.';
}
