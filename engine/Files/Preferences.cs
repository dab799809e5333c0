using System.Text;
using System.Text.Json.Nodes;

namespace Gloamhold.Engine;

/// <summary>Small things that the game remembers by key, apart from the saves: volume, language, account.</summary>
public sealed class Preferences
{
    readonly SafeFile _file;
    readonly JsonObject _values;
    bool _changed;

    /// <summary>Reads them from a file. If it is damaged they are as they were before the last change, or all begins with defaults.</summary>
    public Preferences(string path)
    {
        _file = new SafeFile(path, keepsLast: true);
        _values = _file.ReadPatiently(data => Json.ParseObject(Encoding.UTF8.GetString(data))) ?? [];
    }

    public bool Has(string key) => _values.ContainsKey(key);

    /// <summary>The value of a key, or <paramref name="otherwise"/>, which also says of what type it is: int, long, float, bool, text.</summary>
    public T Get<T>(string key, T otherwise) where T : IParsable<T> => _values[key].As(otherwise);

    public void Set(string key, JsonNode value)
    {
        _values[key] = value;
        _changed = true;
    }

    public void Delete(string key) => _changed |= _values.Remove(key);

    /// <summary>Writes what changed. False if the disk refused, which is logged; the values stay and the next call tries again.</summary>
    public bool Save()
    {
        if (!_changed)
            return true;
        try
        {
            _file.Write(Encoding.ASCII.GetBytes(_values.Write()));
            _changed = false;
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences could not be written to {_file.Path}", fault);
            return false;
        }
    }
}
