namespace Gloamhold;

// Sweeps: layers that are cleared while the hero stays at home.
public sealed partial class Player
{
    /// <summary>The number of films that can still shorten a sweep today.</summary>
    [Saved("raidtimead")] public RandomData._INT _nRaidTimeVideoNum;

    [Saved("RAID")] public readonly Sweep Sweep;

    /// <summary>True during a sweep: gear of the colours that the player has chosen is sold as soon as it is found.</summary>
    internal bool SellsFoundGear { get; set; }

    /// <summary>Takes some seconds off the hero's temporary bonuses.</summary>
    internal void PassBonusTime(float seconds) =>
        (_uDoubleEXPTime.data, _fMultiEventTime.data) = (Math.Max(0, _uDoubleEXPTime.data - seconds), Math.Max(0, _fMultiEventTime.data - seconds));
}
