/*
 * Packs small models and portrait lines, then looks at the pictures, the faults and the cache.
 * Pack makes a new Packing over the same folder, so what one call leaves in the cache is there for
 * the next, and CountPainted builds on this. Files must be written before Pack.
 */
using Gloamhold.Pack;
using SkiaSharp;

namespace Gloamhold.Tests;

public sealed class PortraitTests : PackerTests
{
    public PortraitTests() => Write("models/colours.palette", "red f00000 green 00d000 blue 0000f0");

    [Theory]
    [InlineData("duo", "green red")] // the model's right is the viewer's left
    [InlineData("duo yaw 180", "red green")]
    [InlineData("duo yaw 90 zoom .5", "- red -")]
    [InlineData("duo none\nd* zoom .5", "- green red -")]
    [InlineData("duo roll 90", "green\nred")] // clockwise
    [InlineData("duo stand pair", "green red red green")]
    public void A_model_shows_its_front_and_fills_the_picture(string line, string seen)
    {
        // Green lies at x = .5 and red at -.5, so from the front the viewer sees green on the
        // left; a yaw of 180 swaps them.
        Write("models/a.txt", "model duo\nball 1 1 1 @.5 0 0 green noline\nball 1 1 1 @-.5 0 0 red noline\nmodel pair\nside* @1 0 0\n  +?SIDE\n");
        Write("portraits.txt", line);
        using var picture = SKBitmap.Decode(Pack().Entries["portraits/duo.portrait"]);
        string[] rows = seen.Split('\n');
        // Looks at the middle of each cell of an even grid: "- red -" is one row of three cells,
        // so x is 1/6, 1/2 and 5/6 and y is 1/2.
        for (int row = 0; row < rows.Length; row++)
            if (rows[row].Split(' ') is var cells)
                Assert.Equal(cells, cells.Select((_, i) => ColourAt(picture, (i + .5f) / cells.Length, (row + .5f) / rows.Length)));
    }

    [Fact]
    public void Only_changed_portraits_are_painted_again()
    {
        Write("models/a.txt", "model base\nclip IDLE 1 loop\n  0 body up0\nmodel cat\nlike base\nbody\n  box 1 1 1 red\nmodel dog\nlike base\nbody\n  box 1 2 1 blue\n");
        Write("portraits.txt", "*");
        Assert.Equal(["portraits/cat.portrait", "portraits/dog.portrait"], Pack().Entries.Keys); // "base" has no shapes
        Assert.Equal(0, CountPainted());

        // Changes the dog's box alone; the cat's picture still comes from the cache.
        Write("models/a.txt", File.ReadAllText(Path.Combine(_folder, "assets/models/a.txt")).Replace("1 2 1", "2 1 1"));
        Assert.Equal(1, CountPainted());
        // The cat is red and the dog is blue, so the new red repaints the cat alone, and the added
        // pink, which no shape uses, repaints nothing.
        Write("models/colours.palette", "red f08000 green 00d000 blue 0000f0 pink ff80c0");
        Assert.Equal(1, CountPainted());
        Write("portraits.txt", "* yaw 20");
        Assert.Equal(2, CountPainted());
    }

    [Fact]
    public void A_wrong_line_is_named_and_the_others_count()
    {
        Write("models/a.txt", "model cat\nbox 1 1 1 red\n");
        Write("portraits.txt", "# all\n*\ncat yaw left\ncat smile\n");
        var packing = Pack();
        Assert.Equal(["assets/portraits.txt:3: \"yaw\" needs a number", "assets/portraits.txt:4: there is no \"smile\""], packing.Faults);
        Assert.Single(packing.Entries);
    }

    [Fact]
    public void A_portrait_is_the_icon_of_its_model_unless_there_is_a_recipe()
    {
        Write("models/a.txt", "model cat\nball 1 1 1 red\n");
        Write("portraits.txt", "*");
        byte[] portrait = Pack().Entries["portraits/cat.portrait"];
        var assets = new Assets();
        assets.Put("cat.portrait", portrait);
        assets.Put("dog.portrait", portrait);
        var skins = new Skins(IconBook.Read("*box = M0 0H512V512H0Z\nmissing = *box steel\ndog = *box gold", "{}", (_, _) => { }), assets: assets);
        skins.UpdateScale(1);
        foreach (var (name, grey) in new[] { ("cat", false), ("cat", true), ("dog", false) })
            _ = skins.Icon(name, pixels: 40, grey);
        skins.Finish();

        Assert.Equal((true, false, false), (IsRed("cat", false), IsRed("cat", true), IsRed("dog", false)));

        // Red is the lowest byte and green the next. Gold has too much green to pass, so the dog's
        // false means that its recipe was painted and not the red portrait.
        bool IsRed(string icon, bool grey) => skins.Icon(icon, pixels: 40, grey)!.Pixels[20 * 40 + 20] is var pixel && (pixel & 255) > 2 * (pixel >> 8 & 255);
    }

    int CountPainted()
    {
        // Counts files with content before and after, so a difference of 0 means that nothing new
        // was saved.
        int before = CountSaved();
        Pack();
        return CountSaved() - before;

        int CountSaved() => new DirectoryInfo(Path.Combine(_folder, "kept")).EnumerateFiles().Count(file => file.Length > 0);
    }

    Packing Pack()
    {
        var packing = Packing();
        new PortraitPacker().Pack(packing);
        return packing;
    }

    static string ColourAt(SKBitmap picture, float x, float y)
    {
        var pixel = picture.GetPixel((int)(x * picture.Width), (int)(y * picture.Height));
        return pixel.Alpha < 128 ? "-" : pixel.Red > pixel.Green ? "red" : "green";
    }
}
