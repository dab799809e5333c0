using System.Text;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A table as it lies in the bundle: rows end with CR LF, cells with a comma, and row 0 names the columns.</summary>
public sealed class CsvReader
{
    readonly string _text = "";
    readonly List<int> _cells = []; // where each begins; it ends one character before the next
    readonly List<int> _rows = [0]; // the first cell of each, and the end

    public CsvReader(string name, byte[]? data, bool decode = true)
    {
        Name = name;
        if (data is null)
            return;
        _text = Encoding.UTF8.GetString(decode ? Packet.Decode(data) : data);
        _cells.Add(0);
        for (int at = 0; at < _text.Length; at++)
            if (_text[at] is ',' or '\r')
            {
                if (_text[at] == '\r')
                    _rows.Add(_cells.Count);
                _cells.Add(at + 1);
            }
        _rows.Add(_cells.Count);
        _cells.Add(_text.Length + 1);
    }

    public string Name { get; }

    /// <summary>False if there was no such table.</summary>
    public bool isValid() => _cells.Count > 0;

    public int getRowCount() => _rows.Count - 1;

    public int getColCount(int row) => (uint)row < (uint)getRowCount() ? _rows[row + 1] - _rows[row] : 0;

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

    internal ReadOnlySpan<char> Cell(int row, int column)
    {
        if ((uint)column >= (uint)getColCount(row))
            return default;
        int cell = _rows[row] + column, start = _cells[cell], end = _cells[cell + 1] - 1;
        if (column == 0 && start < end && _text[start] == '\n')
            start++;
        return _text.AsSpan(start, end - start);
    }
}
