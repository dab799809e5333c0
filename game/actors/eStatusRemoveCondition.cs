namespace Gloamhold;

/// <summary>What ends a status before its time. The flags for "forever" and "rune" end nothing: they only mark such a status.</summary>
[Flags]
public enum eStatusRemoveCondition
{
    eSRCNone,
    eSRCTimeUpSecond = 1,
    eSRCLeaveFight = 2,
    eSRCDead = 4,
    eSRCReturnCity = 8,
    eSRCForver = 16,
    eSRCRune = 32,
    eSRCNextLevel = 64,
}
