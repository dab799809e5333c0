using System.Collections.Concurrent;
using System.Globalization;

namespace Gloamhold.Engine;

/// <summary>All texts that the player sees, by id, in the current language.</summary>
public sealed class Texts
{
    const int Languages = 4;

    readonly Dictionary<string, string[]> _rows = [];
    readonly ConcurrentDictionary<string, bool> _missed = new();
    Language _language = Language.English;

    /// <inheritdoc cref="Load"/>
    public Texts(string csv) => Load(csv);

    /// <summary>Raised when the texts have changed, for example to another language. Everything that shows a text has to read it again.</summary>
    public event Action? Changed;

    public Language Language
    {
        get => _language;
        set
        {
            if (value is < Language.English or > Language.Russian)
                throw new ArgumentOutOfRangeException(nameof(value), value, "There is no such language.");
            if (value == _language)
                return;
            _language = value;
            Changed?.Invoke();
        }
    }

    /// <summary>True to show ids in place of all texts, to find where a text is used.</summary>
    public bool ShowsIds
    {
        get;
        set
        {
            field = value;
            Changed?.Invoke();
        }
    }

    /// <summary>Replaces all texts by lines of "id,English,Simplified,Traditional,Russian", where "~" stands for a comma and \n for a line break.</summary>
    public void Load(string csv)
    {
        _rows.Clear();
        foreach (string line in csv.Split('\n', StringSplitOptions.RemoveEmptyEntries))
            Add(line.TrimEnd('\r')); // a space at the end belongs to the text
        Changed?.Invoke();
    }

    /// <summary>The text with an id. If it is missing, this logs that once and returns "?id".</summary>
    public string this[string id] => Find(id) ?? ReportMissing(id);

    public string? Find(ReadOnlySpan<char> id) => ShowsIds ? id.ToString() : _rows.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(id, out var row) ? PickLanguage(row) : null;

    /// <summary>Returns the text with an id, with {0}, {1} … filled in.</summary>
    public string Format(string id, params ReadOnlySpan<object?> values) => Fill(this[id], values);

    /// <summary>Fills in {0}, {1:f2} … If these don't fit the values, the text stays as it is: a translator's mistake must not stop the game.</summary>
    public static string Fill(string text, params ReadOnlySpan<object?> values)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, text, values);
        }
        catch (FormatException)
        {
            Log.Warn($"The marks of \"{text}\" don't fit {values.Length} values.");
            return text;
        }
    }

    void Add(string line)
    {
        string[] cells = line.Split(',');
        if (cells[0] is "" or "id")
            return;
        string[] texts = new string[Languages];
        for (int i = 0; i < Languages; i++)
            texts[i] = i + 1 < cells.Length ? DecodeCell(cells[i + 1]) : "";
        if (!_rows.TryAdd(cells[0], texts))
            Log.Warn($"The text {cells[0]} stands twice; the first one counts.");
    }

    /// <summary>Decodes a cell of a table: "~" becomes a comma, and \n a line break.</summary>
    public static string DecodeCell(string cell) => cell.Replace("\\n", "\n").Replace('~', ',');

    string PickLanguage(string[] row)
    {
        string text = row[(int)_language - 1];
        return text.Length > 0 ? text : row[0];
    }

    string ReportMissing(string id)
    {
        if (_missed.TryAdd(id, true))
            Log.Warn($"There is no text {id}.");
        return "?" + id;
    }
}
