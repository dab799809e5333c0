namespace Gloamhold;

// The notices that he has read, and the meal that hangs under them.
public sealed partial class Player
{
    /// <summary>The last notice that he has read.</summary>
    [Saved] public RandomData._UINT _uNoticeVersion;

    /// <summary>The energy of the last meal that still hangs on the board; 0 if he has eaten it.</summary>
    [Saved] public RandomData._UINT _uCanGet12HourEnergy;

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

    /// <summary>What Nana Burr has hung up for him at the last meal; empty if he has eaten it.</summary>
    public IReadOnlyList<CItemInfo> Meal => _uCanGet12HourEnergy.data == 0 ? [] : [new(Resource.Energy, (int)_uCanGet12HourEnergy.data)];

    public IReadOnlyList<CItemInfo> TakeMeal()
    {
        var meal = Meal;
        _uCanGet12HourEnergy.data = 0;
        TakePrizes(meal, nameof(TakeMeal));
        return meal;
    }
}
