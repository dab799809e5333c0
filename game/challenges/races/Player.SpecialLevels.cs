namespace Gloamhold;

// The hero's records and prizes in the races.
public sealed partial class Player
{
    readonly Dictionary<uint, SpecialLevelRecordInfo> _dicSpecicalRecord = [];

    public SpecialLevelRecordInfo? GetSpecialRecordInfo(uint key) => _dicSpecicalRecord.GetValueOrDefault(key);

    public void UpdateSpecialRecordInfo(SpecialLevelRecordInfo data) => _dicSpecicalRecord[data._id.data] = data;

    public void SetSpecialRecordRank(uint key, uint Rank)
    {
        if (GetSpecialRecordInfo(key) is { } record)
            record._rank.data = Rank;
    }

    /// <summary>Clears the hero's results of the week, for a new ranking. His records stay.</summary>
    public void ClearSpecialCurBestRecord()
    {
        foreach (var record in _dicSpecicalRecord.Values)
            record._curBestRecord.data = record._rank.data = 0;
    }

    /// <summary>True if the hero has been deep enough to run a race.</summary>
    public bool CanEnterRace(SpecialLevelData race) => GetMaxMapLev() >= race._uUnlockLevel;

    /// <summary>Returns the hero's record in a race; 0 for none.</summary>
    public uint GetRaceRecord(SpecialLevelData race) => GetSpecialRecordInfo(race._id)?._uBestRecord.data ?? 0;

    /// <summary>True if the hero has earned a chest and has not opened it yet.</summary>
    public bool CanTakePrize(SpecialLevelData race, int chest) => race.GetStar(GetRaceRecord(race)) > chest && !HasTakenPrize(race, chest);

    public bool HasTakenPrize(SpecialLevelData race, int chest) => GetSpecialRecordInfo(race._id)?._uGetBox[chest] == 1;

    /// <summary>Opens a chest and returns its contents; nothing if the hero has not earned it, or has opened it before.</summary>
    public IReadOnlyList<CItemInfo> TakePrize(SpecialLevelData race, int chest)
    {
        if (!CanTakePrize(race, chest))
            return [];
        GetSpecialRecordInfo(race._id)!._uGetBox[chest] = 1;
        foreach (var prize in race._dicItemInfo[chest])
            GetReward(prize._uItemID, prize._nItemNum, nameof(TakePrize), GainKind.Promised, shows: false);
        return race._dicItemInfo[chest];
    }

    /// <summary>True if the hero can open a chest of any race.</summary>
    public bool HasRacePrize
    {
        get
        {
            foreach (var race in DataManager.Instance()._dicSpecialLevelData.Values)
                for (int chest = 0; chest < race._uTartget.Length; chest++)
                    if (CanTakePrize(race, chest))
                        return true;
            return false;
        }
    }

    /// <summary>Records the result of a race. The hero is paid his record, less what he has already been paid for this race.</summary>
    public RaceResult Finish(Race race)
    {
        var (level, score) = (race.Level, race.Collected);
        uint before = GetRaceRecord(level);
        var record = GetSpecialRecordInfo(level._id) ?? new();
        record._id.data = level._id;
        record._uBestRecord.data = Math.Max(before, score);
        record._curBestRecord.data = Math.Max(record._curBestRecord, score);
        uint gain = record._uBestRecord - Math.Min(record._uBestRecord, record._uCurGetReward); // compared with the earlier pay, not with the old record: the server may have restored a record whose pay was lost with a save
        record._uCurGetReward.data += gain;
        UpdateSpecialRecordInfo(record);
        if (gain > 0)
            GetReward(race.PrizeId, gain, nameof(Finish), GainKind.Promised, shows: false);
        int stars = level.GetStar(score);
        if (stars > 0)
            Did(Deed.WonStar, amount: 1, what: level._id);
        DataManager.Instance().SaveUserData(); // at once, so that a crash does not cost the hero his result
        return new(level, race.PrizeId, score, before, gain, stars);
    }
}
