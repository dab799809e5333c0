using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Gloamhold.Bench;
using Gloamhold.Desktop;
using Raylib_cs;
using SkiaSharp;

namespace Gloamhold.Tests;

/// <summary>The game in its real window, begun with empty data, and a person who only has eyes, a mouse and the back key.</summary>
sealed class PlayedGame : IDisposable
{
    const int KeyUp = 1, KeyDown = 2, ButtonUp = 5, ButtonDown = 6, MousePlace = 7; // Raylib's kinds of events

    static readonly TimeSpan _sight = TimeSpan.FromSeconds(.5); // nobody sees sooner what has come up

    static readonly TimeSpan _patience = TimeSpan.FromMinutes(1); // for very slow machines: nobody waits longer than it takes

    const float Shoulder = .8f; // so high one taps somebody

    const int Tries = 20; // a tap is lost while the layer still comes up

    static readonly Box _ground = new(20, 260, 600, 730); // what no part of the interface covers

    readonly TempFolder _data;
    readonly Assets _assets;
    GameHost _host;
    Exception? _stumble;

    /// <param name="quality">Of the pictures, where they don't matter.</param>
    public PlayedGame(Quality? quality = null)
    {
        SkipWithoutScreen();
        _data = new();
        _assets = GameAssets.Open();
        DataFolder.Path = _data.Path;
        Kept.Language = Language.English;
        if (quality is not null)
            Kept.Quality = quality;
        _host = Open();
    }

    /// <summary>The settings as the next start will find them.</summary>
    public DeviceSettings Kept => new(new(DataFolder.File("preferences.json")));

    public static void SkipWithoutScreen()
    {
        Assert.SkipWhen(OperatingSystem.IsMacOS(), "macOS opens windows for a program's first thread only, and tests run on others.");
        Assert.SkipWhen(OperatingSystem.IsLinux() && Lacks("DISPLAY") && Lacks("WAYLAND_DISPLAY"), "There is no screen. ./test brings one along.");

        static bool Lacks(string variable) => string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));
    }

    /// <summary>Closes the window and opens the game again.</summary>
    public void Restart()
    {
        _host.Dispose();
        _host = Open();
    }

    /// <summary>Lets the game go on until something has come true.</summary>
    public void Until(string what, Func<bool> come)
    {
        for (var since = Stopwatch.StartNew(); !come();)
        {
            Assert.True(since.Elapsed < _patience, $"It never came to this: {what}");
            Assert.True(Frame(), $"The game ended before this: {what}");
        }
    }

    /// <summary>Whether the game ends by itself now.</summary>
    public bool Ends()
    {
        for (var since = Stopwatch.StartNew(); since.Elapsed < _patience;)
            if (!Frame())
                return true;
        return false;
    }

    /// <summary>Whether a text of that id, or a widget of that name, is shown.</summary>
    public bool Sees(string what) => Find(_host.Game.Canvas, what) is not null;

    /// <summary>What is written where a text of that id is shown.</summary>
    public string? Reads(string id) => Find(_host.Game.Canvas, id)?.Text;

    /// <summary>Clicks the topmost text of that id, or widget of that name, once it has come to rest.</summary>
    public void Click(string what)
    {
        Box? place = null;
        var since = Stopwatch.StartNew();
        Until($"{what} can be clicked", () =>
        {
            var stood = place;
            place = Find(_host.Game.Canvas, what)?.Box;
            if (stood is null)
                since.Restart();
            return place is not null && place == stood && since.Elapsed > _sight && !_host.Game.Windows.IsDark && !Sees("calm"); // what has just come doesn't listen yet
        });
        ClickAt(_host.Game.Canvas.ToScreen(place!.Value).Centre);
    }

    /// <summary>Presses until it is told: to see a whole page, to turn it, to close the book.</summary>
    public void SkipStory()
    {
        Until("the story begins", () => Sees("@goOn"));
        while (Sees("@goOn"))
            Click("@goOn");
    }

    void ClickAt(Vector2 at)
    {
        Do(MousePlace, (int)at.X, (int)at.Y);
        Do(ButtonDown, (int)MouseButton.Left);
        Assert.True(Frame());
        Do(ButtonUp, (int)MouseButton.Left);
        Assert.True(Frame());
    }

    public GameApplication Game => _host.Game;

    /// <summary>The hero on his layer, as far as one can see him.</summary>
    public Expedition Run => _host.Game.Run!;

    public Player Hero => _host.Game.GetPlayer()!;

    /// <summary>Plays on until the hero stands at the way down and is asked whether he wants to go, or until something else has come true.</summary>
    /// <param name="pace">So many times as fast as a person would.</param>
    public void Explore(Explorer explorer, float pace, Func<bool>? enough = null)
    {
        _host.Game.Scene.Clock.Scale = pace;
        for (GameMapBlock? goal = null; !IsAsked && enough?.Invoke() != true;)
            if (Run.Fight is null && !Run.IsWalking && Hero.GetHp() > 0 && !_host.Game.Windows.IsDark)
            {
                if (goal is not null)
                    explorer.Leave(goal);
                goal = explorer.Choose();
                Assert.NotNull(goal);
                for (int tries = 0; tries < Tries && !Run.IsWalking && Run.Fight is null && !goal.IsCleared && !IsAsked; tries++)
                    Tap(goal);
            }
            else
                Assert.True(Frame());
        _host.Game.Scene.Clock.Scale = 1;
    }

    /// <summary>Taps a block, or as far on the way there as one can see.</summary>
    void Tap(GameMapBlock goal)
    {
        if (HeadBars.EyeOf(_host.Game.Scene) is not { } eye)
        {
            Assert.True(Frame()); // the flash still hides the layer
            return;
        }
        var way = Run.Map.FindPath(Run.At, (goal.X, goal.Y)) ?? [Run.At];
        var spots = way.AsEnumerable().Reverse().Select(step => eye.ToScreen(GameMap.GetBlockPosition(step.X, step.Y) with { Y = Run.Map.IsBlockOpen(step.X, step.Y) ? 0 : Shoulder })).Where(static at => _ground.Has(new(at.X, at.Y))).ToArray();
        if (spots is [var spot, ..])
            ClickAt(_host.Game.Canvas.ToScreen(new Box(spot.X, spot.Y, 0, 0)).Centre);
        else
            Assert.True(Frame()); // the eye has yet to follow him
    }

    bool IsAsked => _host.Game.Windows.HasDialog();

    public void PressBack()
    {
        Do(KeyDown, (int)KeyboardKey.Escape);
        Assert.True(Frame());
        Do(KeyUp, (int)KeyboardKey.Escape);
        Assert.True(Frame());
    }

    /// <summary>Pastes a text into the field that is shown, with keys that are up again before the next frame.</summary>
    public void Paste(string text)
    {
        var canvas = _host.Game.Canvas;
        (canvas.Focus, canvas.Paste) = (canvas.Seen().OfType<TextField>().Single(), () => text);
        foreach (int kind in (int[])[KeyDown, KeyUp])
        {
            Do(kind, (int)KeyboardKey.LeftControl);
            Do(kind, (int)KeyboardKey.V);
        }
        Assert.True(Frame());
    }

    /// <summary>Looks at a part of the canvas: how many colours are there, and how bright it is, from 0 to 1.</summary>
    public (int Colours, float Light) Look(Box part)
    {
        string file = _data.File("seen.png");
        Assert.True(Frame(file));
        using var picture = SKBitmap.Decode(file);
        var place = _host.Game.Canvas.ToScreen(part);
        var colours = new HashSet<int>();
        float light = 0, count = 0;
        for (int y = (int)place.Y; y < place.Top; y++)
            for (int x = (int)place.X; x < place.Right; x++)
            {
                var pixel = picture.GetPixel(x, y);
                colours.Add(pixel.Red >> 4 << 8 | pixel.Green >> 4 << 4 | pixel.Blue >> 4);
                light += (pixel.Red + pixel.Green + pixel.Blue) / 765f;
                count++;
            }
        return (colours.Count, light / count);
    }

    public void Dispose()
    {
        _host.Dispose();
        _assets.Dispose();
        _data.Dispose();
    }

    GameHost Open()
    {
        var host = new GameHost(_assets, 360, 640);
        host.Game.Scene.Failed += (error, _) => _stumble ??= error;
        host.Game.FrameRate.Told = true; // a busy machine would ask him in between
        return host;
    }

    bool Frame(string? file = null)
    {
        bool goesOn = _host.Frame(file);
        Assert.Null(_stumble); // the game would only log it
        return goesOn;
    }

    static Widget? Find(Widget widget, string what)
    {
        if (!widget.Active || widget.Alpha == 0 || widget is Button { Enabled: false })
            return null;
        for (int i = widget.Children.Count - 1; i >= 0; i--)
            if (widget.Children[i] is Widget child && Find(child, what) is { } found)
                return found;
        return widget.TextId == what || widget.Name == what ? widget : null;
    }

    static void Do(int kind, int first, int second = 0) => Raylib.PlayAutomationEvent(MemoryMarshal.Cast<int, AutomationEvent>([0, kind, first, second, 0, 0])[0]);
}
