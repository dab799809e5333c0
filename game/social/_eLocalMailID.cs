namespace Gloamhold;

/// <summary>The ids of the mails that the game itself sends. Mails from the server have ids above 100.</summary>
public enum _eLocalMailID
{
    Energy = 0, // the free meal
    RuledExchange = 1, // pet food for the star signs of old saves
    StrengthenReturn = 2,
    RoadOfHeroMin = 3, // the first of seven ids, one for each day of a new hero's first week
    RoadOfHeroEnd = 10, // for the rewards left after the first week
    WeekCardReturn = 12,
    DemonReturn = 13,
    OldWingRetrun = 14,
    SlotRefund = 15,
    Gifts = 16,
}
