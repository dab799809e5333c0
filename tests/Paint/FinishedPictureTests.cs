/*
 * Puts a red picture of 8 by 4 pixels among the assets and checks what skins and icons make of it.
 * A picture is asked for once, Finish completes it, and a second request returns it; the result of
 * the first is thrown away.
 */
using SkiaSharp;

namespace Gloamhold.Tests;

public class FinishedPictureTests
{
    /// <summary>
    /// The lowest byte is red and the highest alpha.
    /// </summary>
    const uint Red = 0xFF0000FF;

    [Fact]
    public void A_picture_file_serves_as_skin_and_as_icon_that_keeps_its_shape()
    {
        var assets = new Assets();
        assets.Put("pictures/face.png", Png());
        var skins = new Skins(IconBook.Read("", "{}", (_, _) => { }), assets: assets);
        skins.UpdateScale(1);
        _ = (skins.Skin("face.png", grey: false), skins.Icon("face.png", pixels: 40, grey: false));
        skins.Finish();

        var skin = skins.Skin("face.png", grey: false)!;
        Assert.Equal((8, 4), (skin.Width, skin.Height));
        var icon = skins.Icon("face.png", pixels: 40, grey: false)!;
        Assert.Equal((40, 40), (icon.Width, icon.Height));
        // Fitted to a width of 40, the picture is 20 high and fills rows 10 to 29, so rows 5 and
        // 35 stay empty.
        Assert.Equal([0, Red, 0], new[] { 5, 20, 35 }.Select(row => icon.Pixels[row * 40 + 20]));
    }
    [Fact]
    public void A_picture_file_from_a_patch_replaces_the_painted_icon()
    {
        using var folder = new TempFolder();
        var assets = new Assets();
        var skins = new Skins(IconBook.Read("*box = M0 0H512V512H0Z\ndog = *box gold", "{}", (_, _) => { }), folder.File("pictures"), assets);
        Assert.NotEqual(Red, Middle());
        skins.UpdateScale(1); // saves the painted icon
        skins.Finish();
        // The gold icon saved before must not win over this file.
        assets.Put("dog.png", Png());
        Assert.Equal(Red, Middle());

        uint Middle()
        {
            skins.UpdateScale(1);
            _ = skins.Icon("dog", pixels: 40, grey: false);
            skins.Finish();
            return skins.Icon("dog", pixels: 40, grey: false)!.Pixels[20 * 40 + 20];
        }
    }

    static byte[] Png()
    {
        using var drawn = new SKBitmap(8, 4);
        drawn.Erase(SKColors.Red);
        return drawn.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }
}
