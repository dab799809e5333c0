/*
 * Gives a test its own temporary folder: Write puts files below "assets", Packing is pointed there
 * and keeps its cache beside them in "kept", and Dispose deletes it all after the test.
 */
using Gloamhold.Pack;

namespace Gloamhold.Tests;

/// <summary>The base of tests that pack their own assets.</summary>
public abstract class PackerTests : IDisposable
{
    protected readonly string _folder = Directory.CreateTempSubdirectory("gloamhold-").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    private protected Packing Packing() => new(Path.Combine(_folder, "assets"), cacheFolder: Path.Combine(_folder, "kept"));

    protected void Write(string file, string content)
    {
        string path = Path.Combine(_folder, "assets", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, content);
    }
}
