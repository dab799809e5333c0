namespace Gloamhold;

// The hero's progress on the training ladder.
public sealed partial class Player
{
    /// <summary>The highest rung of the training ladder that the hero has beaten; 0 for none.</summary>
    [Saved("trainPveLv")] public RandomData._UINT _trainPveLv;

    /// <summary>The next rung to beat; null at the top.</summary>
    public TrainPveData? NextRung => DataManager.Instance()._dicTrainData.GetValueOrDefault(_trainPveLv.data + 1);

    /// <summary>Counts the next rung as beaten, and gives the hero its reward.</summary>
    /// <returns>The reward. Pieces of gear are the same objects as in the hero's bag.</returns>
    public List<Item> ClimbRung()
    {
        var prizes = NextRung?._reward ?? [];
        _trainPveLv.data++;
        List<Item> got = [.. prizes.Select(prize => TakePrize(prize._uItemID, prize._nItemNum, nameof(ClimbRung)))];
        DataManager.Instance().SaveUserData();
        return got;
    }
}
