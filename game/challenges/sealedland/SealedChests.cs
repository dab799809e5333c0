namespace Gloamhold;

/// <summary>A row of chests in the sealed land: what opens each, what is in it, and which the hero has taken.</summary>
/// <param name="chestList">The chests as the server sends them: each with the amount that opens it, item ids and counts.</param>
/// <param name="taken">A character for each chest; "0" if the hero has not taken it.</param>
public sealed class SealedChests(string chestList, string taken)
{
    public IReadOnlyList<(float From, CItemInfo[] Items)> All { get; } =
        [.. ServerLists.Entries(chestList, 1).Select(static entry => (CsvRow.Number<float>(entry[0]) ?? float.MaxValue, ServerLists.Items(entry[1..])))];

    public bool IsTaken(int chest) => SealedLandInfo.IsChestTaken(taken, chest);

    /// <summary>True if this amount opens a chest that the hero has not taken.</summary>
    public bool CanOpen(int chest, float amount) => chest < All.Count && All[chest].From <= amount && !IsTaken(chest);

    /// <summary>True if this amount opens any chest that the hero has not taken.</summary>
    public bool CanOpenAny(float amount) => Enumerable.Range(0, All.Count).Any(chest => CanOpen(chest, amount));

    /// <summary>Returns the fill of a progress bar, from 0 to 1, on which the chests are equally far apart.</summary>
    public float GetBarFill(float amount)
    {
        float whole = 0, before = 0;
        foreach (var (from, _) in All)
        {
            whole += from <= amount ? 1 : Math.Max(0, (amount - before) / (from - before));
            before = from;
            if (from > amount)
                break;
        }
        return All.Count == 0 ? 0 : whole / All.Count;
    }
}
