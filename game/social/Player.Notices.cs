namespace Gloamhold;

// The notices that he has read.
public sealed partial class Player
{
    /// <summary>The last notice that he has read.</summary>
    [Saved] public RandomData._UINT _uNoticeVersion;

    /// <summary>What hangs on the board for him; null until he comes deeper.</summary>
    public NoticeData? Notice => DataManager.Instance()._arrNotice.Find(notice => notice._id > _uNoticeVersion.data) is { } next && next._layer <= GetMaxMapLev() ? next : null;

    /// <summary>Takes the notice down, and gives what was pinned behind it.</summary>
    public IReadOnlyList<CItemInfo> TakeNotice()
    {
        if (Notice is not { } notice)
            return [];
        _uNoticeVersion.data = notice._id;
        TakePrizes(notice._gifts, nameof(TakeNotice));
        return notice._gifts;
    }
}
