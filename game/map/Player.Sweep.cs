namespace Gloamhold;

// Layers that are cleared without him.
public sealed partial class Player
{
    /// <summary>Films that can still shorten a sweep today.</summary>
    [Saved("raidtimead")] public RandomData._INT _nRaidTimeVideoNum;

    [Saved("RAID")] public readonly Sweep Sweep;

    /// <summary>Gear of colours that he has chosen is sold as soon as he finds it.</summary>
    internal bool SellsFinds { get; set; }

    /// <summary>So many seconds of what helps him only for a time are over.</summary>
    internal void PassBonusTime(float seconds) =>
        (_uDoubleEXPTime.data, _fMultiEventTime.data) = (Math.Max(0, _uDoubleEXPTime.data - seconds), Math.Max(0, _fMultiEventTime.data - seconds));
}
