namespace Gloamhold;

// What he has carried out of the special layers.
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

    /// <summary>The ranking begins anew. What he has ever reached stays.</summary>
    public void ClearSpecialCurBestRecord()
    {
        foreach (var record in _dicSpecicalRecord.Values)
            record._curBestRecord.data = record._rank.data = 0;
    }

    /// <summary>He has been deep enough to run it.</summary>
    public bool IsOpen(SpecialLevelData race) => GetMaxMapLev() >= race._uUnlockLevel;

    /// <summary>The most that he has carried out of it.</summary>
    public uint BestOf(SpecialLevelData race) => GetSpecialRecordInfo(race._id)?._uBestRecord.data ?? 0;

    /// <summary>A chest waits for him that he has earned.</summary>
    public bool CanTakePrize(SpecialLevelData race, int chest) => race.GetStar(BestOf(race)) > chest && !HasPrize(race, chest);

    public bool HasPrize(SpecialLevelData race, int chest) => GetSpecialRecordInfo(race._id)?._uGetBox[chest] == 1;

    /// <summary>Opens a chest that he has earned. Gives what was in it; nothing if it isn't his, or no longer.</summary>
    public IReadOnlyList<CItemInfo> TakePrize(SpecialLevelData race, int chest)
    {
        if (!CanTakePrize(race, chest))
            return [];
        GetSpecialRecordInfo(race._id)!._uGetBox[chest] = 1;
        foreach (var prize in race._dicItemInfo[chest])
            GetReward(prize._uItemID, prize._nItemNum, nameof(TakePrize), GainKind.Promised, shows: false);
        return race._dicItemInfo[chest];
    }

    /// <summary>A chest waits for him in one of the races.</summary>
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

    /// <summary>Writes down how a race ended. He is paid for what is more than he ever carried out of it.</summary>
    public RaceResult Finish(Race race)
    {
        var (level, score) = (race.Level, race.Got);
        uint before = BestOf(level);
        var record = GetSpecialRecordInfo(level._id) ?? new();
        record._id.data = level._id;
        record._uBestRecord.data = Math.Max(before, score);
        record._curBestRecord.data = Math.Max(record._curBestRecord, score);
        uint gain = record._uBestRecord - Math.Min(record._uBestRecord, record._uCurGetReward); // the world may remember a race that his save had lost
        record._uCurGetReward.data += gain;
        UpdateSpecialRecordInfo(record);
        if (gain > 0)
            GetReward(race.Prize, gain, nameof(Finish), GainKind.Promised, shows: false);
        int stars = level.GetStar(score);
        if (stars > 0)
            Did(Deed.WonStar, 1, level._id);
        DataManager.Instance().SaveUserData(); // he doesn't run it again if the game is torn away now
        return new(level, race.Prize, score, before, gain, stars);
    }
}
