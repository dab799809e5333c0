namespace Gloamhold;

/// <summary>What happens in a race.</summary>
public enum RaceMoment
{
    PacketTaken,
    TreasureOut,
    TreasureTaken,
    RichesOver,
    Over,
}
