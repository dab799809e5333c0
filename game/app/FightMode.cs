namespace Gloamhold;

/// <summary>Where the hero is just now. Some advantages count only there.</summary>
public enum FightMode
{
    None,
    Dungeon,
    Tower,
    Ladder,
    Duel,

    /// <summary>A monster outside the dungeon that leaves its loot, as in the monster book and before a mine.</summary>
    Hunt,

    /// <summary>Others pay by their own rules.</summary>
    Other,
}
