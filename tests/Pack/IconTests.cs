/*
 * Checks that an icon recipe can place and shrink other icons, by drawing two nested recipes and
 * sampling colours along their middle line.
 */
namespace Gloamhold.Tests;

public class IconTests
{
    [Fact]
    public void An_icon_can_be_made_of_others_with_a_place_and_a_size()
    {
        // The offset moves the centre, in units of the 512 box: half size at 128 covers 256 to
        // 512, so blue fills pixels 40 to 79 of 80. In again that whole picture shrinks to pixels
        // 20 to 59, which leaves samples 12 and 68 empty.
        const string Recipes = """
            *box = M0 0H512V512H0Z
            missing = *box stone
            red = *box ruby
            blue = *box sapphire
            both = *red ; *blue@128,0,.5
            again = *both@0,0,.5
            wrong = *green
            """;
        var faults = new List<string>();
        var skins = new Skins(IconBook.Read(Recipes, "{}", (line, what) => faults.Add($"{line}: {what}")));
        skins.UpdateScale(1);
        _ = (skins.Icon("both", pixels: 80, grey: false), skins.Icon("again", pixels: 80, grey: false));
        skins.Finish();

        Assert.Equal("rrbb", Row("both"));
        Assert.Equal("-rb-", Row("again"));
        Assert.Equal(["7: no icon green stands above this"], faults);

        // Returns the colours at four points of the icon's middle line.
        string Row(string icon) => string.Concat(new[] { 12, 30, 50, 68 }.Select(x => skins.Icon(icon, pixels: 80, grey: false)!.Pixels[40 * 80 + x] switch
        {
            0 => '-',
            var pixel when (pixel & 255) > (pixel >> 16 & 255) => 'r',
            _ => 'b',
        }));
    }
}
