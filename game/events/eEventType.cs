namespace Gloamhold;

/// <summary>The type of an event. The server sends it as a number.</summary>
public enum eEventType
{
    eEventNone,
    eEventRecharge,
    eEventDropItem,
    eEventMulti,
    eEventShop,
    eEventNewYear,
    eEventNewPlayer,
    eEventSlot,
    eEventAllDayMulti,
    eEventLifeLong,
    eEventCallSlot,
    eEventDiscovery,
    eEventRideRank,
    eEventRedPack,
    eEventStoreMulti,
    eEventWorldBoss,
    eEventCelebration,
    eEventSealedLand,
}
