using System.Globalization;

namespace Gloamhold.Pack;

/// <summary>The words of a recipe's line, and its settings such as "vol=-6". Reading a setting removes it, so that misspelt ones remain.</summary>
sealed class Settings
{
    readonly RecipeLine _line;
    readonly Dictionary<string, string> _settings = [];

    public Settings(RecipeLine line)
    {
        _line = line;
        string[] parts = line.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Words = [.. parts.Where(part => !part.Contains('='))];
        foreach (string part in parts)
            if (part.IndexOf('=') is > 0 and var at)
                _settings[part[..at]] = part[(at + 1)..];
    }

    public string[] Words { get; }

    public static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    public string Word(int index, string what) => index < Words.Length ? Words[index] : throw new RecipeFault(_line.Number, $"names no {what}");

    public string Text(string key, string or = "") => TakeSetting(key, text => text) ?? or;

    public float Number(string key, float or) => _settings.ContainsKey(key) ? TakeSetting(key, ParseNumber) : or;

    public int WholeNumber(string key, int or) => _settings.ContainsKey(key) ? TakeSetting(key, int.Parse) : or;

    public Glide? Glide(string key) => TakeSetting(key, text => new Glide(text));

    /// <summary>Reads a setting with a given function; <paramref name="or"/> is the default text.</summary>
    public T Read<T>(string key, string or, Func<string, T> read)
    {
        _settings.TryAdd(key, or);
        return TakeSetting(key, read)!;
    }

    /// <summary>Reads several values with a separator between them; none if the setting is missing.</summary>
    public T[] Values<T>(string key, char separator, Func<string, T> read) =>
        TakeSetting(key, text => text.Split(separator, StringSplitOptions.RemoveEmptyEntries).Select(read).ToArray()) ?? [];

    /// <summary>Reads numbers with commas between them. Those left out at the end get their defaults.</summary>
    public float[] Numbers(string key, params float[] or)
    {
        float[] given = Values(key, ',', ParseNumber);
        if (given.Length > or.Length)
            throw new RecipeFault(_line.Number, $"{key}= has more than {or.Length} numbers");
        return [.. given, .. or.Skip(given.Length)];
    }

    /// <summary>Called once all known settings are read. Throws if one is left, because it is misspelt.</summary>
    public void CheckAllRead()
    {
        if (_settings.Keys.FirstOrDefault() is { } unknown)
            throw new RecipeFault(_line.Number, $"knows no setting \"{unknown}\"");
    }

    T? TakeSetting<T>(string key, Func<string, T> read)
    {
        if (!_settings.Remove(key, out string? value))
            return default;
        try
        {
            return read(value);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            throw new RecipeFault(_line.Number, $"{key}={value} can't be read");
        }
    }
}
