namespace Gloamhold;

// When he set out.
public sealed partial class Player
{
    /// <summary>When he set out, by the server's clock.</summary>
    public RandomData._UINT _createTime;

    /// <summary>How many midnights have passed since he set out.</summary>
    public uint GetCreateDurationDays() => Calendar.DayOf(GameApplication.Instance.GetServerTime()) - Calendar.DayOf(_createTime.data);
}
