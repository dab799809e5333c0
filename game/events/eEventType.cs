namespace Gloamhold;

/// <summary>What an event does. Servers send the number.</summary>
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
