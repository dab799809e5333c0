using System.Text.Json.Nodes;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// Events that the server adds to the game's own calendar.
public sealed partial class Network
{
    string _strEventDataVersion = "";

    public void RequestEventData() => Ask("/geteventdata.php", new() { ["rc"] = "login", ["version"] = _strEventDataVersion }, eRequestEventdataError, SetEventData);

    public void RequestEventShopData() => Ask("/eventshop.php", new() { ["rc"] = "eventshop" }, eEventShopDataRequestError, static answer =>
    {
        foreach (var shop in ReadEvents(answer["shopeventdata"]))
        {
            Data._ListEventData.RemoveAll(data => !data.IsFromCalendar && data._uID == shop._uID);
            Data._ListEventData.Insert(0, shop);
        }
    });

    /// <summary>Requests the ranking of a race event, unless the last answer is still valid.</summary>
    /// <param name="eventId">The event's id.</param>
    /// <param name="comparesRides">True if the heroes compare their rides, false if they compare their depth.</param>
    public void RequestEventRanking(uint eventId, bool comparesRides, Action failed)
    {
        if (IsStillValid(Data._dicRace.GetValueOrDefault(eventId).Until))
            return;
        if (comparesRides)
            ReportRides();
        var request = comparesRides ? CreateHeroRequest("RideRank", "getrank") : CreateHeroRequest("discovery", action: null);
        request["eventid"] = eventId.ToJsonText();
        Ask(comparesRides ? "/class.riderank.php" : Game, request, comparesRides ? eRequestRideRank : eRequestDiscovery, answer =>
            Data._dicRace[eventId] = (PlayerInfo.ReadAll(answer["data"], comparesRides ? "fightval" : "maxmaplev"), App.GetServerTime() + answer["expireTime"].As(0u)), failed);
    }

    void SetEventData(JsonObject answer)
    {
        if (answer["eventtable"] is { } table)
        {
            var events = ReadEvents(table);
            Data._ListEventData.RemoveAll(static data => !data.IsFromCalendar);
            Data._ListEventData.InsertRange(0, events.Where(static data => data._eEventType != eEventType.eEventShop));
            if (events.Exists(static data => data._eEventType == eEventType.eEventShop))
                RequestEventShopData(); // another request brings the shops with their goods
            if (Hero is { } hero && events.Find(data => data._eEventType == eEventType.eEventMulti && data.IsOpenTo(hero, App.GetServerTime(), hero.GetMaxMapLev())) is { } bonus)
                hero._uMultiEndTime.data = bonus._uEndTime;
        }
        _strEventDataVersion = answer["version"].Text();
    }

    /// <summary>Reads a list of events. Invalid ones are left out.</summary>
    static List<CEventData> ReadEvents(JsonNode? sent)
    {
        var events = new List<CEventData>();
        foreach (var one in sent as JsonArray ?? [])
            TryRead(() => events.Add(CEventData.Read(one)), "an event");
        return events;
    }

    [Hears("eventdata_version")]
    void OnEventVersion(JsonNode value)
    {
        if (value.Text() is not "-1" and var version && version != _strEventDataVersion)
            RequestEventData();
    }
}
