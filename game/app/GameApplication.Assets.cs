namespace Gloamhold;

// The game's tables and pictures, and the patch that can replace them.
public sealed partial class GameApplication
{
    /// <summary>The public key in base64 that checks the signature of a patch. If it is empty, the game accepts no patch.</summary>
    public string PatchKey { get; init; } = PatchArchive.BuildKey;

    /// <summary>Reads a table by its name with a leading "@", such as "@item".</summary>
    public CsvReader LoadCsv(string path) => new(path, Assets.Bytes(path));

    /// <summary>Applies the patch in the data folder. Without one, or if any part of it can't be trusted, the game stays as it was shipped.</summary>
    public void OnPatch()
    {
        var patch = OpenPatch();
        patch.Remove("Gloamhold.patch.bytes", out byte[]? build);
        new PatchBuild(PatchKey).Store(build);
        if (patch.Remove("tvbundle", out byte[]? bundle))
            ApplyPatchBundle(bundle);
        foreach (var (name, data) in patch)
            if (data.Length > 0)
                ApplyPatchFile(name, data, patch);
    }

    Dictionary<string, byte[]> OpenPatch()
    {
        if (Data._patchName.Length == 0)
            return [];
        Log.Info("加载补丁");
        if (PatchArchive.Open(DataFolder.File("patch.dat"), Data._patchKeyWord ?? "", PatchKey) is { } patch)
            return patch;
        Data._patchName = ""; // so that the next start fetches the patch again
        Data.SaveCacheData();
        return [];
    }

    /// <summary>Replaces an asset with a file of the patch: "face.png" the picture of that name, "item.txt" the table "@item". "item.csv" does the same if there is no "item.txt".</summary>
    void ApplyPatchFile(string name, byte[] data, Dictionary<string, byte[]> patch)
    {
        string stem = Path.ChangeExtension(name, null), table = "@" + stem;
        bool isText = name.EndsWith(".txt"), isTable = name.EndsWith(".csv");
        if (isTable && patch.ContainsKey(stem + ".txt"))
            return;
        Log.Info($"读取补丁包文件:{name}");
        if (!isText && !isTable)
            Assets.Put(name, data);
        else if (Assets.Has(name) && !Assets.Has(table))
            Assets.Put(name, TableScrambler.Decode(data)); // "texts.csv" is no table, and comes scrambled
        else
            Assets.Put(table, data);
    }

    /// <summary>Replaces assets with those of a whole bundle. Skips assets that are the same, to save memory.</summary>
    void ApplyPatchBundle(byte[] data)
    {
        string path = DataFolder.File("patch.bundle");
        try
        {
            File.WriteAllBytes(path, data);
            using var bundle = new Assets(Bundle.Open(path));
            foreach (var (name, entry) in bundle.Names.Select(name => (name, bundle.Bytes(name)!)).Where(Differs).ToList())
                Assets.Put(name, entry);
        }
        catch (Exception fault) when (fault is BundleDamaged or IOException or UnauthorizedAccessException)
        {
            Log.Error("loading tvbundle failed ", fault);
        }
        finally
        {
            File.Delete(path);
        }

        bool Differs((string Name, byte[] Data) entry) => !Assets.Has(entry.Name) || !entry.Data.AsSpan().SequenceEqual(Assets.Bytes(entry.Name));
    }
}
