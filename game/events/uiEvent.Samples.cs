using static Gloamhold.eEventType;

namespace Gloamhold;

public sealed partial class uiEvent
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Try(1224, eEventAllDayMulti)),
        ("finds", static () => Try(1224, eEventDropItem)),
        ("bonus", static () => Try(1230, eEventMulti)),
        ("market", static () => Try(1227, eEventShop)),
        ("boxes", static () => Try(1227, eEventStoreMulti)),
        ("wheel", static () => Try(1224, eEventSlot)),
        ("mountain", static () => Try(1001, eEventWorldBoss)),
        ("party", static () => Try(1004, eEventCelebration)),
        ("sealed", static () => Try(1004, eEventSealedLand)),
        ("store", static () => Try(803, eEventRecharge)),
        ("newyear", static () => Try(104, eEventNewYear)),
        ("deepest", static () => TryRace(1005, eEventDiscovery)),
        ("rides", static () => TryRace(1003, eEventRideRank)),
        ("packets", static () => Try(1006, eEventRedPack, static feast =>
        {
            for (int pack = 0; pack < 3; pack++)
                Hero.OpenRedPack(feast, pack);
        })),
    ];

    static void Try(int date, eEventType kind, Action<CEventData>? begun = null)
    {
        var day = new DateTime(2026, date / Whole, date % Whole, 12, 0, 0, DateTimeKind.Utc);
        Game.SetServerTime((uint)new DateTimeOffset(day).ToUnixTimeSeconds());
        var window = Windows.Of<uiEvent>();
        var feast = Data.GetCurEvent(kind);
        window._open = feast?._uID ?? 0;
        if (feast is not null)
            begun?.Invoke(feast);
        if (feast?.Deals.FirstOrDefault() is { } best)
            Hero.GetReward(best.Takes._uItemID, 130, "sample", shows: false);
        Windows.Show(window);
    }

    static void TryRace(int date, eEventType kind)
    {
        Hero.SetMaxMapLev(420);
        Try(date, kind, race => Data._dicRace[race._uID] =
            ([.. SamplePlayers.Make(40, static (one, i) => one._keyvalue = 440 - i)], Game.GetServerTime() + Calendar.Minute));
    }
}
