using System.Numerics;

namespace Gloamhold;

/// <summary>
/// A table of single values, one a row, whose place says what it is. After row 70 stand the prices of workers, as many as there are;
/// what follows is counted as if there were none. What is no number is logged, and the usual value holds.
/// </summary>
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

    /// <summary>The numbers of a list such as "5;10;20". There are at least so many; those that are missing are 0.</summary>
    public T[] List<T>(int row, int least = 1, char separator = ';') where T : struct, INumber<T>
    {
        string[] parts = Text(row).Split(separator);
        var numbers = new T[Math.Max(least, parts.Length)];
        for (int i = 0; i < parts.Length; i++)
            if (parts[i].Length > 0)
                numbers[i] = CsvRow.Number<T>(parts[i]) ?? Fault<T>(Place(row), default);
        return numbers;
    }

    /// <summary>The same, hidden from those who cheat.</summary>
    public ArrayTemplate_INT Prices(int row, int least = 1)
    {
        int[] prices = List<int>(row, least);
        var hidden = new ArrayTemplate_INT(prices.Length);
        for (int i = 0; i < prices.Length; i++)
            hidden[i] = prices[i];
        return hidden;
    }

    /// <summary>What each further worker costs.</summary>
    public ArrayTemplate_INT WorkerPrices()
    {
        var prices = new ArrayTemplate_INT(MostWorkers);
        for (int i = 0; IsValid && i < _workers; i++)
            prices[i] = At(FirstPrice + i, 0);
        return prices;
    }

    /// <summary>Numbers of several blocks of rows: so many in each, in every other row.</summary>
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
