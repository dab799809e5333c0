namespace Gloamhold.Pack;

/// <summary>A row of a list from assets/tables/lists. The formula "tier.metal" reads the cell "metal" of the row "tier".</summary>
sealed class ListRow(string list, int line, Dictionary<string, object> cells)
{
    /// <summary>The list's file name and the row's line, such as "things.csv:25".</summary>
    public string Place => $"{list}:{line}";

    public IReadOnlyDictionary<string, object> Cells => cells;

    public object this[string column] => cells.GetValueOrDefault(column) ?? throw new TableFault($"{list} has no column \"{column}\"");

    /// <summary>Reads a list. The first line names the columns.</summary>
    public static List<ListRow> Read(string name, string[] lines, Action<int, string> fault)
    {
        string[] head = lines.Length > 0 ? lines[0].Split(',') : [];
        var rows = new List<ListRow>();
        for (int i = 1; i < lines.Length; i++)
        {
            if (lines[i].Length == 0 || lines[i][0] == '#')
                continue;
            string[] cells = lines[i].Split(',');
            if (cells.Length == head.Length)
                rows.Add(new(name, i + 1, head.Zip(cells).ToDictionary(cell => cell.First, cell => Value.Parse(cell.Second))));
            else
                fault(i + 1, $"has {cells.Length} cells where the head has {head.Length}");
        }
        return rows;
    }
}
