namespace Gloamhold;

/// <summary>A mine that heroes fight for, its holder, and the server time since which he has held it.</summary>
/// <param name="Number">The index among all mines of its war.</param>
/// <param name="Kind">The metal: 1 for gold, 2 for iron, 3 for copper, 4 for silver.</param>
/// <param name="Output">The amount dug per minute.</param>
public sealed record MinePlace(int Number, MineWar._MineType Size, PlayerInfo? Holder, uint Since, uint Kind, uint Output)
{
    /// <summary>The part of the dug metal that rivals have already looted.</summary>
    public long Looted { get; init; }

    /// <summary>The server time until which nobody can fight for the mine.</summary>
    public uint ProtectedUntil { get; init; }

    /// <summary>Returns the amount that was dug for the holder, less what rivals have looted.</summary>
    public long YieldAt(uint now) => Holder is null || now < Since ? 0 : Math.Max(0, (now - Since) / Calendar.Minute * (long)Output - Looted);

    /// <summary>Returns the amount that a hero gets for beating the holder.</summary>
    public long LootAt(uint now) => (long)(YieldAt(now) * MineWarRules.PlunderRate);
}
