namespace Gloamhold;

// When he set out.
public sealed partial class Player
{
    const uint Earliest = 1_704_067_200; // 2024: a clock that says less has lost its time

    /// <summary>When he set out, by the server's clock; 0 while it hasn't told.</summary>
    public RandomData._UINT _createTime;

    /// <summary>That, by each clock that he has had: if one was wrong, or the world began anew, the others know better.</summary>
    [Saved("setout")] readonly List<uint> _starts = [];

    /// <summary>How many midnights have passed since he set out.</summary>
    public uint GetCreateDurationDays() => Calendar.DayOf(GameApplication.Instance.GetServerTime()) - Calendar.DayOf(_createTime.data);

    /// <summary>The world says when it met him first.</summary>
    public void SetOut(uint time)
    {
        _createTime.data = time;
        CheckStart(GameApplication.Instance.GetServerTime());
    }

    /// <summary>The latest start that can be true holds. If none can, he sets out now.</summary>
    void CheckStart(uint now)
    {
        if (_createTime.data == 0 || now < Earliest)
            return;
        uint start = 0;
        foreach (uint one in _starts)
            start = IsPossible(one) ? Math.Max(start, one) : start;
        if (start == 0)
            _starts.Add(start = IsPossible(_createTime.data) ? _createTime.data : now);
        _createTime.data = start;

        bool IsPossible(uint time) => time >= Earliest && time <= now;
    }
}
