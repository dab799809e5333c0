namespace Gloamhold.Pack;

/// <summary>Frozen lakes with a shore and a chest in the middle. The ice falls behind each step of the hero.</summary>
sealed class Belly() : Region("belly", "Frostbelly")
{
    public override (string Signs, int Count)[] TypicalSigns => [("-", 45)];

    public override string[] RoomContents => ["mCm"];

    public override void AddRooms(Sketch sketch)
    {
        sketch.AddRoundRooms([3, 4.5, 6.5, 7.5], nearest: 1.6, farthest: 2.4, count: sketch.Pick(10, 12, 14));
        sketch.ConnectRooms(reach: 5, loops: .6, width: 2, loop: Signs.Falling);
    }

    public override char ChooseSign(Spot spot) => spot.Deepest < 4 || spot.Depth < 3 ? '.' : spot.Row == spot.Length / 2 && spot.Column == spot.Width / 2 ? 'C' : Signs.Falling;
}
