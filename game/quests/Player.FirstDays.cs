namespace Gloamhold;

// When he set out, and what he gets for those whom he invites.
public sealed partial class Player
{
    [Saved("popular")] readonly List<uint> _arrPopular = [];

    /// <summary>When he set out, by the server's clock.</summary>
    public RandomData._UINT _createTime;

    public bool IsNewPlayer() => _uNewFlag.data == 0;

    public void ClearNewPlayerFlag()
    {
        _uNewFlag.data = 1;
        DataManager.Instance().SaveUserData();
    }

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
}
