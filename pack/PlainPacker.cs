/*
 * Copies the listed folders, subfolders included, into the bundle under their paths below the
 * assets folder.
 */
namespace Gloamhold.Pack;

/// <summary>Packs files that the game reads unchanged.</summary>
sealed class PlainPacker : IPacker
{
    static readonly (string Folder, string Pattern)[] _unchangedFiles = [("effects", "*"), ("world", "*"), ("interface", "*.txt")];

    public void Pack(Packing packing)
    {
        // File names must differ across folders too: effects/a.txt and world/a.txt would clash.
        foreach (var (folder, pattern) in _unchangedFiles)
            foreach (string file in packing.Files(folder, pattern))
                packing.Add(Path.GetRelativePath(packing.AssetsFolder, file).Replace('\\', '/'), File.ReadAllBytes(file));
    }
}
