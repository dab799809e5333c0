using System.Text;
using System.Text.Json.Nodes;

namespace Gloamhold.Engine;

/// <summary>Small things that the game remembers by key, apart from the saves: volume, language, account.</summary>
public sealed class Preferences
{
    readonly SafeFile _file;
    readonly JsonObject _values;
    readonly HashSet<string> _changed = [];

    /// <summary>Reads them from a file. If it is damaged they are as they were before the last change, or all begins with defaults.</summary>
    public Preferences(string path)
    {
        _file = new SafeFile(path, keepsLast: true);
        _values = _file.ReadPatiently(Parse) ?? [];
    }

    public bool Has(string key) => _values.ContainsKey(key);

    /// <summary>The value of a key, or <paramref name="otherwise"/>, which also says of what type it is: int, long, float, bool, text.</summary>
    public T Get<T>(string key, T otherwise) where T : IParsable<T> => _values[key].As(otherwise);

    public void Set(string key, JsonNode value)
    {
        _values[key] = value;
        _changed.Add(key);
    }

    public void Delete(string key)
    {
        if (_values.Remove(key) || _file.IsHeld)
            _changed.Add(key);
    }

    /// <summary>Writes what changed. False if the disk refused, which is logged; the values stay and the next call tries again.</summary>
    public bool Save()
    {
        if (_changed.Count == 0)
            return true;
        try
        {
            if (_file.IsHeld)
                CatchUp();
            _file.Write(Encoding.ASCII.GetBytes(_values.Write()));
            _changed.Clear();
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences could not be written to {_file.Path}", fault);
            return false;
        }
    }

    /// <summary>Nobody could read the file at the start. What it holds comes now, except where something newer stands.</summary>
    void CatchUp()
    {
        foreach (var (key, value) in _file.Read(Parse) ?? [])
            if (!_changed.Contains(key))
                _values[key] = value?.DeepClone();
    }

    static JsonObject Parse(byte[] data) => Json.ParseObject(Encoding.UTF8.GetString(data));
}
