using System.Numerics;

namespace Gloamhold;

/// <summary>A table with one value in each row. After row 70 it has a price for each worker; the row numbers here leave these out. Invalid numbers are logged and replaced by a default.</summary>
public sealed class ConfigRows
{
    const int WorkersRow = 31, FirstPrice = 71, MostWorkers = 100;

    readonly CsvReader _table;
    readonly int _workers;

    public ConfigRows(CsvReader table)
    {
        _table = table;
        int workers = Get(WorkersRow, MostWorkers);
        _workers = workers is >= 0 and <= MostWorkers ? workers : Fault(WorkersRow, MostWorkers);
    }

    public bool IsValid => _table.isValid();

    public string Text(int row) => _table.getData(Place(row), 0);

    public T Get<T>(int row, T usual = default) where T : struct, INumber<T> => At(Place(row), usual);

    /// <summary>Returns the numbers of a list such as "5;10;20", filled up with 0 to a minimum length.</summary>
    public T[] List<T>(int row, int least = 1, char separator = ';') where T : struct, INumber<T>
    {
        string[] parts = Text(row).Split(separator);
        var numbers = new T[Math.Max(least, parts.Length)];
        for (int i = 0; i < parts.Length; i++)
            if (parts[i].Length > 0)
                numbers[i] = CsvRow.Number<T>(parts[i]) ?? Fault<T>(Place(row), default);
        return numbers;
    }

    /// <summary>Returns the numbers of a list, hidden in memory from players who cheat.</summary>
    public ArrayTemplate_INT Prices(int row, int least = 1)
    {
        int[] prices = List<int>(row, least);
        var hidden = new ArrayTemplate_INT(prices.Length);
        for (int i = 0; i < prices.Length; i++)
            hidden[i] = prices[i];
        return hidden;
    }

    /// <summary>Returns the price of each further worker.</summary>
    public ArrayTemplate_INT WorkerPrices()
    {
        var prices = new ArrayTemplate_INT(MostWorkers);
        for (int i = 0; IsValid && i < _workers; i++)
            prices[i] = At(FirstPrice + i, 0);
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

    int Place(int row) => row < FirstPrice ? row : row + _workers;

    T At<T>(int place, T usual) where T : struct, INumber<T> =>
        !IsValid ? usual : CsvRow.Number<T>(new CsvRow(_table, place)[0]) ?? Fault(place, usual);

    T Fault<T>(int place, T usual)
    {
        Log.Error($"{_table.Name}, row {place}: \"{_table.getData(place, 0)}\" is not what belongs here; {usual} holds instead");
        return usual;
    }
}
