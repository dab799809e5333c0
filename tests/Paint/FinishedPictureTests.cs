using SkiaSharp;

namespace Gloamhold.Tests;

public class FinishedPictureTests
{
    [Fact]
    public void A_picture_file_serves_as_skin_and_as_icon_that_keeps_its_shape()
    {
        using var drawn = new SKBitmap(8, 4);
        drawn.Erase(SKColors.Red);
        byte[] png = drawn.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        var skins = new Skins(IconBook.Read("", "{}", (_, _) => { }), file: name => name == "face.png" ? png : null);
        skins.Want(1);
        _ = (skins.Skin("face.png", false), skins.Icon("face.png", 40, false));
        skins.Finish();

        var skin = skins.Skin("face.png", false)!;
        Assert.Equal((8, 4), (skin.Width, skin.Height));
        var icon = skins.Icon("face.png", 40, false)!;
        Assert.Equal((40, 40), (icon.Width, icon.Height));
        const uint Red = 0xFF0000FF;
        Assert.Equal([0, Red, 0], new[] { 5, 20, 35 }.Select(row => icon.Pixels[row * 40 + 20]));
    }
}
