namespace Gloamhold;

/// <summary>What ends a right.</summary>
public enum _eRightEvent
{
    /// <summary>Nothing; it is saved.</summary>
    Ever,
    LeaveMap,
    /// <summary>Gear that no longer gives it.</summary>
    Equip,
    /// <summary>The pet, ride or skin that gave it.</summary>
    Temple,
}
