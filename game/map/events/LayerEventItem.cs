namespace Gloamhold;

/// <summary>A page of a meeting: a picture, a text, and up to four answers.</summary>
public sealed class LayerEventItem(CsvRow row)
{
    public const int MAX_SELECT = 4;

    public readonly uint id = row.Uint(0);
    public readonly int times = row.Int(1); // how often the meeting can be finished; only on the first page
    public readonly uint serialID = row.Uint(2);
    public readonly string pic = row.Text(3);
    public readonly uint contextID = row.Uint(4);
    public readonly List<LayerEventSelect> select = Choices(row);
    public readonly string model = row.Text(25); // the stranger's model; only on the first page
    public readonly uint nameID = row.UintOr0(26); // the speaker

    // An empty button ends the list.
    static List<LayerEventSelect> Choices(CsvRow row)
    {
        const int first = 5, width = 1 + LayerEventSelect.s_MaxSelectCount;
        var choices = new List<LayerEventSelect>();
        for (int column = first; choices.Count < MAX_SELECT && row[column].Length > 0; column += width)
            choices.Add(new(row, column));
        return choices;
    }
}
