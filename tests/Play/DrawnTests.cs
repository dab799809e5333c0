/*
 * Renders small, purpose-built layouts and scenes in a real window, saves a frame as a PNG and
 * compares the colours at chosen canvas points with the expected names. Each test builds its
 * picture through the shared host and then calls ColoursAt, which runs the frames and reads the
 * pixels. The scene tests first call ShowOnlyYellowSky, so that nothing but their own figures
 * stands before a plain background.
 */
using System.Numerics;
using System.Text;
using Gloamhold.Desktop;
using SkiaSharp;

namespace Gloamhold.Tests;

/// <summary>Draws in a real window, and checks which parts of the picture cover others.</summary>
[Collection("game")]
public sealed class DrawnTests : IDisposable
{
    /// <summary>
    /// The window's 40 hex is 64 in each channel, below the limit of 100 in ColoursAt, so bare
    /// window reads as "grey".
    /// </summary>
    const string Layout = """
        <window s="white" tint="#404040FF">
          <node name="under" s="white" tint="#0000FFFF" at="c 0 0 300 300"/><node s="white" tint="#FF0000FF" at="c 0 0 150 150"/>
          <scroll at="t 0 -100 200 100"><node s="white" tint="#00FF00FF" at="100 900"/></scroll>
          <node s="white" tint="#FFFF00FF" at="b 0 100 200 100"/>
        </window>
        """;

    readonly TempFolder _folder;
    readonly Assets _assets;
    GameHost _host;

    public DrawnTests()
    {
        // Skipping throws, so it comes before the folder, the assets and the window exist;
        // otherwise they would be left behind undisposed.
        PlayedGame.SkipWithoutScreen();
        (_folder, _assets) = (new(), GameAssets.Open());
        DataFolder.Path = _folder.Path;
        _assets.Put("interface/test.xml", Encoding.UTF8.GetBytes(Layout));
        _host = new(_assets, 360, 640);
    }

    public void Dispose()
    {
        _host.Dispose();
        _assets.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void What_lies_above_covers_what_lies_below_and_a_list_cuts_off_only_its_own()
    {
        _host.Game.Canvas.Layouts.Open("test");
        // The second point is 100 below the centre: outside the red square, which reaches 75, but
        // inside the blue one, which reaches 150.
        Assert.Equal(["red", "blue", "green", "yellow", "grey"], ColoursAt(new(360, 640), new(360, 540), new(310, 1130), new(360, 150), new(360, 1000)));
    }

    [Fact]
    public void Transparent_figures_tint_solid_ones_light_covers_both_and_no_shadow_falls_on_the_sky()
    {
        var scene = _host.Game.Scene;
        var (camera, air) = ShowOnlyYellowSky();
        var models = new ModelLibrary(new()); // without files, the library returns a gem for every model
        Vector3 left = new(-1.5f, 0, 0), right = new(1.5f, 0, 0), middle = new(0, .4f, 0);
        foreach (var place in new[] { left, right })
        {
            AddFigure(Behind(place, 2), 0x0000ff, 1);
            AddFigure(place, 0xff0000, .5f);
        }
        // A negative distance moves towards the camera, so the light is one unit in front of the
        // transparent red figure.
        new Node("light", scene.Root) { Position = Behind(right, -1) }.Add(new GreenLight());
        scene.WaitForBackground();
        var solid = Behind(left, 2);
        // Follows the sun's line from the solid figure down to the floor: its Y is about -1.4 and
        // the floor is at -3, so the point lies about 1.6 lower. This needs a sun direction whose
        // Y is not 0.
        var shadow = solid - air.SunDirection * (solid.Y - air.FloorHeight) / air.SunDirection.Y;
        Assert.Equal(["violet", "green", "yellow"], ColoursAt([.. new[] { left + middle, Behind(right, -1), shadow }.Select(at => camera.ToScreen(at)).Select(static at => new Vector2(at.X, at.Y))]));

        Vector3 Behind(Vector3 place, float distance) => place + Vector3.Normalize(place - camera.Node.Position) * distance;

        void AddFigure(Vector3 place, uint colour, float alpha) =>
            new Node("figure", scene.Root) { Position = place }.Add(new Figure(models, "gem")).PutOn("colour", new Guise { Flash = Colour.Of(colour), Alpha = alpha });
    }

    [Fact]
    public void A_scene_drawn_at_a_lower_resolution_fills_its_area_and_nothing_beside_it()
    {
        // The old window goes first, because Dispose releases only the host that the field holds
        // at the end.
        _host.Dispose();
        _host = new(_assets, 800, 640);
        _host.Game.Settings.Quality = Quality.Good;
        ShowOnlyYellowSky();
        // The first two points are just inside opposite corners of the scene's area, the other two
        // to its left and right in the wider window.
        Assert.Equal(["yellow", "yellow", "grey", "grey"], ColoursAt(new(20, 20), new(700, 1260), new(-300, 100), new(1000, 100)));
    }

    (Camera, Atmosphere) ShowOnlyYellowSky()
    {
        var scene = _host.Game.Scene;
        foreach (var child in scene.Root.Children)
            child.Active = false;
        // The canvas has to be active again in case the loop has switched it off; only its windows
        // stay hidden, so they can't cover the sky.
        _host.Game.Canvas.Active = true;
        foreach (var window in _host.Game.Canvas.Children)
            window.Active = false;
        var camera = new Node("camera", scene.Root) { Position = new(0, 8, -8) }.Add(new Camera());
        camera.Node.LookAt(Vector3.Zero);
        return (camera, camera.Node.Add(new Atmosphere { Backdrop = (Colour.Of(0xffff00), Colour.Of(0xfffe00)), FloorHeight = -3 }));
    }

    string[] ColoursAt(params Vector2[] places)
    {
        // Five frames pass before the sixth is saved, so the picture is not the first one after a
        // change to the scene.
        for (int i = 0; i < 5; i++)
            _host.Frame();
        string file = _folder.File("seen.png");
        _host.Frame(file);
        using var picture = SKBitmap.Decode(file);
        return [.. places.Select(at =>
        {
            var place = _host.Game.Canvas.ToScreen(new Box(at.X, at.Y, 0, 0));
            var pixel = picture.GetPixel((int)place.X, (int)place.Y);
            // The order decides: red with green is yellow whatever the blue is, so even white
            // would read as "yellow". Half red over blue is "violet" only if both channels exceed
            // 100.
            return (pixel.Red > 100, pixel.Green > 100, pixel.Blue > 100) switch
            {
                (true, true, _) => "yellow",
                (true, _, true) => "violet",
                (true, _, _) => "red",
                (_, true, _) => "green",
                (_, _, true) => "blue",
                _ => "grey",
            };
        })];
    }

    sealed class GreenLight : Glowing
    {
        /// <summary>
        /// The test expects plain green here; if the red behind it still showed above 100,
        /// ColoursAt would return "yellow".
        /// </summary>
        internal override void Draw(EffectBrush brush) => brush.Facing(EffectPicture.White, Node.WorldPosition, new(.3f), 0, Colour.Of(0x00ff00), covers: true);
    }
}
