using System.Globalization;

namespace Gloamhold.Pack;

/// <summary>The schema of a table: its columns in the order in which the game reads them, and the rules for its rows.</summary>
sealed class TableShape(string name)
{
    public string Name => name;

    public List<Column> Columns { get; } = [];

    /// <summary>The columns that identify a row and by which rows are sorted; empty for a table without a key.</summary>
    public List<string> Key { get; } = [];

    public bool KeepsWrittenOrder { get; set; }

    /// <summary>The key column that must count without gaps for each value of the key columns before it; null for none.</summary>
    public string? GaplessColumn { get; set; }

    /// <summary>True if every row must be referred to by some cell.</summary>
    public bool NeedsReferences { get; set; }

    /// <summary>The range of ids that are valid without a row, because the game's code knows them.</summary>
    public (double From, double To)? IdsWithoutRow { get; set; }

    /// <summary>True if the table is a single record, packed with one cell a line and without a head.</summary>
    public bool IsSingleRecord { get; set; }

    public int FindColumn(string column) => Columns.FindIndex(other => other.Name == column);

    /// <summary>Reads a range: "3..9", "3.." without an upper end, or "3" alone.</summary>
    public static (double From, double To) ReadRange(string text)
    {
        string[] ends = text.Split("..");
        double from = double.Parse(ends[0], CultureInfo.InvariantCulture);
        return (from, ends.Length == 1 ? from : ends[1].Length == 0 ? double.MaxValue : double.Parse(ends[1], CultureInfo.InvariantCulture));
    }
}
