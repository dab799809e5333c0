namespace Gloamhold;

/// <summary>Where the hero is just now. Some advantages count only there.</summary>
public enum FightMode
{
    None,
    Dungeon,
    Tower,
    Ladder,
    Duel,

    /// <summary>A monster outside the dungeon that leaves its loot, as before a mine.</summary>
    Hunt,

    /// <summary>Nothing is won there, and nothing counts: with the monster book, and with the dummy.</summary>
    Practice,

    /// <summary>Others pay by their own rules.</summary>
    Other,
}
