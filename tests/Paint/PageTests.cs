/*
 * Fills a TextureAtlas with random pictures until one finds no room, checks that their places
 * don't overlap, then clears it and checks that its height has doubled. The fixed seed gives the
 * same sizes in each run.
 */
namespace Gloamhold.Tests;

public class PageTests
{
    [Fact]
    public void Pictures_never_overlap_and_a_full_page_starts_anew_with_more_room()
    {
        var page = new TextureAtlas(1024);
        int height = page.Height;
        var chance = new Random(7);
        var placed = new List<Picture>();
        Picture next = RandomPicture();
        // Ends with next still unplaced; it goes in after Clear.
        for (; page.Place(next); next = RandomPicture())
            placed.Add(next);

        bool[] taken = new bool[page.Width * height];
        foreach (var picture in placed)
            for (int y = picture.Y - 1; y <= picture.Y + picture.Height; y++) // each picture has a border of one pixel
                for (int x = picture.X - 1; x <= picture.X + picture.Width; x++)
                {
                    Assert.False(taken[y * page.Width + x], "two pictures overlap");
                    taken[y * page.Width + x] = true;
                }
        Assert.True(taken.Count(t => t) > taken.Length * .8, $"only {100 * taken.Count(t => t) / taken.Length} % of the page are in use");

        page.Clear();
        Assert.True(page.Place(next) && page.Place(placed[^1]));
        Assert.NotEqual((next.X, next.Y), (placed[^1].X, placed[^1].Y));
        Assert.Equal(2 * height, page.Height);

        // Sizes are 4 to 39, and the pixels stay empty because just the places are checked.
        Picture RandomPicture() => new(chance.Next(4, 40), chance.Next(4, 40), []);
    }
}
