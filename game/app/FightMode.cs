namespace Gloamhold;

/// <summary>The place or kind of fight where the hero is now. Some advantages count only in some of them.</summary>
public enum FightMode
{
    None,
    Dungeon,
    Tower,
    Ladder,
    Duel,

    /// <summary>A fight outside the dungeon with a monster that drops loot, such as at a mine.</summary>
    Hunt,

    /// <summary>A fight with a monster from the book or with the training dummy. It gives no loot and counts for nothing.</summary>
    Practice,

    /// <summary>Any other fight. These fights have rewards of their own.</summary>
    Other,
}
