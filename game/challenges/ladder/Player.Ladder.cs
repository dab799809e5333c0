namespace Gloamhold;

// His way up the training ladder.
public sealed partial class Player
{
    /// <summary>Steps of the training ladder that he has passed.</summary>
    [Saved("trainPveLv")] public RandomData._UINT _trainPveLv;

    /// <summary>Who waits on the next rung; null at the top.</summary>
    public TrainPveData? NextRung => DataManager.Instance()._dicTrainData.GetValueOrDefault(_trainPveLv.data + 1);

    /// <summary>He has beaten the next rung, and gets what it promises.</summary>
    /// <returns>That, gear as it lies in his bag now.</returns>
    public List<Item> ClimbRung()
    {
        var prizes = NextRung?._reward ?? [];
        _trainPveLv.data++;
        List<Item> got = [.. prizes.Select(prize => TakePrize(prize._uItemID, prize._nItemNum, nameof(ClimbRung)))];
        DataManager.Instance().SaveUserData();
        return got;
    }
}
