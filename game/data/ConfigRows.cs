using System.Numerics;

namespace Gloamhold;

/// <summary>A table with one value in each row. After row 70 it has a price for each worker; the row numbers here leave these out. Invalid numbers are logged and replaced by a default.</summary>
public sealed class ConfigRows
{
    const int WorkersRow = 31, FirstWorkerPriceRow = 71, MaxWorkers = 100;

    readonly CsvReader _table;
    readonly int _workers;

    public ConfigRows(CsvReader table)
    {
        _table = table;
        int workers = Get(WorkersRow, MaxWorkers);
        _workers = workers is >= 0 and <= MaxWorkers ? workers : LogFault(WorkersRow, MaxWorkers);
    }

    public bool IsValid => _table.isValid();

    public string Text(int row) => _table.getData(ToTableRow(row), 0);

    public T Get<T>(int row, T defaultValue = default) where T : struct, INumber<T> => ReadNumber(ToTableRow(row), defaultValue);

    /// <summary>Returns the numbers of a list such as "5;10;20", filled up with 0 to a minimum length.</summary>
    public T[] List<T>(int row, int minLength = 1, char separator = ';') where T : struct, INumber<T>
    {
        string[] parts = Text(row).Split(separator);
        var numbers = new T[Math.Max(minLength, parts.Length)];
        for (int i = 0; i < parts.Length; i++)
            if (parts[i].Length > 0)
                numbers[i] = CsvRow.Number<T>(parts[i]) ?? LogFault<T>(ToTableRow(row), default);
        return numbers;
    }

    /// <summary>Returns the numbers of a list, hidden in memory from players who cheat.</summary>
    public ArrayTemplate_INT Prices(int row, int minLength = 1)
    {
        int[] prices = List<int>(row, minLength);
        var hidden = new ArrayTemplate_INT(prices.Length);
        for (int i = 0; i < prices.Length; i++)
            hidden[i] = prices[i];
        return hidden;
    }

    /// <summary>Returns the price of each further worker.</summary>
    public ArrayTemplate_INT WorkerPrices()
    {
        var prices = new ArrayTemplate_INT(MaxWorkers);
        for (int i = 0; IsValid && i < _workers; i++)
            prices[i] = ReadNumber(FirstWorkerPriceRow + i, 0);
        return prices;
    }

    /// <summary>Reads numbers from several blocks of rows. In each block, they are in every other row.</summary>
    public ArrayTemplate_DUINT Blocks(int row, int blocks, int rowsOfBlock, int numbers)
    {
        var all = new ArrayTemplate_DUINT(blocks, numbers);
        for (int block = 0; block < blocks; block++)
            for (int i = 0; i < numbers; i++)
                all[block, i] = Get<uint>(row + block * rowsOfBlock + 2 * i);
        return all;
    }

    int ToTableRow(int row) => row < FirstWorkerPriceRow ? row : row + _workers;

    T ReadNumber<T>(int tableRow, T defaultValue) where T : struct, INumber<T> =>
        !IsValid ? defaultValue : CsvRow.Number<T>(new CsvRow(_table, tableRow)[0]) ?? LogFault(tableRow, defaultValue);

    T LogFault<T>(int tableRow, T defaultValue)
    {
        Log.Error($"{_table.Name}, row {tableRow}: \"{_table.getData(tableRow, 0)}\" is not what belongs here; {defaultValue} holds instead");
        return defaultValue;
    }
}
