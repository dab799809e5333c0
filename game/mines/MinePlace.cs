namespace Gloamhold;

/// <summary>A place that heroes fight for, and who holds it since when.</summary>
/// <param name="Number">Among all places of its war, from 0.</param>
/// <param name="Kind">Gold, iron, copper or silver, from 1 on.</param>
/// <param name="Output">A minute.</param>
public sealed record MinePlace(int Number, MineWar._MineType Size, PlayerInfo? Holder, uint Since, uint Kind, uint Output)
{
    /// <summary>So much of what was dug here has been shared out already.</summary>
    public long Paid { get; init; }

    /// <summary>Until then nobody may fight for it.</summary>
    public uint ProtectedUntil { get; init; }

    /// <summary>What has been dug for its holder.</summary>
    public long Dug(uint now) => Holder is null || now < Since ? 0 : Math.Max(0, (now - Since) / Calendar.Minute * (long)Output - Paid);

    /// <summary>What whoever beats him gets of that.</summary>
    public long Prize(uint now) => (long)(Dug(now) * MineWarRules.PlunderRate);
}
