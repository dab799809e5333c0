/*
 * Tests that a bundle gives back what was written and that damage is noticed. The constructor
 * writes three entries, one of them empty, to a temporary file, which the damage test then
 * overwrites again and again.
 */
namespace Gloamhold.Tests;

public sealed class BundleTests : IDisposable
{
    readonly TempFolder _folder = new();
    readonly string _path;

    public BundleTests()
    {
        _path = _folder.File("assets.bundle");
        Bundle.Write(_path, new Dictionary<string, byte[]> { ["sounds/hit.qoa"] = [1, 2, 3, 4, 5, 6, 7, 8, 9], ["texts.csv"] = [], ["credits.txt"] = [.. "thanks"u8] });
    }

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void Entries_come_back()
    {
        using var bundle = Bundle.Open(_path);
        var progress = new List<float>();
        bundle.Check(progress.Add);
        Assert.Equal(1, progress.Last());
        Assert.Equal(["sounds/hit.qoa", "texts.csv", "credits.txt"], bundle.Names);
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8, 9], bundle.Read("sounds/hit.qoa")!);
        // An empty entry gives an empty array, while an unknown name gives null. Unlike Assets, a
        // bundle knows its entries only by their full names.
        Assert.Equal([], bundle.Read("texts.csv")!);
        Assert.Null(bundle.Read("hit.qoa"));
    }

    [Fact]
    public void Any_changed_byte_and_any_cut_is_reported_as_damage()
    {
        byte[] whole = File.ReadAllBytes(_path);
        // Each round inverts byte i and also cuts the file to i bytes, beginning with an empty
        // file.
        for (int i = 0; i < whole.Length; i++)
        {
            byte[] changed = [.. whole];
            changed[i] ^= 0xFF;
            Refused(changed);
            Refused(whole[..i]);
        }
        File.Delete(_path);
        Assert.Contains("install the game again", Assert.Throws<BundleDamaged>(() => Bundle.Open(_path)).Message);

        void Refused(byte[] data)
        {
            File.WriteAllBytes(_path, data);
            // Open and Check share one assertion, because damage may be noticed by either of them.
            Assert.Throws<BundleDamaged>(() =>
            {
                using var bundle = Bundle.Open(_path);
                bundle.Check();
            });
        }
    }
}
