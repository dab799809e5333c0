namespace Gloamhold;

// When the hero was created.
public sealed partial class Player
{
    const uint EarliestPlausibleTime = 1_704_067_200; // the year 2024; a clock that says less has lost its time

    /// <summary>When the hero was created, in server time; 0 until the server has said it.</summary>
    public RandomData._UINT _createTime;

    /// <summary>When the hero was created, once for each clock that has told it. The latest plausible one counts, so a wrong clock does no harm.</summary>
    [Saved("setout")] readonly List<uint> _starts = [];

    /// <summary>Returns the number of midnights since the hero was created.</summary>
    public uint GetCreateDurationDays() => Calendar.DayOf(GameApplication.Instance.GetServerTime()) - Calendar.DayOf(_createTime.data);

    public void SetCreateTime(uint time)
    {
        _createTime.data = time;
        ChooseCreateTime(GameApplication.Instance.GetServerTime());
    }

    /// <summary>Chooses the latest plausible creation time; if there is none, the current time.</summary>
    void ChooseCreateTime(uint now)
    {
        if (_createTime.data == 0 || now < EarliestPlausibleTime)
            return;
        uint start = 0;
        foreach (uint candidate in _starts)
            start = IsPossible(candidate) ? Math.Max(start, candidate) : start;
        if (start == 0)
            _starts.Add(start = IsPossible(_createTime.data) ? _createTime.data : now);
        _createTime.data = start;

        bool IsPossible(uint time) => time >= EarliestPlausibleTime && time <= now;
    }
}
