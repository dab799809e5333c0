using System.Text.Json.Nodes;

namespace Gloamhold;

// Rankings of races and rides, and the heroes who have opened the door of a layer.
public sealed partial class Network
{
    /// <summary>Reports the result of a race. The answer brings the hero's place in this week's ranking.</summary>
    public void SaveRaceRecord(SpecialLevelData race, uint record, Action? unanswered = null) => Report((answered, failed) => RequestSpecialLevelPlayerInfo("save", race, record, answer =>
    {
        ResetIfNewWeek(answer);
        UpdateRaceRecord(race, answer);
        Data._dicRaceRankUntil.Remove(race._id); // the hero may be in the ranking now
        answered();
    }, failed), unanswered);

    /// <summary>Requests this week's ranking of a race.</summary>
    public void RequestRaceRank(SpecialLevelData race, Action? failed = null) => RequestSpecialLevelPlayerInfo("get", race, record: 0, answer =>
    {
        Data._dicSpecialLevelPlayInfo[race._id] = PlayerInfo.ReadAll(answer["levelinfo"], "record");
        UpdateRaceRecord(race, answer); // rivals may have changed the hero's rank since his race
        Data._dicRaceRankUntil[race._id] = answer["nextupdatetime"].As(0u);
    }, failed);

    /// <summary>Asks whether a new week has begun for the races. If so, the hero's records of the week are reset.</summary>
    public void CheckRaceReset() => RequestSpecialLevelPlayerInfo("checkreset", race: null, record: 0, ResetIfNewWeek);

    /// <summary>Tells the server that the hero has opened the door behind a layer, so that others can see it.</summary>
    public void SaveDoorOpened(uint layer) => RequestLevelPlayerInfo("save", layer, _ => RequestDoorOpeners(layer));

    /// <summary>Requests the heroes who have lately opened the door behind a layer.</summary>
    public void RequestDoorOpeners(uint layer) =>
        RequestLevelPlayerInfo("get", layer, answer => Data._dicLevelPlayInfo[layer] = PlayerInfo.ReadAll(answer["levelinfo"], "power"));

    /// <summary>Requests the ranking of a ride, unless the last answer is still valid.</summary>
    /// <param name="ride">The ride's id; 0 for all rides of a hero together.</param>
    public void RequestRideRank(uint ride, Action? failed = null)
    {
        if (IsStillValid(Data._lastRequestRideRankTime.GetValueOrDefault(ride)))
            return;
        var request = CreateHeroRequest("ride", "rank");
        request["rideid"] = ride;
        Ask(Game, request, eNetworkError.eRequestRideRank, answer =>
        {
            Data._dicRideRank[ride] = PlayerInfo.ReadAll(answer["data"], "fightval");
            Data._lastRequestRideRankTime[ride] = App.GetServerTime() + answer["refreshTime"].As(0u);
        }, failed);
    }

    /// <summary>Reports the power of the hero's rides if it has changed: first of all together, then of each changed one.</summary>
    public void ReportRides()
    {
        if (Hero is { } hero && hero._dicRide.Values.Any(static ride => ride._attrChanged))
            ReportRide(id: 0, hero.GetAllRideFight(), data: null, ReportNextRide);
    }

    void ReportNextRide()
    {
        if (Hero?._dicRide.Values.FirstOrDefault(static ride => ride._attrChanged) is not { } ride)
            return;
        uint power = ride.GetFightVal();
        var data = ride.PackJsonData();
        data[RideData.AttributeCount + 1] = "0"; // the flag for changes that the server doesn't know
        ReportRide(ride._id, power, data, () =>
        {
            ride._attrChanged = ride.GetFightVal() != power;
            ReportNextRide();
        });
    }

    void ReportRide(uint id, uint power, JsonArray? data, Action answered)
    {
        var request = CreateHeroRequest("ride", "info");
        (request["rideid"], request["fightval"]) = (id, power);
        if (data is not null)
            request["data"] = data;
        Ask(Game, request, eNetworkError.eRequestDiscovery, _ =>
        {
            Data._lastRequestRideRankTime.Remove(id); // the hero's place may have changed
            answered();
        });
    }

    /// <summary>Takes over the hero's record and rank in a race. The server's record may be better: a save can get lost, and a wrong clock can end the week early.</summary>
    static void UpdateRaceRecord(SpecialLevelData race, JsonObject answer)
    {
        uint best = answer["best_record"].As(0u);
        if (Hero is not { } hero || best == 0 && hero.GetSpecialRecordInfo(race._id) is null)
            return; // the hero has never run this race
        var known = hero.GetSpecialRecordInfo(race._id) ?? new() { _id = race._id.Guarded() };
        known._uBestRecord.data = Math.Max(known._uBestRecord, best);
        known._curBestRecord.data = Math.Max(known._curBestRecord, answer["cur_best_recrod"].As(0u));
        hero.UpdateSpecialRecordInfo(known);
        hero.SetSpecialRecordRank(race._id, answer["cur_rank"].As(0u));
    }

    void ResetIfNewWeek(JsonObject answer)
    {
        if (!answer["needreset"].As(false))
            return;
        Hero?.ClearSpecialCurBestRecord();
        Data.SaveUserData();
        RequestSpecialLevelPlayerInfo("havereset", race: null, record: 0, answered: null);
    }

    void RequestSpecialLevelPlayerInfo(string action, SpecialLevelData? race, uint record, Action<JsonObject>? answered, Action? failed = null)
    {
        var request = CreateHeroRequest("speciallevel", action);
        if (race is not null)
        {
            (request["level"], request["levelid"], request["type"], request["record"]) = (race._uLevel, race._id, race._type.ToString(), record);
            request["weekbest"] = Hero?.GetSpecialRecordInfo(race._id)?._curBestRecord.data; // the server may not have heard of that race
        }
        Ask(Game, request, eNetworkError.eRequestSaveLevelPlayerInfoFailed, answered, failed);
    }

    void RequestLevelPlayerInfo(string action, uint layer, Action<JsonObject>? answered)
    {
        var request = CreateHeroRequest("levelplayer", action);
        (request["level"], request["data"]) = (layer, Hero?.PackToJsonData(bSynch: true));
        Ask(Game, request, eNetworkError.eRequestSaveLevelPlayerInfoFailed, answered);
    }
}
