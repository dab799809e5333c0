using System.Runtime;
using Gloamhold.Desktop;
using Gloamhold.Server;
using Raylib_cs;

namespace Gloamhold.Bench;

/// <summary>The whole game with its window, server and save files. It plays 60 frames for each second, as fast as the machine can.</summary>
sealed class ScreenGround : ProvingGround
{
    const int FramesASecond = 60;
    const float Frame = 1f / FramesASecond, LongWait = 60; // seconds

    readonly FrameMeter _meter;
    readonly GameWindow _window;
    readonly Stage _stage;
    readonly GameServer _server;
    readonly HashSet<Node> _openWindows = [];
    readonly List<string> _events = [];
    GameMap? _lastMap;
    Fight? _lastFight;
    int _frames;

    public ScreenGround(FrameMeter meter)
    {
        _meter = meter;
        foreach (var child in Game.Scene.Root.Children)
            child.Active = true;
        _window = new((int)GameWindow.CanvasWidth / 2, (int)GameWindow.CanvasHeight / 2);
        Raylib.SetTargetFPS(0);
        IdleCard.Begin();
        _stage = new(_window, Game.Canvas, Game.Assets, DataFolder.PictureFolder) { DrawOver = _ => _meter.Stop() }; // stops measuring before the frame waits for the screen
        Game.Connect(_server = new(new(Game.Assets), DataFolder.File("world.db")));
        Game.Begin();
        CodeWarmup.Prepare(typeof(ScreenGround).Assembly).Join(); // the game does this while the player reads the title, which is over at once here
        GCSettings.LatencyMode = GCLatencyMode.SustainedLowLatency;
    }

    (bool Fights, bool Fallen) State => (Game.Run?.Fight is not null, Game.GetPlayer()?.GetHp() == 0);

    /// <summary>Plays frame by frame. Stops early when a fight begins or ends or the hero falls, so that the simulated player can react at once.</summary>
    public override void Pass(float seconds)
    {
        if (seconds >= LongWait)
        {
            base.Pass(seconds); // frames of a long wait aren't measured
            return;
        }
        var before = State;
        _meter.Advance(() => Game.Data.Write()); // saves the player's last action
        for (int frames = Math.Max(1, (int)MathF.Round(seconds / Frame)); frames > 0 && State == before; frames--)
        {
            if (++_frames % FramesASecond == 0)
                Game.Scene.WaitForBackground(); // in a real second, the work on other threads would be done
            _meter.Begin(1); // the game
            Game.Frame(Frame);
            _meter.Begin(2); // the drawing
            _stage.Draw();
            _meter.EndFrame(DescribeChanges);
        }
        _meter.Begin(0); // the player's input, which follows
    }

    public override T Think<T>(Func<T> thought)
    {
        _meter.Stop();
        var result = thought();
        _meter.Begin(0);
        return result;
    }

    public override void Dispose()
    {
        _server.Dispose();
        _stage.Dispose();
        _window.Dispose();
        base.Dispose();
    }

    string DescribeChanges()
    {
        _events.Clear();
        if (Game.Run?.Map != _lastMap)
            _events.Add((_lastMap = Game.Run?.Map) is null ? "comes home" : $"comes to layer {_lastMap.Layer}");
        if (Game.Run?.Fight != _lastFight)
            _events.Add((_lastFight = Game.Run?.Fight) is null ? "a fight ends" : "a fight begins");
        for (int i = 0; i < Game.Canvas.Children.Count; i++)
            if (Game.Canvas.Children[i] is var window && window.Active ? _openWindows.Add(window) : _openWindows.Remove(window))
                _events.Add($"{(window.Active ? "opens" : "closes")} {window.Name}");
        return string.Join(", ", _events);
    }
}
