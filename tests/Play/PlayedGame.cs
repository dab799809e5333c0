using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Gloamhold.Bench;
using Gloamhold.Desktop;
using Raylib_cs;
using SkiaSharp;

namespace Gloamhold.Tests;

/// <summary>The game in a real window, with a new save. The test plays with the mouse and the keys, and looks at the picture.</summary>
sealed class PlayedGame : IDisposable
{
    const int KeyUp = 1, KeyDown = 2, ButtonUp = 5, ButtonDown = 6, MousePlace = 7; // Raylib's numbers for the kinds of events

    static readonly TimeSpan _reactionTime = TimeSpan.FromSeconds(.5); // no player reacts faster to something new

    static readonly TimeSpan _timeout = TimeSpan.FromMinutes(1); // for very slow machines; no wait takes longer than it has to

    const float ClickHeight = .8f; // world units

    const int MaxClicks = 20; // some clicks are lost before the layer is visible

    static readonly Box _freeArea = new(20, 260, 600, 730); // the part of the canvas that no widget covers

    readonly TempFolder _data;
    readonly Assets _assets;
    GameHost _host;
    Exception? _error;

    /// <param name="quality">The picture quality; null for the default.</param>
    public PlayedGame(Quality? quality = null)
    {
        SkipWithoutScreen();
        _data = new();
        _assets = GameAssets.Open();
        DataFolder.Path = _data.Path;
        SavedSettings.Language = Language.English;
        if (quality is not null)
            SavedSettings.Quality = quality;
        _host = Open();
    }

    public DeviceSettings SavedSettings => new(new(DataFolder.File("preferences.json")));

    public static void SkipWithoutScreen()
    {
        Assert.SkipWhen(OperatingSystem.IsMacOS(), "macOS opens windows for a program's first thread only, and tests run on others.");
        Assert.SkipWhen(OperatingSystem.IsLinux() && Lacks("DISPLAY") && Lacks("WAYLAND_DISPLAY"), "There is no screen. ./test brings one along.");

        static bool Lacks(string variable) => string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));
    }

    public void Restart()
    {
        _host.Dispose();
        _host = Open();
    }

    /// <summary>Runs the game until a condition is true.</summary>
    public void Until(string what, Func<bool> condition)
    {
        for (var since = Stopwatch.StartNew(); !condition();)
        {
            Assert.True(since.Elapsed < _timeout, $"It never came to this: {what}");
            Assert.True(Frame(), $"The game ended before this: {what}");
        }
    }

    public bool EndsByItself()
    {
        for (var since = Stopwatch.StartNew(); since.Elapsed < _timeout;)
            if (!Frame())
                return true;
        return false;
    }

    /// <summary>Returns true if a text with this id, or a widget with this name, is visible.</summary>
    public bool IsVisible(string what) => Find(_host.Game.Canvas, what) is not null;

    /// <summary>Returns the visible text with this id; null if there is none.</summary>
    public string? TextOf(string id) => Find(_host.Game.Canvas, id)?.Text;

    /// <summary>Clicks the topmost text with this id, or widget with this name, once it no longer moves.</summary>
    public void Click(string what)
    {
        Box? box = null;
        var since = Stopwatch.StartNew();
        Until($"{what} can be clicked", () =>
        {
            var lastBox = box;
            box = Find(_host.Game.Canvas, what)?.Box;
            if (lastBox is null)
                since.Restart();
            return box is not null && box == lastBox && since.Elapsed > _reactionTime && !_host.Game.Windows.IsCovered && !IsVisible("calm"); // new widgets ignore clicks for a moment
        });
        ClickAt(_host.Game.Canvas.ToScreen(box!.Value).Centre);
    }

    public void SkipStory()
    {
        Until("the story begins", () => IsVisible("@goOn"));
        while (IsVisible("@goOn"))
            Click("@goOn");
    }

    void ClickAt(Vector2 at)
    {
        SendInput(MousePlace, (int)at.X, (int)at.Y);
        SendInput(ButtonDown, (int)MouseButton.Left);
        Assert.True(Frame());
        SendInput(ButtonUp, (int)MouseButton.Left);
        Assert.True(Frame());
    }

    public GameApplication Game => _host.Game;

    public Expedition Run => _host.Game.Run!;

    public Player Hero => _host.Game.GetPlayer()!;

    /// <summary>Explores the layer until the hero is asked whether to go down, or until another condition is true.</summary>
    /// <param name="pace">The speed of the game; 1 is normal.</param>
    public void Explore(Explorer explorer, float pace, Func<bool>? until = null)
    {
        _host.Game.Scene.Clock.Scale = pace;
        for (GameMapBlock? goal = null; !IsAsked && until?.Invoke() != true;)
            if (Run.Fight is null && !Run.IsWalking && Hero.GetHp() > 0 && !_host.Game.Windows.IsCovered)
            {
                if (goal is not null)
                    explorer.EndWay(goal);
                goal = explorer.ChooseGoal();
                Assert.NotNull(goal);
                for (int tries = 0; tries < MaxClicks && !Run.IsWalking && Run.Fight is null && !goal.IsCleared && !IsAsked; tries++)
                    ClickBlock(goal);
            }
            else
                Assert.True(Frame());
        _host.Game.Scene.Clock.Scale = 1;
    }

    /// <summary>Clicks a block, or the nearest visible one on the way there.</summary>
    void ClickBlock(GameMapBlock goal)
    {
        if (HeadBars.WorldCameraOf(_host.Game.Scene) is not { } camera)
        {
            Assert.True(Frame()); // the layer is not visible yet
            return;
        }
        var way = Run.Map.FindPath(Run.At, (goal.X, goal.Y)) ?? [Run.At];
        var spots = way.AsEnumerable().Reverse().Select(step => camera.ToScreen(GameMap.GetBlockPosition(step.X, step.Y) with { Y = Run.Map.IsBlockOpen(step.X, step.Y) ? 0 : ClickHeight })).Where(static at => _freeArea.Has(new(at.X, at.Y))).ToArray();
        if (spots is [var spot, ..])
            ClickAt(_host.Game.Canvas.ToScreen(new Box(spot.X, spot.Y, 0, 0)).Centre);
        else
            Assert.True(Frame()); // the camera has yet to follow the hero
    }

    bool IsAsked => _host.Game.Windows.HasDialog();

    public void PressBack()
    {
        SendInput(KeyDown, (int)KeyboardKey.Escape);
        Assert.True(Frame());
        SendInput(KeyUp, (int)KeyboardKey.Escape);
        Assert.True(Frame());
    }

    /// <summary>Pastes a text into the visible text field. The keys are released before the next frame.</summary>
    public void Paste(string text)
    {
        var canvas = _host.Game.Canvas;
        (canvas.Focus, canvas.Paste) = (canvas.VisibleParts().OfType<TextField>().Single(), () => text);
        foreach (int kind in (int[])[KeyDown, KeyUp])
        {
            SendInput(kind, (int)KeyboardKey.LeftControl);
            SendInput(kind, (int)KeyboardKey.V);
        }
        Assert.True(Frame());
    }

    /// <summary>Returns the number of colours in a part of the canvas, and its brightness from 0 to 1.</summary>
    public (int Colours, float Light) Measure(Box part)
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
                colours.Add(pixel.Red >> 4 << 8 | pixel.Green >> 4 << 4 | pixel.Blue >> 4); // nearly equal colours count as one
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
        host.Game.Scene.Failed += (error, _) => _error ??= error;
        host.Game.FrameRate.HasAskedPlayer = true; // prevents a question about the quality on busy machines
        return host;
    }

    bool Frame(string? file = null)
    {
        bool goesOn = _host.Frame(file);
        Assert.Null(_error); // the game would only log the error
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

    static void SendInput(int kind, int first, int second = 0) => Raylib.PlayAutomationEvent(MemoryMarshal.Cast<int, AutomationEvent>([0, kind, first, second, 0, 0])[0]); // the frame, the kind, and four values
}
