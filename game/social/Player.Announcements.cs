namespace Gloamhold;

// The announcements that the hero has seen.
public sealed partial class Player
{
    [Saved("AannouceRecord")] readonly List<CAnnouceRecord> _ListAannouceRecord = [];

    /// <summary>Counts an announcement as seen. It isn't shown again before the next start of the game.</summary>
    public void DidSee(CAnnounce news)
    {
        DataManager.Instance()._ListShowAnnounce.Add(news._uID);
        AddAnnounceRecord(news._uID, news._uEndTime);
    }

    public void AddAnnounceRecord(uint uID, uint uEndTime)
    {
        if (_ListAannouceRecord.Find(one => one._uID == uID) is not { } record)
            _ListAannouceRecord.Add(record = new() { _uID = uID, _uEndTime = uEndTime });
        record._uHaveShowTime++;
        DataManager.Instance().SaveUserData();
    }

    public int GetAnnouceHaveShowNum(uint uID) => _ListAannouceRecord.Find(one => one._uID == uID)?._uHaveShowTime ?? 0;
}
