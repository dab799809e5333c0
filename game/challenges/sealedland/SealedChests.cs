namespace Gloamhold;

/// <summary>A row of chests in the sealed land: what opens each, what is in it, and which the hero has taken.</summary>
/// <param name="told">For each from where on it opens, and what is in it.</param>
/// <param name="taken">A letter for each.</param>
public sealed class SealedChests(string told, string taken)
{
    public IReadOnlyList<(float From, CItemInfo[] Items)> All { get; } =
        [.. Told.Entries(told, 1).Select(static entry => (CsvRow.Number<float>(entry[0]) ?? float.MaxValue, Told.Items(entry[1..])))];

    public bool IsTaken(int chest) => SealedLandInfo.IsMarked(taken, chest);

    /// <summary>It can be opened by whoever has so much, and isn't taken.</summary>
    public bool IsReady(int chest, float amount) => chest < All.Count && All[chest].From <= amount && !IsTaken(chest);

    /// <summary>Whoever has so much can open one of them.</summary>
    public bool HasReady(float amount) => Enumerable.Range(0, All.Count).Any(chest => IsReady(chest, amount));

    /// <summary>How far a bar reaches that has a chest at the end of each of its equal parts.</summary>
    public float Reached(float amount)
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
