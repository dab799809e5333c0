namespace Gloamhold.Tests;

public class TextureAtlasTests
{
    [Fact]
    public void Pictures_never_overlap_and_a_full_atlas_starts_anew_with_more_room()
    {
        var atlas = new TextureAtlas(1024);
        int height = atlas.Height;
        var chance = new Random(7);
        var placed = new List<Picture>();
        Picture next = RandomPicture();
        for (; atlas.Place(next); next = RandomPicture())
            placed.Add(next);

        bool[] taken = new bool[atlas.Width * height];
        foreach (var picture in placed)
            for (int y = picture.Y - 1; y <= picture.Y + picture.Height; y++) // each picture has a border of one pixel
                for (int x = picture.X - 1; x <= picture.X + picture.Width; x++)
                {
                    Assert.False(taken[y * atlas.Width + x], "two pictures overlap");
                    taken[y * atlas.Width + x] = true;
                }
        Assert.True(taken.Count(t => t) > taken.Length * .8, $"only {100 * taken.Count(t => t) / taken.Length} % of the page are in use");

        atlas.Clear();
        Assert.True(atlas.Place(next) && atlas.Place(placed[^1]));
        Assert.NotEqual((next.X, next.Y), (placed[^1].X, placed[^1].Y));
        Assert.Equal(2 * height, atlas.Height);

        Picture RandomPicture() => new(chance.Next(4, 40), chance.Next(4, 40), []);
    }
}
