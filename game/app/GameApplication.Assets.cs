namespace Gloamhold;

// The game's tables and pictures, and the patch that may lie over them.
public sealed partial class GameApplication
{
    /// <summary>The public key of who may patch this game, in base64. Empty takes no patch at all.</summary>
    public string PatchKey { get; init; } = PatchArchive.BuildKey;

    /// <summary>Fetches a table by its name with a leading "@", such as "@item".</summary>
    public CsvReader LoadCsv(string path) => new(path, Assets.Bytes(path));

    /// <summary>
    /// Takes up the patch that the server has named and that lies in the data folder; what is read from now on comes from it where it can.
    /// If the server names none, or not all of it can be trusted, the game stays as it was shipped.
    /// </summary>
    public void OnPatch()
    {
        var patch = OpenPatch();
        patch.Remove("Gloamhold.patch.bytes", out byte[]? build);
        new PatchBuild(PatchKey).Keep(build);
        if (patch.Remove("tvbundle", out byte[]? bundle))
            LayBundle(bundle);
        foreach (var (name, data) in patch)
            if (data.Length > 0)
                Lay(name, data, patch);
    }

    Dictionary<string, byte[]> OpenPatch()
    {
        if (Data._patchName.Length == 0)
            return [];
        Log.Info("加载补丁");
        if (PatchArchive.Open(DataFolder.File("patch.dat"), Data._patchKeyWord ?? "", PatchKey) is { } patch)
            return patch;
        Data._patchName = ""; // the next start fetches it anew
        Data.SaveCacheData();
        return [];
    }

    /// <summary>"face.png" lies over the picture of that name; "item.txt", or else "item.csv", over the table "@item". Texts come scrambled.</summary>
    void Lay(string name, byte[] data, Dictionary<string, byte[]> patch)
    {
        string stem = Path.ChangeExtension(name, null), table = "@" + stem;
        bool isText = name.EndsWith(".txt"), isTable = name.EndsWith(".csv");
        if (isTable && patch.ContainsKey(stem + ".txt"))
            return;
        Log.Info($"读取补丁包文件:{name}");
        if (!isText && !isTable)
            Assets.Put(name, data);
        else if (Assets.Has(name) && !Assets.Has(table))
            Assets.Put(name, Packet.Decode(data)); // "texts.csv", all wordings, is no table
        else
            Assets.Put(table, data);
    }

    /// <summary>Lays a whole bundle over the shipped one. Only what differs takes memory.</summary>
    void LayBundle(byte[] data)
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
