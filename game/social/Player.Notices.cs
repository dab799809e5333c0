namespace Gloamhold;

// The town hall's notice board. After the last notice, the hero finds a free meal there, which gives energy.
public sealed partial class Player
{
    /// <summary>The id of the last notice that the hero has read.</summary>
    [Saved] public RandomData._UINT _uNoticeVersion;

    /// <summary>The energy of the meal on the board; 0 if the hero has taken it.</summary>
    [Saved] public RandomData._UINT _uCanGet12HourEnergy;

    /// <summary>The next notice for the hero; null if there is none, or he must get deeper first.</summary>
    public NoticeData? Notice => DataManager.Instance()._arrNotice.Find(notice => notice._id > _uNoticeVersion.data) is { } next && next._layer <= GetMaxMapLev() ? next : null;

    public IReadOnlyList<CItemInfo> TakeNotice()
    {
        if (Notice is not { } notice)
            return [];
        _uNoticeVersion.data = notice._id;
        TakePrizes(notice._gifts, nameof(TakeNotice));
        return notice._gifts;
    }

    /// <summary>The energy of the meal on the board, as a gift; empty if the hero has taken it.</summary>
    public IReadOnlyList<CItemInfo> Meal => _uCanGet12HourEnergy.data == 0 ? [] : [new(Resource.Energy, (int)_uCanGet12HourEnergy.data)];

    public IReadOnlyList<CItemInfo> TakeMeal()
    {
        var meal = Meal;
        _uCanGet12HourEnergy.data = 0;
        TakePrizes(meal, nameof(TakeMeal));
        return meal;
    }
}
