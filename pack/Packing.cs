using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;

namespace Gloamhold.Pack;

/// <summary>One run of the packer: the assets folder, the bundle's entries and the faults found so far. Packers on several threads share it.</summary>
/// <param name="cacheFolder">The cache folder for results that take long to make.</param>
sealed class Packing(string assets, string cacheFolder)
{
    readonly Lock _lock = new();
    readonly SortedDictionary<string, byte[]> _entries = new(StringComparer.Ordinal);
    readonly Dictionary<string, string> _entriesBySegment = new(StringComparer.OrdinalIgnoreCase);
    readonly HashSet<(string Kind, string Name)> _offers = [];
    readonly List<(string Kind, string Name, Origin Origin)> _needs = [];
    readonly HashSet<string> _usedResults = [];
    readonly List<(string File, int Line, string What)> _faults = [];
    readonly ConcurrentDictionary<string, string> _codeHashes = new();

    public string AssetsFolder { get; } = Path.GetFullPath(assets);

    public IReadOnlyDictionary<string, byte[]> Entries => _entries;

    /// <summary>The faults found so far, one line each, sorted by file and line.</summary>
    public IReadOnlyList<string> Faults
    {
        get
        {
            lock (_lock)
                return [.. _faults.Order().Distinct().Select(f => f.Line > 0 ? $"{f.File}:{f.Line}: {f.What}" : $"{f.File}: {f.What}")];
        }
    }

    /// <summary>Returns the files of an assets folder and its subfolders that match a pattern, sorted by path.</summary>
    public IEnumerable<string> Files(string folder, string pattern)
    {
        string path = Path.Combine(AssetsFolder, folder);
        return Directory.Exists(path) ? Directory.EnumerateFiles(path, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal) : [];
    }

    /// <summary>Reads a file of an npm package. If the file is missing, reports that and returns null.</summary>
    public byte[]? ReadPackageFile(string file)
    {
        string path = Path.Combine(AssetsFolder, "node_modules", file);
        if (File.Exists(path))
            return File.ReadAllBytes(path);
        ReportFault("package.json", 0, $"{file} is not installed: run \"npm ci\" in {AssetsFolder}");
        return null;
    }

    /// <summary>Adds an entry to the bundle, such as "sounds/hit.qoa". The game also finds entries by "hit.qoa" alone, so the last segment must be unique.</summary>
    public void Add(string name, byte[] data)
    {
        string? twin;
        lock (_lock)
            if (_entriesBySegment.TryAdd(name[(name.LastIndexOf('/') + 1)..], name))
            {
                _entries.Add(name, data);
                return;
            }
            else
                twin = _entriesBySegment[name[(name.LastIndexOf('/') + 1)..]];
        ReportFault(name, 0, twin == name ? "is packed twice" : $"has the same last name as {twin}");
    }

    /// <summary>Records a fault; line 0 stands for the whole file. Packing goes on, so that one run reports all faults.</summary>
    public void ReportFault(string file, int line, string what) => ReportFault(new(file, line), what);

    public void ReportFault(Origin origin, string what)
    {
        string file = origin.File;
        if (origin.ListRows is { Length: > 0 } rows)
            what += $" (made from {rows})";
        if (Path.IsPathRooted(file))
            file = Path.GetRelativePath(Path.GetDirectoryName(AssetsFolder)!, file).Replace('\\', '/');
        lock (_lock)
            _faults.Add((file, origin.Line, what));
    }

    /// <summary>Declares a name that other assets can refer to, such as Offer("text", "1001"). Entries of the bundle need no call; their kind is "entry".</summary>
    /// <returns>False if the name has been declared before.</returns>
    public bool Offer(string kind, string name)
    {
        lock (_lock)
            return _offers.Add((kind, name));
    }

    /// <summary>Records a reference to a name that some packer offers. <see cref="CheckNeeds"/> reports it if none does.</summary>
    public void Need(string kind, string name, string file, int line) => Need(kind, name, new(file, line));

    public void Need(string kind, string name, Origin origin)
    {
        lock (_lock)
            _needs.Add((kind, name, origin));
    }

    /// <summary>Returns the result of <paramref name="make"/>, from the cache if an earlier run has made it with the same key and code.</summary>
    /// <param name="key">Everything that the result depends on.</param>
    /// <param name="callerFile">The caller's source file, filled in by the compiler. A change to any source file in its folder makes the cached results invalid.</param>
    public byte[] GetOrMake(string key, Func<byte[]> make, [CallerFilePath] string callerFile = "")
    {
        string name = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(HashSources(Path.GetDirectoryName(callerFile)!) + key)))[..32];
        string path = Path.Combine(cacheFolder, name);
        lock (_lock)
            _usedResults.Add(name);
        if (File.Exists(path))
            return File.ReadAllBytes(path);
        int faults = _faults.Count;
        byte[] made = make();
        if (_faults.Count == faults) // a result with faults is not cached, so that the next run reports them again
            new SafeFile(path).Write(made);
        return made;
    }

    /// <summary>Reports references to names that no packer has offered. Called once all packers are done.</summary>
    public void CheckNeeds()
    {
        foreach (var (kind, name, origin) in _needs)
            if (!(kind == "entry" ? _entries.ContainsKey(name) || _entriesBySegment.ContainsKey(name) : _offers.Contains((kind, name))))
                ReportFault(origin, $"there is no {kind} \"{name}\"");
    }

    public void DeleteUnusedResults()
    {
        if (Directory.Exists(cacheFolder))
            foreach (string file in Directory.EnumerateFiles(cacheFolder))
                if (!_usedResults.Contains(Path.GetFileName(file)))
                    File.Delete(file);
    }

    string HashSources(string folder) => _codeHashes.GetOrAdd(folder, static folder =>
    {
        if (!Directory.Exists(folder))
            return "";
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string file in Directory.EnumerateFiles(folder, "*.cs").Order(StringComparer.Ordinal))
            hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexString(hash.GetHashAndReset());
    });
}
