using System.Collections.Concurrent;
using System.Text;
using ICSharpCode.SharpZipLib.Checksum;
using ICSharpCode.SharpZipLib.Zip;

namespace Gloamhold.Engine;

/// <summary>All assets, by full name ("sounds/hit.qoa") or last segment ("hit.qoa"). They can be replaced while the game runs. Any thread may read them.</summary>
public sealed class Assets : IDisposable
{
    const long LargestOverlay = 1 << 28; // bytes, unpacked; even a small zip file could fill the memory

    readonly Bundle? _bundle;
    readonly ConcurrentDictionary<string, string> _fullNames = new();
    readonly ConcurrentDictionary<string, byte[]> _overlay = new();
    readonly ConcurrentDictionary<string, bool> _missed = new();

    /// <summary>Opens the assets of a bundle. Without a bundle there are none, and a test adds what it needs.</summary>
    public Assets(Bundle? bundle = null)
    {
        _bundle = bundle;
        foreach (string name in bundle?.Names ?? [])
            AddName(name);
    }

    /// <summary>The number of assets that were added or replaced so far.</summary>
    public int ChangeCount { get; private set; }

    /// <summary>The full names of all assets.</summary>
    public IEnumerable<string> Names => (_bundle?.Names ?? []).Union(_overlay.Keys);

    /// <exception cref="BundleDamaged">The bundle can't be used; the message is for the player.</exception>
    public static Assets Open(string path) => new(Bundle.Open(path));

    public bool Has(string name) => _fullNames.ContainsKey(name);

    /// <summary>Returns the size of an asset in bytes without reading it; 0 if it is missing.</summary>
    public int Length(string name) => !_fullNames.TryGetValue(name, out string? full) ? 0
        : _overlay.TryGetValue(full, out byte[]? data) ? data.Length : _bundle?.Length(full) ?? 0;

    /// <summary>Returns the content of an asset. If it is missing, this logs that once and returns null.</summary>
    public byte[]? Bytes(string name)
    {
        if (_fullNames.TryGetValue(name, out string? full))
            return _overlay.TryGetValue(full, out byte[]? data) ? data : _bundle?.Read(full);
        if (_missed.TryAdd(name, true))
            Log.Warn($"There is no asset {name}.");
        return null;
    }

    /// <summary>Returns the text of an asset. If it is missing, this logs that once and returns null.</summary>
    public string? Text(string name) => Bytes(name) is { } data ? Encoding.UTF8.GetString(data) : null;

    /// <summary>Adds or replaces an asset, without changing the bundle.</summary>
    public void Put(string name, byte[] data)
    {
        string full = _fullNames.GetValueOrDefault(name, name);
        _overlay[full] = data;
        AddName(full);
        ChangeCount++;
    }

    /// <summary>
    /// Adds or replaces assets from a zip file. The names in it are only ever compared with asset names, never used as paths.
    /// Returns false if the file or its password is wrong, which is logged; then nothing changes.
    /// </summary>
    public bool Overlay(Stream zip, string password)
    {
        try
        {
            using var file = new ZipFile(zip) { Password = password };
            var entries = file.Cast<ZipEntry>().Where(entry => entry.IsFile).ToList();
            if (entries.Sum(entry => entry.Size) > LargestOverlay)
                throw new ZipException("It is too large.");
            foreach (var (name, data) in entries.Select(entry => (entry.Name, Unzip(file, entry))).ToList())
                Put(name, data);
            return true;
        }
        catch (Exception fault) // damaged data can cause exceptions of any kind
        {
            Log.Error("The overlay could not be read", fault);
            return false;
        }
    }

    /// <summary>Reads the whole bundle once to find damage, and reports the progress from 0 to 1.</summary>
    /// <exception cref="BundleDamaged">An entry is damaged.</exception>
    public void Check(Action<float> progress) => _bundle?.Check(progress);

    public void Dispose() => _bundle?.Dispose();

    static byte[] Unzip(ZipFile file, ZipEntry entry)
    {
        using var packed = file.GetInputStream(entry);
        byte[] data = new byte[entry.Size];
        packed.ReadExactly(data);
        var sum = new Crc32();
        sum.Update(data);
        bool whole = packed.ReadByte() < 0 && (entry.AESKeySize > 0 || sum.Value == entry.Crc); // AES detects a wrong password itself; the old cipher accepts one in 256
        return whole ? data : throw new ZipException($"{entry.Name} is damaged or the password is wrong.");
    }

    void AddName(string name)
    {
        _fullNames[name] = name;
        _fullNames.TryAdd(name[(name.LastIndexOf('/') + 1)..], name);
    }
}
