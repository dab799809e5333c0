using System.Runtime.CompilerServices;
using System.Text;

namespace Gloamhold;

/// <summary>A table from the assets. Rows end with CR LF, commas separate the cells, and row 0 names the columns.</summary>
public sealed class CsvReader
{
    /// <summary>For methods that run a million times while the game starts. The runtime would optimise them by itself only after that.</summary>
    internal const MethodImplOptions HotPath = MethodImplOptions.AggressiveOptimization;

    readonly string _text = "";
    readonly int[] _rowStarts = [0]; // the start of each row in the text; the row ends one character before the next
    readonly List<int> _cellStarts = [0]; // the start of each cell in the current row
    int _splitRow = -1;

    public CsvReader(string name, byte[]? data, bool decode = true)
    {
        Name = name;
        if (data is null)
            return;
        _text = Encoding.UTF8.GetString(decode ? TableScrambler.Decode(data) : data);
        int rows = _text.AsSpan().Count('\r') + 1;
        _rowStarts = new int[rows + 1];
        for (int row = 1; row < rows; row++)
            _rowStarts[row] = _text.IndexOf('\r', _rowStarts[row - 1]) + 1;
        _rowStarts[rows] = _text.Length + 1;
    }

    public string Name { get; }

    /// <summary>False if the table doesn't exist.</summary>
    public bool isValid() => getRowCount() > 0;

    public int getRowCount() => _rowStarts.Length - 1;

    public int getColCount(int row)
    {
        if (row != _splitRow)
            Split(row);
        return _cellStarts.Count - 1;
    }

    /// <summary>Returns the text of a cell; empty if there is no such cell.</summary>
    public string getData(int row, int column) => Cell(row, column) switch
    {
        [] => "",
        ['0'] => "0", // the two most frequent texts need no new string
        ['1'] => "1",
        var cell => cell.ToString(),
    };

    /// <summary>Passes each row below the head to a callback if its first cell isn't empty. A row with an invalid cell is logged and left out.</summary>
    /// <returns>False if the table doesn't exist.</returns>
    public bool Read(Action<CsvRow> read)
    {
        for (int row = 1; row < getRowCount(); row++)
            if (Cell(row, 0).Length > 0)
                try
                {
                    read(new(this, row));
                }
                catch (BadCell fault)
                {
                    Log.Error($"{Name}, row {row}, column {fault.Column} ({getData(0, fault.Column)}): {fault.Message}");
                }
        return isValid();
    }

    [MethodImpl(HotPath)]
    internal ReadOnlySpan<char> Cell(int row, int column)
    {
        if ((uint)column >= (uint)getColCount(row))
            return default;
        int start = _cellStarts[column];
        return _text.AsSpan(start, _cellStarts[column + 1] - 1 - start);
    }

    [MethodImpl(HotPath)]
    void Split(int row)
    {
        _splitRow = row;
        _cellStarts.Clear();
        if ((uint)row >= (uint)getRowCount())
        {
            _cellStarts.Add(0);
            return;
        }
        int at = _rowStarts[row], end = _rowStarts[row + 1] - 1;
        if (at < end && _text[at] == '\n')
            at++;
        _cellStarts.Add(at);
        for (; at < end; at++)
            if (_text[at] == ',')
                _cellStarts.Add(at + 1);
        _cellStarts.Add(end + 1);
    }
}
