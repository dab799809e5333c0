namespace Gloamhold;

/// <summary>What the explorer pass counts.</summary>
public enum _eExploreTaskType
{
    MONSTER,
    BOSS,
    CHEST,
    THING,
    RECAST,
    RULED, // never counted
    SHOP,
    PVP,
    FEED,
    WING,
    SLOT,
    TOWER,
}
