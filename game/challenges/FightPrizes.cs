namespace Gloamhold;

/// <summary>What one fight against somebody whom all share is worth, from the least damage on.</summary>
/// <param name="told">Step, least and most damage, and what there is for that.</param>
public sealed class FightPrizes(string told)
{
    public IReadOnlyList<(long Least, long Most, CItemInfo[] Items)> Steps { get; } =
        [.. Told.Entries(told, 3).Select(static entry => (Told.Number(entry[1]), Told.Number(entry[2]), Told.Items(entry[3..])))];

    /// <summary>The step that a fight has reached; -1 for none.</summary>
    public int For(long damage) => damage < 1 ? -1 : Steps.ToList().FindIndex(prize => prize.Least <= damage && damage <= prize.Most);
}
