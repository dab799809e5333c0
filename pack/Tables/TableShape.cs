using System.Globalization;

namespace Gloamhold.Pack;

/// <summary>What a table looks like: its columns in the order in which the game counts them, and what must hold over its rows.</summary>
sealed class TableShape(string name)
{
    public string Name => name;

    public List<Column> Columns { get; } = [];

    /// <summary>No two rows have the same cells here; rows are sorted by them. Empty if rows only have an order.</summary>
    public List<string> Key { get; } = [];

    /// <summary>Rows stay as they were written, whatever their key: their order says something.</summary>
    public bool Listed { get; set; }

    /// <summary>The column of the key that counts without a gap for each value of the others.</summary>
    public string? Steps { get; set; }

    /// <summary>Something must refer to every row.</summary>
    public bool Used { get; set; }

    /// <summary>Ids that the game's code knows without a row.</summary>
    public (double From, double To)? Known { get; set; }

    /// <summary>One record, written one cell a line, without a head.</summary>
    public bool Down { get; set; }

    public int Find(string column) => Columns.FindIndex(other => other.Name == column);

    /// <summary>Reads "3..9", "3.." or "3".</summary>
    public static (double From, double To) Range(string text)
    {
        string[] ends = text.Split("..");
        double from = double.Parse(ends[0], CultureInfo.InvariantCulture);
        return (from, ends.Length == 1 ? from : ends[1].Length == 0 ? double.MaxValue : double.Parse(ends[1], CultureInfo.InvariantCulture));
    }
}
