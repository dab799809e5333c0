namespace Gloamhold;

/// <summary>The state of the treasure in a race: not placed yet, placed but not visible, visible, taken by the hero, or disappeared.</summary>
public enum TreasureState
{
    None,
    Hidden,
    Out,
    Taken,
    Gone,
}
