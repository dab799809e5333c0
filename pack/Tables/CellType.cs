using System.Globalization;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>
/// The type of a cell. "item_whole;" is a list of pairs, each an item and a whole number: _ joins the two, and ; separates the pairs.
/// "word;item;" is a word followed by any number of items.
/// </summary>
sealed partial class CellType
{
    const string Separators = "|;&:_"; // the outermost first

    readonly string _kind = "";
    readonly CellType[] _parts = [];
    readonly char _separator;
    readonly bool _isList;

    public CellType(string text)
    {
        if (text.Length > 1 && Separators.Contains(text[^1]))
            (_isList, _separator, _parts) = (true, text[^1], [.. text[..^1].Split(text[^1]).Select(static part => new CellType(part))]);
        else if (Separators.FirstOrDefault(text.Contains) is var separator and not '\0')
            (_separator, _parts) = (separator, [.. text.Split(separator).Select(part => new CellType(part))]);
        else
            _kind = text;
    }

    /// <summary>True for a single number, name or reference: all of these are packed as numbers, an empty cell as 0.</summary>
    public bool EmptyIsZero => _parts.Length == 0 && _kind is not ("word" or "icon" or "model" or "sound" or "effect");

    /// <summary>Checks a cell and returns it as the game reads it, with numbers in place of names.</summary>
    public string Read(string text, Column column, TableCheck check)
    {
        if (_parts.Length == 0)
            return ReadOne(text, column, check);
        if (text.Length == 0)
            return text;
        string[] cells = text.Split(_separator);
        if (!_isList && cells.Length != _parts.Length)
            throw new TableFault($"\"{text}\" has {cells.Length} parts, not {_parts.Length}");
        for (int i = 0; i < cells.Length; i++)
            cells[i] = _parts[Math.Min(i, _parts.Length - 1)].Read(cells[i], column, check);
        return string.Join(_separator, cells);
    }

    string ReadOne(string text, Column column, TableCheck check)
    {
        switch (_kind)
        {
            case "word":
                return text;
            case "flag":
                return text is "0" or "1" ? text : throw new TableFault($"\"{text}\" is neither 0 nor 1");
            case "whole" or "number":
                if (!(_kind == "whole" ? WholeNumber() : AnyNumber()).IsMatch(text))
                    throw new TableFault($"\"{text}\" is no {(_kind == "whole" ? "whole " : "")}number");
                if (column.Range is var (from, to) && double.Parse(text, CultureInfo.InvariantCulture) is var number && (number < from || number > to))
                    throw new TableFault($"{text} is not from {from} to {to}");
                return text;
            default:
                return check.Resolve(_kind, text);
        }
    }

    [GeneratedRegex(@"^[-+]?\d+$")]
    private static partial Regex WholeNumber();

    [GeneratedRegex(@"^[-+]?(\d+(\.\d+)?|\.\d+)$")]
    private static partial Regex AnyNumber();
}
