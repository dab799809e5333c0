namespace Gloamhold;

/// <summary>The mails that the game itself sends. Those of servers have numbers above 100.</summary>
public enum _eLocalMailID
{
    Energy = 0,
    RuledExchange = 1,
    StrengthenReturn = 2,
    RoadOfHeroMin = 3, // a number for each of seven days …
    RoadOfHeroEnd = 10, // … and one for what is left after them
    WeekCardReturn = 12,
    DemonReturn = 13,
    OldWingRetrun = 14,
    Places = 15,
    Gifts = 16,
}
