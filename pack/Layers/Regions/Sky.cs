namespace Gloamhold.Pack;

/// <summary>Islands without walls. Some bridges fall behind the hero, so the player plans which to use up. Transports lead to the farthest islands.</summary>
sealed class Sky() : Region("sky", "The Sky Below")
{
    public override (string Signs, int Count)[] TypicalSigns => [("-", 22), (Signs.Transports, 2)];

    public override string[] RoomContents => ["*$", "gC", "m$"];

    public override bool HasWalls => false;

    public override void AddRooms(Sketch sketch)
    {
        sketch.AddRoundRooms([2, 3, 3.6, 4.5], 2.5, 5, sketch.Pick(20, 22, 24, 26));
        sketch.ConnectRooms(7, .5, 1, Signs.Falling, islands: sketch.Pick(0, 1, 2));
    }
}
