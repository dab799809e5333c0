using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Gloamhold.Pack;

/// <summary>One run of the packer: where the assets are, what goes into the bundle, what is wrong. Packers share it from several threads.</summary>
/// <param name="assets">The folder of what we author.</param>
/// <param name="keep">The folder of costly results that later runs take over.</param>
sealed class Packing(string assets, string keep)
{
    readonly Lock _lock = new();
    readonly SortedDictionary<string, byte[]> _entries = new(StringComparer.Ordinal);
    readonly Dictionary<string, string> _segments = new(StringComparer.OrdinalIgnoreCase);
    readonly HashSet<(string Kind, string Name)> _offers = [];
    readonly List<(string Kind, string Name, string File, int Line)> _needs = [];
    readonly HashSet<string> _kept = [];
    readonly List<(string File, int Line, string What)> _faults = [];
    readonly ConcurrentDictionary<string, string> _code = new();

    /// <summary>The folder of what we author.</summary>
    public string Assets { get; } = Path.GetFullPath(assets);

    public IReadOnlyDictionary<string, byte[]> Entries => _entries;

    /// <summary>What is wrong, one line each, in the order of the files.</summary>
    public IReadOnlyList<string> Faults
    {
        get
        {
            lock (_lock)
                return [.. _faults.Order().Distinct().Select(f => f.Line > 0 ? $"{f.File}:{f.Line}: {f.What}" : $"{f.File}: {f.What}")];
        }
    }

    /// <summary>The files of a folder of assets that fit a pattern, those of its sub-folders too, in a steady order.</summary>
    public IEnumerable<string> Files(string folder, string pattern)
    {
        string path = Path.Combine(Assets, folder);
        return Directory.Exists(path) ? Directory.EnumerateFiles(path, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];
    }

    /// <summary>Reads a file of an npm package, or says that it is missing.</summary>
    public byte[]? Package(string file)
    {
        string path = Path.Combine(Assets, "node_modules", file);
        if (File.Exists(path))
            return File.ReadAllBytes(path);
        Fault("package.json", 0, $"{file} is not installed: run \"npm ci\" in {Assets}");
        return null;
    }

    /// <summary>Puts an entry into the bundle, such as "sounds/hit.qoa". Its last segment must be the only one of its name.</summary>
    public void Add(string name, byte[] data)
    {
        string? twin;
        lock (_lock)
            if (_segments.TryAdd(name[(name.LastIndexOf('/') + 1)..], name))
            {
                _entries.Add(name, data);
                return;
            }
            else
                twin = _segments[name[(name.LastIndexOf('/') + 1)..]];
        Fault(name, 0, twin == name ? "is packed twice" : $"has the same last name as {twin}");
    }

    /// <summary>Notes what is wrong, in one line; the packer goes on, so that one run shows all faults.</summary>
    public void Fault(string file, int line, string what)
    {
        if (Path.IsPathRooted(file))
            file = Path.GetRelativePath(Path.GetDirectoryName(Assets)!, file).Replace('\\', '/');
        lock (_lock)
            _faults.Add((file, line, what));
    }

    /// <summary>Says that others can refer to this: Offer("text", "1001"). Entries are offered by themselves, as kind "entry".</summary>
    public void Offer(string kind, string name)
    {
        lock (_lock)
            _offers.Add((kind, name));
    }

    /// <summary>Notes a reference to something that another packer offers; if none does, it is a fault.</summary>
    public void Need(string kind, string name, string file, int line)
    {
        lock (_lock)
            _needs.Add((kind, name, file, line));
    }

    /// <summary>Gives what <paramref name="make"/> makes, from disk if an earlier run made it from the same key by the same code.</summary>
    /// <param name="key">Everything that the result depends on.</param>
    /// <param name="make">The costly work.</param>
    /// <param name="code">Filled in by the compiler: a change to any source file beside the caller's makes everything anew.</param>
    public byte[] Keep(string key, Func<byte[]> make, [CallerFilePath] string code = "")
    {
        string name = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(CodeOf(Path.GetDirectoryName(code)!) + key)))[..32];
        string path = Path.Combine(keep, name);
        lock (_lock)
            _kept.Add(name);
        if (File.Exists(path))
            return File.ReadAllBytes(path);
        int faults = _faults.Count;
        byte[] made = make();
        if (_faults.Count == faults) // a faulty source must be looked at again next time
            new SafeFile(path).Write(made);
        return made;
    }

    /// <summary>Checks what only the whole can tell, once all packers are done.</summary>
    public void CheckNeeds()
    {
        foreach (var (kind, name, file, line) in _needs)
            if (!(kind == "entry" ? _entries.ContainsKey(name) || _segments.ContainsKey(name) : _offers.Contains((kind, name))))
                Fault(file, line, $"there is no {kind} \"{name}\"");
    }

    /// <summary>Drops kept results that this run had no use for.</summary>
    public void ForgetUnused()
    {
        if (Directory.Exists(keep))
            foreach (string file in Directory.EnumerateFiles(keep))
                if (!_kept.Contains(Path.GetFileName(file)))
                    File.Delete(file);
    }

    string CodeOf(string folder) => _code.GetOrAdd(folder, static folder =>
    {
        if (!Directory.Exists(folder))
            return "";
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string file in Directory.EnumerateFiles(folder, "*.cs").Order(StringComparer.Ordinal))
            hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexString(hash.GetHashAndReset());
    });
}
