namespace Gloamhold.Pack;

/// <summary>Islands without walls. Some bridges fall behind the hero, so the player plans which to use up. Transports lead to the farthest islands.</summary>
sealed class Sky() : Region("sky", "The Sky Below")
{
    public override (string Signs, int Count)[] TypicalSigns => [("-", 22), (Signs.Transports, 2)];

    public override string[] RoomContents => ["*$", "gC", "m$"];

    public override bool HasWalls => false;

    public override void AddRooms(Sketch sketch)
    {
        sketch.AddRoundRooms([2, 3, 3.6, 4.5], minGap: 2.5, maxGap: 5, count: sketch.Pick(20, 22, 24, 26));
        sketch.ConnectRooms(maxWayLength: 7, extraWayChance: .5, width: 1, extraWayFloor: Signs.Falling, islandCount: sketch.Pick(0, 1, 2));
    }
}
