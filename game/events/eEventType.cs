namespace Gloamhold;

/// <summary>The type of an event. The server sends it as a number.</summary>
public enum eEventType
{
    eEventNone,
    eEventRecharge, // rewards for what the hero takes from the store
    eEventDropItem, // monsters drop items that can be exchanged
    eEventMulti, // more experience and loot for a while, which the hero fetches
    eEventShop, // a market whose prices change
    eEventNewYear, // rewards for going deeper
    eEventNewPlayer, // the first fund, which pays for depth
    eEventSlot, // cheaper turns of the wheel
    eEventAllDayMulti, // more experience and loot all the time
    eEventLifeLong, // the second fund
    eEventCallSlot, // cheaper summons
    eEventDiscovery, // a race for the deepest layer
    eEventRideRank, // a race for the strongest rides
    eEventRedPack,
    eEventStoreMulti, // more in some store boxes
    eEventWorldBoss, // Mount Hiccup is there
    eEventCelebration, // the celebration shop is open
    eEventSealedLand,
}
