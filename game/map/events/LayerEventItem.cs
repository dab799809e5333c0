namespace Gloamhold;

/// <summary>A page of a layer's event: a picture, a text, and up to four choices.</summary>
public sealed class LayerEventItem(CsvRow row)
{
    public const int MAX_SELECT = 4;

    public readonly uint id = row.Uint(0);
    public readonly int times = row.Int(1); // how often the event can be finished, if this is its first page
    public readonly uint serialID = row.Uint(2);
    public readonly string pic = row.Text(3);
    public readonly uint contextID = row.Uint(4);
    public readonly List<LayerEventSelect> select = Choices(row);
    public readonly string model = row.Text(25); // who stands on the layer, if this is its first page
    public readonly uint nameID = row.UintOr0(26); // who says it

    // An empty button ends them.
    static List<LayerEventSelect> Choices(CsvRow row)
    {
        const int first = 5, width = 1 + LayerEventSelect.s_MaxSelectCount;
        var choices = new List<LayerEventSelect>();
        for (int column = first; choices.Count < MAX_SELECT && row[column].Length > 0; column += width)
            choices.Add(new(row, column));
        return choices;
    }
}
