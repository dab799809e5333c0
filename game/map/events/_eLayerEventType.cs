namespace Gloamhold;

/// <summary>The possible effects of an answer in a meeting.</summary>
public enum _eLayerEventType
{
    FINISH, // ends the meeting, or only lets the hero walk on
    SELECT, // goes to another page
    COUNT, // gives or takes an item or currency
    DROP,
    HPMP,
    STATUS,
    SHOP,
    MONSTER,
    GEMSLOT,
}
