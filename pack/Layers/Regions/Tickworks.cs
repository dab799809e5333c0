namespace Gloamhold.Pack;

/// <summary>Round rooms with teeth like cogwheels. Some stand apart: the hero sees them across the gap, and takes a transport there and back.</summary>
sealed class Tickworks() : Region("tickworks", "Tickworks")
{
    public override (string Signs, int Count)[] TypicalSigns => [(Signs.Transports, 4)];

    public override string[] RoomContents => ["mme$"];

    public override void AddRooms(Sketch sketch)
    {
        sketch.AddRoundRooms([3, 4, 5, 7], minGap: 3, maxGap: 4, count: sketch.Pick(12, 13, 14, 15, 16), swing: static angle => Math.Cos(angle * 8) > -.1 ? 1.5 : 0);
        sketch.ConnectRooms(maxWayLength: 7, extraWayChance: .7, width: 2, islandCount: sketch.Pick(1, 1, 2));
    }

    public override char ChooseSign(Spot spot) => spot.Deepest > 4 && spot.Depth > spot.Deepest - 2 ? '&' : '.';
}
