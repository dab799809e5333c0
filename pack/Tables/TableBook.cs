/*
 * Gathers rows by table name, from recipes through AddRow and from CSV files through ReadRows,
 * until the tables are built from them. ReadRows puts the cells of a file into schema order and
 * fills in formulas, but leaves the check of each value to later steps. A bad head drops the whole
 * file, a bad line only itself. FindShape throws a TableFault, which its caller has to catch.
 */
namespace Gloamhold.Pack;

/// <summary>All rows and texts from table files and recipes, before they are checked together.</summary>
sealed class TableBook(Schema schema, Balance balance, Packing packing)
{
    readonly Dictionary<string, List<TableRow>> _rows = [];

    public Balance Balance => balance;

    /// <summary>The texts that recipes have made, as lines of a text file.</summary>
    public List<(Origin Origin, string Text)> Texts { get; } = [];

    public TableShape FindShape(string table) => schema.Tables.GetValueOrDefault(table) ?? throw new TableFault($"the schema has no table \"{table}\"");

    public IReadOnlyList<TableRow> Rows(TableShape shape) => _rows.GetValueOrDefault(shape.Name) ?? [];

    public void AddRow(TableShape shape, TableRow row)
    {
        if (!_rows.TryGetValue(shape.Name, out var rows))
            _rows[shape.Name] = rows = [];
        rows.Add(row);
    }

    public void AddText(Origin origin, string text) => Texts.Add((origin, text));

    public void ReportFault(Origin origin, string what) => packing.ReportFault(origin, what);

    /// <summary>Reads the rows of a CSV file. The first line names columns in any order. Cells can hold formulas.</summary>
    public void ReadRows(TableShape shape, string file, string[] lines)
    {
        // Maps each cell position of the file to its schema column: with columns id, name, price,
        // the head "price,id" gives 2, 0, and name stays null in each row.
        int[] columns = [.. (lines.FirstOrDefault() ?? "").Split(',').Select(shape.FindColumn)];
        if (Array.IndexOf(columns, -1) is >= 0 and var unknown)
        {
            ReportFault(new(file, 1), $"the table {shape.Name} has no column \"{lines.FirstOrDefault("").Split(',')[unknown]}\"");
            return;
        }
        for (int i = 1; i < lines.Length; i++)
        {
            // Skipped lines still count in i, so reported line numbers match the file.
            if (lines[i].Length == 0 || lines[i].StartsWith("# "))
                continue;
            // Each comma parts cells, even one inside braces, so a formula here cannot contain
            // any.
            string[] cells = lines[i].Split(',');
            if (cells.Length != columns.Length)
            {
                ReportFault(new(file, i + 1), $"has {cells.Length} cells where the head has {columns.Length}");
                continue;
            }
            string?[] row = new string?[shape.Columns.Count];
            var scope = Scope.Empty;
            try
            {
                // The scope grows from left to right, so a formula sees only filled cells to its
                // left in the file. Under the head "price,total", the line "5,{price * 2}" gives 5
                // and 10. An empty cell adds no name and stays null, which lets the column's
                // default apply later.
                for (int cell = 0; cell < cells.Length; cell++)
                    if (cells[cell].Length > 0)
                    {
                        string text = cells[cell].Contains('{') ? new Template(cells[cell], balance).Fill(scope) : cells[cell];
                        row[columns[cell]] = text;
                        scope = scope.With(shape.Columns[columns[cell]].Name, Value.Parse(text));
                    }
                AddRow(shape, new(new(file, i + 1), row));
            }
            catch (TableFault fault)
            {
                ReportFault(new(file, i + 1), fault.Message);
            }
        }
    }
}
