/*
 * Saves one picture in a temporary folder and loads it back: the same recipes and scale return it
 * whole, while another scale, other recipes or a file cut short return nothing and throw nothing.
 */
namespace Gloamhold.Tests;

public sealed class PictureCacheTests : IDisposable
{
    readonly TempFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void Painted_pictures_come_back_unless_recipe_or_file_changed()
    {
        var cache = new PictureCache(_folder.Path, "recipes");
        var key = new PictureKey("coin", 2, Grey: true);
        cache.Save(.75f, [(key, new Picture(2, 1, [1, 0xFF00FF80]) { Scale = .75f, Slices = new(1, 2, 3, 4) })]);

        var (loadedKey, picture) = Assert.Single(cache.Load(.75f));
        Assert.Equal(key, loadedKey);
        Assert.Equal([1, 0xFF00FF80], picture.Pixels);
        Assert.Equal((2, 1, .75f, new Edges(1, 2, 3, 4)), (picture.Width, picture.Height, picture.Scale, picture.Slices));

        Assert.Empty(cache.Load(1));
        Assert.Empty(new PictureCache(_folder.Path, "other recipes").Load(.75f));

        string file = Assert.Single(Directory.GetFiles(_folder.Path));
        byte[] whole = File.ReadAllBytes(file);
        // Cuts the file after 0, 7, 14 and more bytes, each time from the whole copy in memory, so
        // the cut falls in different places.
        for (int length = 0; length < whole.Length; length += 7)
        {
            File.WriteAllBytes(file, whole[..length]);
            Assert.Empty(cache.Load(.75f));
        }
    }
}
