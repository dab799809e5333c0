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
}
