namespace Gloamhold;

// His way up the training ladder.
public sealed partial class Player
{
    /// <summary>Steps of the training ladder that he has passed.</summary>
    [Saved("trainPveLv")] public RandomData._UINT _trainPveLv;

    /// <summary>Who waits on the next rung; null at the top.</summary>
    public TrainPveData? NextRung => DataManager.Instance()._dicTrainData.GetValueOrDefault(_trainPveLv.data + 1);

    /// <summary>He has beaten the next rung, and gets what it promises.</summary>
    public List<CItemInfo> ClimbRung()
    {
        var prizes = NextRung?._reward ?? [];
        _trainPveLv.data++;
        foreach (var prize in prizes)
            GetReward(prize._uItemID, prize._nItemNum, nameof(ClimbRung), GainKind.Promised, shows: false);
        DataManager.Instance().SaveUserData();
        return prizes;
    }
}
