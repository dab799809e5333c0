namespace Gloamhold;

/// <summary>The wheel for a range of layers: for each of its ten places, the possible prizes and how often the hand stops there.</summary>
public sealed class SlotData(CsvRow row)
{
    const int FirstPlace = 3;

    public readonly uint _low = row.Uint(1); // the range of layers, both ends included
    public readonly uint _high = row.Uint(2);
    public readonly (uint Id, uint Count)[][] _prizes = [.. Enumerable.Range(0, SlotRewardData.SLOTITEM_MAX).Select(place => row.Pairs(FirstPlace + 2 * place))];
    public readonly uint[] _rates = [.. Enumerable.Range(0, SlotRewardData.SLOTITEM_MAX).Select(place => row.Uint(FirstPlace + 1 + 2 * place))];

    /// <summary>Returns the first row for a hero whose deepest layer this is; null if there is none.</summary>
    public static SlotData? ForLayer(uint layer) => Find(row => row._low <= layer && layer <= row._high);

    public static SlotData? ForRange(uint low, uint high) => Find(row => (row._low, row._high) == (low, high));

    /// <summary>Reads the table anew each time, so that a patch takes effect at once.</summary>
    static SlotData? Find(Predicate<SlotData> fits)
    {
        var rows = new List<SlotData>();
        Records.Load("@slot", rows, static row => new(row));
        return rows.Find(fits);
    }
}
