namespace Gloamhold;

/// <summary>An event in a race.</summary>
public enum RaceMoment
{
    PacketTaken,
    TreasureOut,
    TreasureTaken,
    RichesOver,
    Over,
}
