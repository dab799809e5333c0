namespace Gloamhold;

/// <summary>The events that end an advantage.</summary>
public enum _eRightEvent
{
    /// <summary>The advantage never ends, and is saved.</summary>
    Ever,
    LeaveMap,
    /// <summary>The hero no longer wears the gear that gave the advantage.</summary>
    Equip,
    /// <summary>The hero loses the pet, ride or skin that gave the advantage.</summary>
    Temple,
}
