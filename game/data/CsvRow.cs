using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Gloamhold;

/// <summary>One row of a table, from which a record reads its values.</summary>
public readonly struct CsvRow(CsvReader table, int row)
{
    public ReadOnlySpan<char> this[int column] => table.Cell(row, column);

    public string Text(int column) => table.getData(row, column);

    /// <summary>True only for "1".</summary>
    public bool Flag(int column) => this[column] is "1";

    /// <exception cref="BadCell">The cell has no such number.</exception>
    public int Int(int column) => NumberOrThrow<int>(column);

    /// <inheritdoc cref="Int"/>
    public uint Uint(int column) => NumberOrThrow<uint>(column);

    /// <inheritdoc cref="Int"/>
    public float Float(int column) => NumberOrThrow<float>(column);

    public int IntOr0(int column) => Number<int>(this[column]) ?? 0;

    public uint UintOr0(int column) => Number<uint>(this[column]) ?? 0;

    public float FloatOr0(int column) => Number<float>(this[column]) ?? 0;

    /// <summary>Returns the parts of a list; none for an empty cell.</summary>
    public string[] List(int column, char separator = ';') => this[column].Length == 0 ? [] : Text(column).Split(separator);

    /// <summary>Returns the numbers of a list; none for an empty cell.</summary>
    /// <exception cref="BadCell">A part is no number.</exception>
    public uint[] Uints(int column, char separator = ';')
    {
        var cell = this[column];
        if (cell.Length == 0)
            return [];
        uint[] numbers = new uint[cell.Count(separator) + 1];
        int i = 0;
        foreach (var part in cell.Split(separator))
            numbers[i++] = Number<uint>(cell[part]) ?? throw BadCellAt(column);
        return numbers;
    }

    /// <summary>Returns the pairs of a list such as "1_50;2_300".</summary>
    /// <exception cref="BadCell">A part isn't a pair of numbers.</exception>
    public (uint Id, uint Count)[] Pairs(int column)
    {
        string[] parts = List(column);
        var pairs = new (uint, uint)[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            pairs[i] = parts[i].Split('_') is [var id, var count] && Number<uint>(id) is { } first && Number<uint>(count) is { } second
                ? (first, second) : throw BadCellAt(column);
        return pairs;
    }

    /// <summary>Creates the exception for an invalid cell. Throwing it leaves out the row.</summary>
    public BadCell BadCellAt(int column, string? what = null) => new(column, what ?? $"\"{Text(column)}\" is not what belongs here");

    [MethodImpl(CsvReader.HotPath)]
    T NumberOrThrow<T>(int column) where T : struct, INumber<T> => Number<T>(this[column]) ?? throw BadCellAt(column);

    [MethodImpl(CsvReader.HotPath)]
    internal static T? Number<T>(ReadOnlySpan<char> text) where T : struct, INumber<T> =>
        text is [>= '0' and <= '9' and var digit] ? T.CreateTruncating(digit - '0') // most cells have only one digit
        : T.TryParse(text, typeof(T) == typeof(float) || typeof(T) == typeof(double) ? NumberStyles.Float : NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
            && T.IsFinite(number) ? number : null;
}
