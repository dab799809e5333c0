namespace Gloamhold.Pack;

/// <summary>One run of the packer: where the assets are, what goes into the bundle, what is wrong.</summary>
sealed class Packing(string assets)
{
    readonly SortedDictionary<string, byte[]> _entries = new(StringComparer.Ordinal);
    readonly List<string> _faults = [];

    /// <summary>The folder of what we author.</summary>
    public string Assets => assets;

    public IReadOnlyDictionary<string, byte[]> Entries => _entries;

    public IReadOnlyList<string> Faults => _faults;

    /// <summary>Puts an entry into the bundle, such as "sounds/hit.qoa".</summary>
    public void Add(string name, byte[] data)
    {
        lock (_entries)
            if (!_entries.TryAdd(name, data))
                Fault(name, 0, "stands twice");
    }

    /// <summary>Notes what is wrong, in one line; the packer goes on, so that one run shows all faults.</summary>
    public void Fault(string file, int line, string what)
    {
        lock (_faults)
            _faults.Add(line > 0 ? $"{file}:{line}: {what}" : $"{file}: {what}");
    }
}
