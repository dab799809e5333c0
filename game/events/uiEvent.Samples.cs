/*
 * Offers named set-ups that each open the event window on one kind of event. ShowSample moves the
 * server clock to a day of 2026, looks up the event running then, lets an optional callback
 * prepare it, and shows the window. The clock, the hero and the race rankings are the shared ones,
 * so their changes outlast the sample.
 */
using static Gloamhold.eEventType;

namespace Gloamhold;

public sealed partial class uiEvent
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => ShowSample(1224, eEventAllDayMulti)),
        ("finds", static () => ShowSample(1224, eEventDropItem)),
        ("bonus", static () => ShowSample(1230, eEventMulti)),
        ("market", static () => ShowSample(1227, eEventShop)),
        ("boxes", static () => ShowSample(1227, eEventStoreMulti)),
        ("wheel", static () => ShowSample(1224, eEventSlot)),
        ("mountain", static () => ShowSample(1001, eEventWorldBoss)),
        ("party", static () => ShowSample(1004, eEventCelebration)),
        ("sealed", static () => ShowSample(1004, eEventSealedLand)),
        ("store", static () => ShowSample(803, eEventRecharge)),
        ("newyear", static () => ShowSample(104, eEventNewYear)),
        ("deepest", static () => ShowRaceSample(1005, eEventDiscovery)),
        ("rides", static () => ShowRaceSample(1003, eEventRideRank)),
        ("packets", static () => ShowSample(1006, eEventRedPack, static data =>
        {
            for (int pack = 0; pack < 3; pack++)
                Hero.OpenRedPack(data, pack);
        })),
    ];

    static void ShowSample(int date, eEventType kind, Action<CEventData>? begun = null)
    {
        // The date is month times 100 plus day: 803 gives 803 / 100 = 8 and 803 % 100 = 3, so 3
        // August.
        var day = new DateTime(2026, date / HundredPercent, date % HundredPercent, 12, 0, 0, DateTimeKind.Utc);
        Game.SetServerTime((uint)new DateTimeOffset(day).ToUnixTimeSeconds());
        var window = Windows.Of<uiEvent>();
        var data = Data.GetCurEvent(kind);
        // Set before the window is shown, because Refresh picks the page by this id. With 0, it
        // chooses a page itself.
        window._openEventId = data?._uID ?? 0;
        if (data is not null)
            begun?.Invoke(data);
        if (data?.Deals.FirstOrDefault() is { } best)
            Hero.GetReward(best.Price._uItemID, 130, "sample", shows: false);
        Windows.Show(window);
    }

    static void ShowRaceSample(int date, eEventType kind)
    {
        Hero.SetMaxMapLev(420);
        // Runs inside ShowSample, after the clock is set, so the time stored with the ranking
        // belongs to the sample's day. ShowRace then finds the ranking in _dicRace.
        ShowSample(date, kind, race => Data._dicRace[race._uID] =
            ([.. SamplePlayers.Make(40, static (one, i) => one._keyvalue = 440 - i)], Game.GetServerTime() + Calendar.Minute));
    }
}
