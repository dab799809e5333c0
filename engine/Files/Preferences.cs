using System.Text;
using System.Text.Json.Nodes;

namespace Gloamhold.Engine;

/// <summary>Small settings apart from the saves, stored by key: volume, language, account.</summary>
public sealed class Preferences
{
    readonly SafeFile _file;
    readonly JsonObject _values;
    readonly HashSet<string> _changed = [];

    /// <summary>Reads the preferences from a file. If the file is damaged, its backup from before the last change is used, or else the defaults.</summary>
    public Preferences(string path)
    {
        _file = new SafeFile(path, keepsLast: true);
        _values = _file.ReadPatiently(Parse) ?? [];
    }

    public bool Has(string key) => _values.ContainsKey(key);

    /// <summary>Returns the value of a key, or <paramref name="otherwise"/> if there is none. Its type decides how the value is read: int, long, float, bool or string.</summary>
    public T Get<T>(string key, T otherwise) where T : IParsable<T> => _values[key].As(otherwise);

    public void Set(string key, JsonNode value)
    {
        _values[key] = value;
        _changed.Add(key);
    }

    public void Delete(string key)
    {
        if (_values.Remove(key) || _file.IsLocked)
            _changed.Add(key);
    }

    /// <summary>Writes all changes to the file. If that fails, logs the error and returns false; the next call tries again.</summary>
    public bool Save()
    {
        if (_changed.Count == 0)
            return true;
        try
        {
            if (_file.IsLocked)
                ReadLockedFile();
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

    /// <summary>Reads the file that another program had locked at the start. Values that were set since then stay.</summary>
    void ReadLockedFile()
    {
        foreach (var (key, value) in _file.Read(Parse) ?? [])
            if (!_changed.Contains(key))
                _values[key] = value?.DeepClone();
    }

    static JsonObject Parse(byte[] data) => Json.ParseObject(Encoding.UTF8.GetString(data));
}
