using Gloamhold.Server;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>Runs the game in a window, with the player's input, graphics and sound.</summary>
public sealed class GameHost : IDisposable
{
    readonly Preferences _preferences = new(DataFolder.File("preferences.json"));
    readonly GameWindow _window;
    readonly Stage _stage;
    readonly GameServer _server;
    Thread? _warmup; // compiles code in the background; null after its memory was freed
    bool _hasStarted;

    public GameHost(Assets assets, int width = 0, int height = 0)
    {
        Game = new(assets, _preferences);
        _window = new(width, height, Game.Settings.Quality.SmoothEdges);
        WindowCheck.SaveSuccess();
        _stage = new(_window, Game.Canvas, assets, DataFolder.PictureFolder);
        Game.OpenPage = Browser.Open;
        Game.Notify = SystemNotice.Show;
        Game.SetFPS = Raylib.SetTargetFPS;
        Game.ReadPlan = FloorPlanConverter.Convert;
        if (height <= 0) // a window of a given size never fills the screen
        {
            ApplyFullScreen();
            Game.Settings.Changed += ApplyFullScreen;
        }
        _window.FillsScreenChanged = fills => Game.Settings.FillsScreen = fills;
        Game.Settings.Changed += ApplyQuality;
        ApplyQuality();
        Game.Sound.Open();
        Game.Connect(_server = new(new(assets), DataFolder.File("world.db")));
        Game.Begin();
        string[] words = Environment.GetCommandLineArgs();
        if (Array.IndexOf(words, "--console") is > 0 and var at)
            Game.AddConsole(words[(at + 1)..]);
        Frame(); // requests everything that the title shows; the window is still hidden
        Game.Scene.WaitForBackground();
        _stage.Skins.Finish(); // waits until its pictures are painted
        _warmup = CodeWarmup.Prepare();
        string layouts = Path.Combine(AppContext.BaseDirectory, "../../../../assets/interface");
        if (Directory.Exists(layouts))
            Game.Canvas.Layouts.Watch(layouts); // for developers: shows changes to a layout at once
    }

    public GameApplication Game { get; }

    /// <summary>Runs and draws one frame. Returns false once the player has quit. With a path, saves the frame as a PNG file.</summary>
    public bool Frame(string? file = null)
    {
        bool leaves = _window.Closing || Game.IsQuitting;
        if (!_hasStarted && (leaves || Game.Data.IsLoadingFinish()))
        {
            _hasStarted = true;
            new PatchBuild().ConfirmStart(); // a patched build that fails before this is given up
        }
        if (leaves)
            return false;
        _window.Read(Game.Input, Game.Canvas.Focus is not null);
        Game.IsInBackground = GameWindow.IsInactive;
        Game.Frame(Raylib.GetFrameTime());
        if (file is null && Game.ScreenShot is { } wanted)
            SaveScreenshot(wanted);
        else
            _stage.Draw(file);
        FreeMemory();
        return true;
    }

    public void Dispose()
    {
        Game.Save(); // first, because the server may take a while to end
        _server.Dispose(); // before the game, whose tables the server may need for a last answer
        Game.Dispose();
        _stage.Dispose();
        _window.Dispose();
    }

    /// <summary>
    /// Frees the memory that loading and painting have used, which is more than the game itself needs. The picture stops for some frames,
    /// so this is done once, when nobody notices: at the title until the hero enters the town, behind a mask or a large window, or while the player looks at another program.
    /// </summary>
    void FreeMemory()
    {
        if (_warmup is not { IsAlive: false } || !_stage.Skins.Complete || Game.Title is not { Town.Hero.Active: false } && !Game.Canvas.HidesScene && !Game.IsInBackground)
            return;
        _warmup = null;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    void SaveScreenshot(string picture)
    {
        try
        {
            _stage.Draw(picture);
            Game.OnScreenShot(kept: true);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"No picture was kept: {fault.Message}");
            Game.OnScreenShot(kept: false);
        }
    }

    void ApplyFullScreen() => _window.FillsScreen = Game.Settings.FillsScreen;

    void ApplyQuality() => _stage.World.Quality = Game.Settings.Quality;
}
