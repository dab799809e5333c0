namespace Gloamhold;

/// <summary>What may lie on the wheel for those who have been so deep: for each of its places some prizes, and how often the pointer stops there.</summary>
public sealed class SlotData(CsvRow row)
{
    const int FirstPlace = 3;

    public readonly uint _low = row.Uint(1); // layers, both ends included
    public readonly uint _high = row.Uint(2);
    public readonly (uint Id, uint Count)[][] _prizes = [.. Enumerable.Range(0, SlotRewardData.SLOTITEM_MAX).Select(place => row.Pairs(FirstPlace + 2 * place))];
    public readonly uint[] _rates = [.. Enumerable.Range(0, SlotRewardData.SLOTITEM_MAX).Select(place => row.Uint(FirstPlace + 1 + 2 * place))];

    /// <summary>The first row that a hero of that layer may have; null without one.</summary>
    public static SlotData? At(uint layer) => Find(row => row._low <= layer && layer <= row._high);

    /// <summary>The row of just these layers.</summary>
    public static SlotData? Of(uint low, uint high) => Find(row => (row._low, row._high) == (low, high));

    /// <summary>The table is read anew each time, so that a patch shows at once.</summary>
    static SlotData? Find(Predicate<SlotData> fits)
    {
        var rows = new List<SlotData>();
        Records.Load("@slot", rows, static row => new(row));
        return rows.Find(fits);
    }
}
