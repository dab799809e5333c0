/*
 * Writes a copy of the game's bundle, changes one byte near its end, and checks that loading stops
 * with BundleDamaged and a message that tells the player what to do.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public class DamagedBundleTests
{
    [Fact]
    public void A_damaged_bundle_ends_the_loading_with_words_for_the_player()
    {
        using var folder = new TempFolder();
        DataFolder.Path = folder.Path;
        string path = folder.File("game.bundle");
        using (var whole = GameAssets.Open())
            Bundle.Write(path, whole.Names.Where(name => !name.EndsWith(".qoa")).Select(name => KeyValuePair.Create(name, whole.Bytes(name)!)).Append(new("last", new byte[100])));
        using (var file = File.OpenWrite(path))
        {
            // Overwrites in place, so the file keeps its length and only its content differs.
            file.Seek(-50, SeekOrigin.End);
            file.WriteByte(1);
        }

        using var assets = Assets.Open(path);
        using var game = new GameApplication(assets, new(folder.File("preferences.json")));
        game.Begin();
        // The condition is never true, so the test passes only if BundleDamaged comes out on this
        // thread while frames run.
        var damage = Assert.Throws<BundleDamaged>(() => Patience.Until(static () => false, () =>
        {
            game.Frame(1 / 60f);
            Thread.Sleep(1); // another thread reads the bundle
        }));
        Assert.Contains("install the game again", damage.Message);
    }
}
