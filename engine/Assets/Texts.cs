using System.Collections.Concurrent;
using System.Globalization;

namespace Gloamhold.Engine;

/// <summary>Every text that the player sees, by id, in the language of the moment.</summary>
public sealed class Texts
{
    const int Languages = 4;

    readonly Dictionary<string, string[]> _rows = [];
    readonly ConcurrentDictionary<string, bool> _missed = new();
    Language _language = Language.English;

    /// <inheritdoc cref="Load"/>
    public Texts(string csv) => Load(csv);

    /// <summary>Raised after the language changed: whoever shows a text fetches it again.</summary>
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

    /// <summary>Every text reads as its id, to find where one is used.</summary>
    public bool ShowsIds
    {
        get;
        set
        {
            field = value;
            Changed?.Invoke();
        }
    }

    /// <summary>Reads lines of "id,English,Simplified,Traditional,Russian", where "~" stands for a comma and \n for a line break. They replace all others.</summary>
    public void Load(string csv)
    {
        _rows.Clear();
        foreach (string line in csv.Split('\n', StringSplitOptions.RemoveEmptyEntries))
            Add(line.TrimEnd('\r')); // a blank at the end belongs to a label
        Changed?.Invoke();
    }

    /// <summary>The text of an id. A missing one is logged once and reads "?id".</summary>
    public string this[string id] => Find(id) ?? Missing(id);

    /// <summary>The text of an id, or null.</summary>
    public string? Find(ReadOnlySpan<char> id) => ShowsIds ? id.ToString() : _rows.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(id, out var row) ? In(row) : null;

    /// <summary>The text of an id with {0}, {1} … filled in.</summary>
    public string Format(string id, params ReadOnlySpan<object?> values) => Fill(this[id], values);

    /// <summary>Fills {0}, {1:f2} … in. A text whose marks don't fit the values stays as it is: a translator's slip can't stop the game.</summary>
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
            texts[i] = i + 1 < cells.Length ? Read(cells[i + 1]) : "";
        if (!_rows.TryAdd(cells[0], texts))
            Log.Warn($"The text {cells[0]} stands twice; the first one counts.");
    }

    /// <summary>The text that a cell of a table stands for.</summary>
    public static string Read(string cell) => cell.Replace("\\n", "\n").Replace('~', ',');

    string In(string[] row)
    {
        string text = row[(int)_language - 1];
        return text.Length > 0 ? text : row[0];
    }

    string Missing(string id)
    {
        if (_missed.TryAdd(id, true))
            Log.Warn($"There is no text {id}.");
        return "?" + id;
    }
}
