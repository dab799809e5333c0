namespace Gloamhold;

// What a new hero gets in his first week, and for those whom he invites.
public sealed partial class Player
{
    const int Days = 7, RewardsADay = 6, OffersADay = 5;
    const int Unset = -1;

    [Saved("ROHD1")] ulong _uRoadOfHeroData1; // a bit for each reward
    [Saved("ROHD3_2")] public RandomData._UINT _uRoadOfHeroData3; // the rewards for purchases

    [Saved("ROHD2")] readonly ArrayTemplate_INT _arrRoadOfHeroData2 = Filled(Days * OffersADay, Unset); // of each offer, how often he can still take it
    [Saved("popular")] readonly List<uint> _arrPopular = [];

    /// <summary>When he set out, by the server's clock.</summary>
    public RandomData._UINT _createTime;

    public bool IsNewPlayer() => _uNewFlag.data == 0;

    public void ClearNewPlayerFlag()
    {
        _uNewFlag.data = 1;
        DataManager.Instance().SaveUserData();
    }

    public bool IsRoadOfHeroData1Got(int day, int index) => (_uRoadOfHeroData1 >> (day * RewardsADay + index) & 1) != 0;

    public void SetRoadOfHeroData1Got(int day, int index) => _uRoadOfHeroData1 |= 1UL << (day * RewardsADay + index);

    /// <summary>How often he can still take an offer; -1 while nobody has said so yet.</summary>
    public int GetRoadOfHeroData2Count(int day, int index) => _arrRoadOfHeroData2[day * OffersADay + index];

    public void SetRoadOfHeroData2Count(int day, int index, int count) => _arrRoadOfHeroData2[day * OffersADay + index] = count;

    /// <summary>How far the reward for an invitation has come.</summary>
    public uint GetPopularStatus(int index) => _arrPopular.ElementAtOrDefault(index);

    public void SetPopularStatus(int index, uint count)
    {
        while (_arrPopular.Count <= index)
            _arrPopular.Add(0);
        _arrPopular[index] = count;
    }

    /// <summary>How many midnights have passed since he set out.</summary>
    public uint GetCreateDurationDays() => Calendar.DayOf(GameApplication.Instance.GetServerTime()) - Calendar.DayOf(_createTime.data);

    static ArrayTemplate_INT Filled(int count, int value)
    {
        var array = new ArrayTemplate_INT(count);
        for (int i = 0; i < count; i++)
            array[i] = value;
        return array;
    }
}
