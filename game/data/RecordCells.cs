using System.Numerics;

namespace Gloamhold;

/// <summary>Reads cells whose format several kinds of records share.</summary>
static class RecordCells
{
    public static RandomData._UINT Guarded(this uint value) => new() { data = value };

    public static RandomData._INT Guarded(this int value) => new() { data = value };

    public static RandomData._FLOAT Guarded(this float value) => new() { data = value };

    /// <summary>Returns the two numbers of a cell such as "5_100"; zeros if the cell is different.</summary>
    public static (uint First, uint Second) PairOr0(this CsvRow row, int column, char separator = '_') => PairOr0(row[column], separator);

    /// <inheritdoc cref="PairOr0(CsvRow, int, char)"/>
    public static (uint First, uint Second) PairOr0(ReadOnlySpan<char> cell, char separator = '_')
    {
        int cut = cell.IndexOf(separator);
        return cut < 0 || cell[(cut + 1)..].Contains(separator) ? (0, 0) : (UintOr0(cell[..cut]), UintOr0(cell[(cut + 1)..]));
    }

    /// <summary>Returns the kind and the share of a cell such as "3_0.12"; zeros if the cell is different.</summary>
    public static (uint Kind, float Share) ShareOr0(ReadOnlySpan<char> cell)
    {
        int cut = cell.IndexOf('_');
        return cut < 0 ? (0, 0) : (UintOr0(cell[..cut]), FloatOr0(cell[(cut + 1)..]));
    }

    /// <summary>Returns the rewards of a cell such as "1_50;2_300".</summary>
    /// <exception cref="BadCell">The cell has no rewards, or one of them isn't two numbers.</exception>
    public static List<CItemInfo> Items(this CsvRow row, int column)
    {
        var pairs = row.Pairs(column);
        if (pairs.Length == 0)
            throw row.BadCellAt(column, "there must be a reward");
        return [.. pairs.Select(pair => new CItemInfo(pair.Id, (int)pair.Count))];
    }

    /// <summary>Returns the rewards of a cell such as "1_50;2_300". Skips parts that are no pairs.</summary>
    public static List<CItemInfo> ItemsOrNone(ReadOnlySpan<char> cell)
    {
        var items = new List<CItemInfo>();
        foreach (var part in cell.Split(';'))
            if (cell[part] is var pair && pair.IndexOf('_') is >= 0 and var cut && !pair[(cut + 1)..].Contains('_'))
                items.Add(new(UintOr0(pair[..cut]), (int)UintOr0(pair[(cut + 1)..])));
        return items;
    }

    /// <summary>Returns the ids of statuses or groups with their numbers of copies, from a cell such as "1001;1002_3;".</summary>
    /// <exception cref="BadCell">A part is no number, or an id is there twice.</exception>
    public static Dictionary<uint, int> Counts(this CsvRow row, int column)
    {
        var cell = row[column];
        var counts = new Dictionary<uint, int>();
        foreach (var range in cell.Split(';'))
            if (cell[range] is { IsEmpty: false } part)
            {
                int cut = part.IndexOf('_');
                uint id = CsvRow.Number<uint>(cut < 0 ? part : part[..cut]) ?? throw row.BadCellAt(column);
                int count = cut < 0 ? 1 : CsvRow.Number<int>(part[(cut + 1)..]) ?? throw row.BadCellAt(column);
                if (!counts.TryAdd(id, count))
                    throw row.BadCellAt(column);
            }
        return counts;
    }

    /// <summary>Returns a copy with the entries of another dictionary. If both have a key, the other one's value counts.</summary>
    public static Dictionary<uint, int> With(this Dictionary<uint, int> counts, Dictionary<uint, int> other)
    {
        var all = new Dictionary<uint, int>(counts);
        foreach (var (id, count) in other)
            all[id] = count;
        return all;
    }

    /// <summary>Returns the numbers of a list; none if it is empty or begins with 0.</summary>
    /// <exception cref="BadCell">A part is no number.</exception>
    public static uint[] UintsUnless0(this CsvRow row, int column) => row[column] is "0" || row[column].StartsWith("0;") ? [] : row.Uints(column);

    /// <summary>Returns the numbers of several cells, each some columns after the one before.</summary>
    /// <exception cref="BadCell">A cell has no number.</exception>
    public static uint[] UintColumns(this CsvRow row, int column, int count, int step = 1)
    {
        uint[] numbers = new uint[count];
        for (int i = 0; i < count; i++)
            numbers[i] = row.Uint(column + i * step);
        return numbers;
    }

    /// <inheritdoc cref="UintColumns"/>
    public static ArrayTemplate_UINT GuardedColumns(this CsvRow row, int column, int count, int step = 1)
    {
        var numbers = new ArrayTemplate_UINT(count);
        for (int i = 0; i < count; i++)
            numbers[i] = row.Uint(column + i * step);
        return numbers;
    }

    /// <summary>Returns the numbers of neighbouring cells; 0 for a cell without a number.</summary>
    public static float[] FloatsOr0(this CsvRow row, int column, int count)
    {
        float[] numbers = new float[count];
        for (int i = 0; i < count; i++)
            numbers[i] = row.FloatOr0(column + i);
        return numbers;
    }

    /// <summary>Returns the number in a text; 0 if it has none.</summary>
    public static T NumberOr0<T>(string text) where T : struct, INumber<T> => CsvRow.Number<T>(text) ?? default;

    public static uint UintOr0(ReadOnlySpan<char> text) => CsvRow.Number<uint>(text) ?? 0;

    public static float FloatOr0(ReadOnlySpan<char> text) => CsvRow.Number<float>(text) ?? 0;
}
