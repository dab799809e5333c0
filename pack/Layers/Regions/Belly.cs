namespace Gloamhold.Pack;

/// <summary>Frozen lakes with a shore and a chest in the middle. The ice falls behind each step of the hero.</summary>
sealed class Belly() : Region("belly", "Frostbelly")
{
    public override (string Signs, int Count)[] TypicalSigns => [("-", 45)];

    public override string[] RoomContents => ["mCm"];

    public override void AddRooms(Sketch sketch)
    {
        sketch.AddRoundRooms([3, 4.5, 6.5, 7.5], minGap: 1.6, maxGap: 2.4, count: sketch.Pick(10, 12, 14));
        sketch.ConnectRooms(maxWayLength: 5, extraWayChance: .6, width: 2, extraWayFloor: Signs.Falling);
    }

    public override char ChooseSign(Spot spot) => spot.Deepest < 4 || spot.Depth < 3 ? '.' : spot.Row == spot.Length / 2 && spot.Column == spot.Width / 2 ? 'C' : Signs.Falling;
}
