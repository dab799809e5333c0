namespace Gloamhold;

/// <summary>The state of the treasure in a race.</summary>
public enum TreasureState
{
    None,
    Hidden,
    Out,
    Taken,
    Gone,
}
