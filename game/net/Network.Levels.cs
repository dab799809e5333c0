using System.Text.Json.Nodes;

namespace Gloamhold;

// How others have done on the same layers, in the same races, and with the same rides.
public sealed partial class Network
{
    /// <summary>Reports the result of a race. The answer brings the hero's place in this week's ranking.</summary>
    public void SaveRaceRecord(SpecialLevelData race, uint record, Action? unheard = null) => Report((heard, failed) => RequestSpecialLevelPlayerInfo("save", race, record, answer =>
    {
        HeedNewWeek(answer);
        HearRecord(race, answer);
        Data._dicRaceRankUntil.Remove(race._id); // he may stand in it now
        App.Windows.Changed();
        heard();
    }, failed), unheard);

    /// <summary>Asks for the best of a race in this week.</summary>
    public void RequestRaceRank(SpecialLevelData race, Action? failed = null) => RequestSpecialLevelPlayerInfo("get", race, 0, answer =>
    {
        Data._dicSpecialLevelPlayInfo[race._id] = PlayerInfo.ReadAll(answer["levelinfo"], "record");
        HearRecord(race, answer); // others have run since he did
        Data._dicRaceRankUntil[race._id] = answer["nextupdatetime"].As(0u);
        App.Windows.Changed();
    }, failed);

    /// <summary>Asks whether the rankings have begun anew. What he reached before counts no longer for them.</summary>
    public void CheckRaceReset() => RequestSpecialLevelPlayerInfo("checkreset", null, 0, HeedNewWeek);

    /// <summary>Others shall see that he has opened the door behind a layer.</summary>
    public void SaveDoorOpened(uint layer) => RequestLevelPlayerInfo("save", layer, _ => RequestDoorOpeners(layer));

    /// <summary>Asks who has lately opened the door behind a layer.</summary>
    public void RequestDoorOpeners(uint layer) => RequestLevelPlayerInfo("get", layer, answer =>
    {
        Data._dicLevelPlayInfo[layer] = PlayerInfo.ReadAll(answer["levelinfo"], "power");
        App.Windows.Changed();
    });

    /// <summary>Asks whose rides are the best.</summary>
    /// <param name="ride">Its id; 0 for all rides together.</param>
    public void RequestRideRank(uint ride, Action? failed = null)
    {
        if (Holds(Data._lastRequestRideRankTime.GetValueOrDefault(ride)))
            return;
        var request = Introduce("ride", "rank");
        request["rideid"] = ride;
        Ask(Game, request, eNetworkError.eRequestRideRank, answer =>
        {
            Data._dicRideRank[ride] = PlayerInfo.ReadAll(answer["data"], "fightval");
            Data._lastRequestRideRankTime[ride] = App.GetServerTime() + answer["refreshTime"].As(0u);
            App.Windows.Changed();
        }, failed);
    }

    /// <summary>Tells the values of his rides that have changed: all together, and then one after the other.</summary>
    public void ReportRides()
    {
        if (Hero is { } hero && hero._dicRide.Values.Any(static ride => ride._attrChanged))
            ReportRide(0, hero.GetAllRideFight(), null, ReportNextRide);
    }

    void ReportNextRide()
    {
        if (Hero?._dicRide.Values.FirstOrDefault(static ride => ride._attrChanged) is not { } ride)
            return;
        uint power = ride.GetFightVal();
        var data = ride.PackJsonData();
        data[RideData.Attributes + 1] = "0"; // once it is told
        ReportRide(ride._id, power, data, () =>
        {
            ride._attrChanged = ride.GetFightVal() != power;
            ReportNextRide();
        });
    }

    void ReportRide(uint id, uint power, JsonArray? data, Action told)
    {
        var request = Introduce("ride", "info");
        (request["rideid"], request["fightval"]) = (id, power);
        if (data is not null)
            request["data"] = data;
        Ask(Game, request, eNetworkError.eRequestDiscovery, _ =>
        {
            Data._lastRequestRideRankTime.Remove(id); // his place may be another now
            told();
        });
    }

    /// <summary>How he stands in a race. The world also knows what his save has lost, or what a clock that was ahead has ended.</summary>
    static void HearRecord(SpecialLevelData race, JsonObject answer)
    {
        uint best = answer["best_record"].As(0u);
        if (Hero is not { } hero || best == 0 && hero.GetSpecialRecordInfo(race._id) is null)
            return; // he has never run it
        var known = hero.GetSpecialRecordInfo(race._id) ?? new() { _id = race._id.Guarded() };
        known._uBestRecord.data = Math.Max(known._uBestRecord, best);
        known._curBestRecord.data = Math.Max(known._curBestRecord, answer["cur_best_recrod"].As(0u));
        hero.UpdateSpecialRecordInfo(known);
        hero.SetSpecialRecordRank(race._id, answer["cur_rank"].As(0u));
    }

    void HeedNewWeek(JsonObject answer)
    {
        if (!answer["needreset"].As(false))
            return;
        Hero?.ClearSpecialCurBestRecord();
        Data.SaveUserData();
        RequestSpecialLevelPlayerInfo("havereset", null, 0, null);
    }

    void RequestSpecialLevelPlayerInfo(string action, SpecialLevelData? race, uint record, Action<JsonObject>? answered, Action? failed = null)
    {
        var request = Introduce("speciallevel", action);
        if (race is not null)
        {
            (request["level"], request["levelid"], request["type"], request["record"]) = (race._uLevel, race._id, race._type.ToString(), record);
            request["weekbest"] = Hero?.GetSpecialRecordInfo(race._id)?._curBestRecord.data; // the server may not have heard of that race
        }
        Ask(Game, request, eNetworkError.eRequestSaveLevelPlayerInfoFailed, answered, failed);
    }

    void RequestLevelPlayerInfo(string action, uint layer, Action<JsonObject>? answered)
    {
        var request = Introduce("levelplayer", action);
        (request["level"], request["data"]) = (layer, Hero?.PackToJsonData(true));
        Ask(Game, request, eNetworkError.eRequestSaveLevelPlayerInfoFailed, answered);
    }
}
