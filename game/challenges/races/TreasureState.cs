namespace Gloamhold;

/// <summary>What has become of the treasure of a race.</summary>
public enum TreasureState
{
    None,
    Hidden,
    Out,
    Taken,
    Gone,
}
