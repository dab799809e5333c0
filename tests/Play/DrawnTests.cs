using SkiaSharp;
using Gloamhold.Desktop;

namespace Gloamhold.Tests;

[Collection("game")]
public class DrawnTests
{
    const string Layout = """
        <window s="white" tint="#404040FF">
          <node name="under" s="white" tint="#0000FFFF" at="c 0 0 300 300"/><node s="white" tint="#FF0000FF" at="c 0 0 150 150"/>
          <scroll at="t 0 -100 200 100"><node s="white" tint="#00FF00FF" at="100 900"/></scroll>
          <node s="white" tint="#FFFF00FF" at="b 0 100 200 100"/>
        </window>
        """;

    [Fact]
    public void What_lies_above_covers_what_lies_below_and_a_list_cuts_off_only_its_own()
    {
        using var folder = new TempFolder();
        DataFolder.Path = folder.Path;
        using var assets = GameAssets.Open();
        assets.Put("interface/test.xml", System.Text.Encoding.UTF8.GetBytes(Layout));
        using var host = new GameHost(assets, 360, 640);
        host.Game.Canvas.Layouts.Open("test");
        for (int i = 0; i < 5; i++)
            host.Frame();
        string file = folder.File("seen.png");
        host.Frame(file);
        using var picture = SKBitmap.Decode(file);
        Assert.Equal(["red", "blue", "green", "yellow", "grey"], [At(360, 640), At(360, 540), At(310, 1130), At(360, 150), At(360, 1000)]);

        string At(float x, float y)
        {
            var place = host.Game.Canvas.ToScreen(new(x, y, 0, 0));
            var pixel = picture.GetPixel((int)place.X, (int)place.Y);
            return (pixel.Red > 128, pixel.Green > 128, pixel.Blue > 128) switch
            {
                (true, true, _) => "yellow",
                (true, _, _) => "red",
                (_, true, _) => "green",
                (_, _, true) => "blue",
                _ => "grey",
            };
        }
    }
}
