namespace Gloamhold;

/// <summary>The mails that the game itself sends. Those of servers have numbers above 100.</summary>
public enum _eLocalMailID
{
    Energy = 0,
    RuledExchange = 1,
    StrengthenReturn = 2,
    WeekCardReturn = 12,
    DemonReturn = 13,
    OldWingRetrun = 14,
    Places = 15,
    Gifts = 16,
}
