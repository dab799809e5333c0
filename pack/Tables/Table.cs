/*
 * Building a Table does nearly all the work: each row is read through its columns, kept with a
 * numeric key, and its first cell goes into Ids; then keys are checked and rows sorted. A faulty
 * row is reported and left out, and the rest go on. Text and ReportUnusedRows only read what the
 * constructor left. ReportUnusedRows needs a check that has already seen the rows of all tables,
 * because references are collected while rows are read.
 */
using System.Text;

namespace Gloamhold.Pack;

/// <summary>A table as the game reads it: all columns in their order, names turned into numbers, rows sorted by their key.</summary>
sealed class Table
{
    readonly Packing _packing;
    readonly List<(TableRow Source, List<string> Cells, double[] Key)> _rows = [];

    public Table(TableShape shape, IReadOnlyList<TableRow> rows, TableCheck check, Packing packing)
    {
        (Shape, _packing) = (shape, packing);
        int[] key = [.. shape.Key.Select(shape.FindColumn)];
        if (key.Contains(-1))
            packing.ReportFault(rows.Count > 0 ? rows[0].Origin.File : "schema", 0, $"the key of {shape.Name} names no column");
        else
            foreach (var row in rows)
                try
                {
                    // Must come before Read, because the check stores this row as the place of
                    // each reference it meets there.
                    check.CurrentRow = row;
                    var cells = Read(row, check);
                    // A column may give several packed cells, so key parts are taken by column
                    // index before the cells are flattened. Only the first packed cell of a key
                    // column counts, and one that is no number counts as 0.
                    _rows.Add((row, cells.SelectMany(static cell => cell).ToList(), [.. key.Select(column => double.TryParse(cells[column][0], out double part) ? part : 0)]));
                    Ids.Add(cells[0][0]);
                }
                catch (TableFault fault)
                {
                    packing.ReportFault(row.Origin, fault.Message);
                }
        if (key.Length > 0)
            SortAndCheckKeys();
    }

    public TableShape Shape { get; }

    public HashSet<string> Ids { get; } = [];

    public string Text
    {
        get
        {
            if (Shape.IsSingleRecord)
                return string.Join("\r\n", _rows[0].Cells);
            var text = new StringBuilder(string.Join(',', Shape.Columns.SelectMany(column => column.PackedNames)));
            foreach (var (_, cells, _) in _rows)
                text.Append("\r\n").AppendJoin(',', cells);
            return text.ToString();
        }
    }

    public void ReportUnusedRows(TableCheck check)
    {
        foreach (var (source, cells, _) in _rows)
            if (!check.IsReferenced(Shape.Name, cells[0]))
                _packing.ReportFault(source.Origin, $"nothing uses the {Shape.Name} {cells[0]}");
    }

    List<string[]> Read(TableRow row, TableCheck check)
    {
        var cells = new List<string[]>();
        foreach (var (i, column) in Shape.Columns.Index())
            try
            {
                // An empty cell takes the column's default; without one the whole row is at fault.
                cells.Add(column.Read(row.Cells[i] ?? column.Default ?? throw new TableFault("is missing"), check));
            }
            catch (TableFault fault)
            {
                throw new TableFault($"{column.Name}: {fault.Message}");
            }
        return cells;
    }

    void SortAndCheckKeys()
    {
        // Keys compare part by part, so 4 2 comes before 4 10 and 5 1. OrderBy is stable, so of
        // two equal keys the later written row gets the report. ToList makes a finished copy,
        // without which clearing _rows below would lose the rows.
        var order = _rows.OrderBy(row => row.Key, Comparer<double[]>.Create(static (a, b) => a.AsSpan().SequenceCompareTo(b))).ToList();
        int gaplessPart = Shape.GaplessColumn is { } column ? Shape.Key.IndexOf(column) : -1;
        for (int i = 1; i < order.Count; i++)
        {
            var (before, row) = (order[i - 1], order[i]);
            // With a gapless second part, keys 4 1, 4 2, 4 4 report a jump from 2 to 4. A
            // following 5 3 is accepted, since the part before it changed: a group may start at
            // any number.
            if (before.Key.AsSpan().SequenceEqual(row.Key))
                _packing.ReportFault(row.Source.Origin, $"the {Shape.Name} {string.Join(' ', row.Key)} stands twice, also in {before.Source.Origin.ShortPlace}");
            else if (gaplessPart >= 0 && row.Key[gaplessPart] > before.Key[gaplessPart] + 1 && row.Key.AsSpan(0, gaplessPart).SequenceEqual(before.Key.AsSpan(0, gaplessPart)))
                _packing.ReportFault(row.Source.Origin, $"{Shape.GaplessColumn} jumps from {before.Key[gaplessPart]} to {row.Key[gaplessPart]}");
        }
        // Comes after the checks, so tables in written order are checked for doubles and gaps too.
        if (Shape.KeepsWrittenOrder)
            return;
        _rows.Clear();
        _rows.AddRange(order);
    }
}
