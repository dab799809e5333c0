using Gloamhold.Server;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>Runs the game in a window: hands in, picture and sound out.</summary>
public sealed class GameHost : IDisposable
{
    readonly Preferences _preferences = new(DataFolder.File("preferences.json"));
    readonly GameWindow _window;
    readonly Stage _stage;
    readonly GameServer _server;
    Thread? _preparing; // null when its litter is gone too
    bool _started;

    public GameHost(Assets assets, int width = 0, int height = 0)
    {
        Game = new(assets, _preferences);
        _window = new(width, height, Game.Settings.Quality.SmoothEdges);
        Screen.Prove();
        _stage = new(_window, Game.Canvas, assets, DataFolder.Pictures);
        Game.OpenPage = Browser.Open;
        Game.Notify = SystemNotice.Show;
        Game.SetFPS = Raylib.SetTargetFPS;
        Game.ReadPlan = PlanTable.Read;
        if (height <= 0) // else somebody wants just this size
        {
            Fill();
            Game.Settings.Changed += Fill;
        }
        _window.FillsScreenChanged = fills => Game.Settings.FillsScreen = fills;
        Game.Settings.Changed += Obey;
        Obey();
        Game.Sound.Open();
        Game.Connect(_server = new(new(assets), DataFolder.File("world.db")));
        Game.Begin();
        string[] words = Environment.GetCommandLineArgs();
        if (Array.IndexOf(words, "--console") is > 0 and var at)
            Game.AddConsole(words[(at + 1)..]);
        Frame(); // unseen: it asks for all that the title shows
        Game.Scene.Settle();
        _stage.Skins.Finish();
        _preparing = FirstUse.Prepare();
        string layouts = Path.Combine(AppContext.BaseDirectory, "../../../../assets/interface");
        if (Directory.Exists(layouts))
            Game.Canvas.Layouts.Watch(layouts); // whoever works on a window sees it change
    }

    public GameApplication Game { get; }

    /// <summary>Lets one frame pass. False when the player has left. With a path the frame is kept there as a PNG file.</summary>
    public bool Frame(string? file = null)
    {
        bool leaves = _window.Closing || Game.Quitting;
        if (!_started && (leaves || Game.Data.IsLoadingFinish()))
        {
            _started = true;
            new PatchBuild().Prove();
        }
        if (leaves)
            return false;
        _window.Read(Game.Input, Game.Canvas.Focus is not null);
        Game.IsLeft = GameWindow.IsLeft;
        Game.Frame(Raylib.GetFrameTime());
        if (file is null && Game.ScreenShot is { } wanted)
            Keep(wanted);
        else
            _stage.Draw(file);
        TidyUp();
        return true;
    }

    public void Dispose()
    {
        Game.Save(); // before it waits for anybody
        _server.Dispose(); // it may be in the midst of an answer, for which it asks the game
        Game.Dispose();
        _stage.Dispose();
        _window.Dispose();
    }

    /// <summary>
    /// Gives back what loading and painting have left behind, which is more memory than the game itself needs. The picture stands still for some frames,
    /// so it is done once, where nobody sees that: on the title, behind a veil or a large window, or while the player looks elsewhere.
    /// </summary>
    void TidyUp()
    {
        if (_preparing is not { IsAlive: false } || !_stage.Skins.Complete || Game.Title is not { Town.Hero.Active: false } && !Game.Canvas.HidesScene && !Game.IsLeft)
            return;
        _preparing = null;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    /// <summary>Draws a frame of which the player wants a picture.</summary>
    void Keep(string picture)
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

    void Fill() => _window.FillsScreen = Game.Settings.FillsScreen;

    void Obey() => _stage.World.Quality = Game.Settings.Quality;
}
