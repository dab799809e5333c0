using System.Runtime.CompilerServices;
using System.Text;

namespace Gloamhold;

/// <summary>A table as it lies in the bundle: rows end with CR LF, cells with a comma, and row 0 names the columns.</summary>
public sealed class CsvReader
{
    /// <summary>For what runs a million times while the game starts: that is over before the runtime would optimise it by itself.</summary>
    internal const MethodImplOptions Busy = MethodImplOptions.AggressiveOptimization;

    readonly string _text = "";
    readonly int[] _rows = [0]; // where each begins; it ends one character before the next
    readonly List<int> _cells = [0]; // the same within the row that is being read
    int _row = -1;

    public CsvReader(string name, byte[]? data, bool decode = true)
    {
        Name = name;
        if (data is null)
            return;
        _text = Encoding.UTF8.GetString(decode ? Packet.Decode(data) : data);
        int rows = _text.AsSpan().Count('\r') + 1;
        _rows = new int[rows + 1];
        for (int row = 1; row < rows; row++)
            _rows[row] = _text.IndexOf('\r', _rows[row - 1]) + 1;
        _rows[rows] = _text.Length + 1;
    }

    public string Name { get; }

    /// <summary>False if there was no such table.</summary>
    public bool isValid() => getRowCount() > 0;

    public int getRowCount() => _rows.Length - 1;

    public int getColCount(int row)
    {
        if (row != _row)
            Split(row);
        return _cells.Count - 1;
    }

    /// <summary>The text of a cell; nothing beyond the table's end.</summary>
    public string getData(int row, int column) => Cell(row, column) switch
    {
        [] => "",
        ['0'] => "0", // most cells are one of these
        ['1'] => "1",
        var cell => cell.ToString(),
    };

    /// <summary>Hands on every row below the head whose first cell holds something. One with a bad cell is logged and left out.</summary>
    /// <returns>False if there was no such table.</returns>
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

    [MethodImpl(Busy)]
    internal ReadOnlySpan<char> Cell(int row, int column)
    {
        if ((uint)column >= (uint)getColCount(row))
            return default;
        int start = _cells[column];
        return _text.AsSpan(start, _cells[column + 1] - 1 - start);
    }

    [MethodImpl(Busy)]
    void Split(int row)
    {
        _row = row;
        _cells.Clear();
        if ((uint)row >= (uint)getRowCount())
        {
            _cells.Add(0);
            return;
        }
        int at = _rows[row], end = _rows[row + 1] - 1;
        if (at < end && _text[at] == '\n')
            at++;
        _cells.Add(at);
        for (; at < end; at++)
            if (_text[at] == ',')
                _cells.Add(at + 1);
        _cells.Add(end + 1);
    }
}
