namespace Gloamhold.Pack;

/// <summary>Packs files that the game reads unchanged.</summary>
sealed class PlainPacker : IPacker
{
    static readonly (string Folder, string Pattern)[] _plain = [("effects", "*"), ("world", "*"), ("interface", "*.txt")];

    public void Pack(Packing packing)
    {
        foreach (var (folder, pattern) in _plain)
            foreach (string file in packing.Files(folder, pattern))
                packing.Add(Path.GetRelativePath(packing.Assets, file).Replace('\\', '/'), File.ReadAllBytes(file));
    }
}
