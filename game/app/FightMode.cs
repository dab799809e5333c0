namespace Gloamhold;

/// <summary>Where the hero is just now. Some advantages count only there.</summary>
public enum FightMode
{
    None,
    Dungeon,
    Tower,
    Ladder,
    Duel,
    Other,
}
