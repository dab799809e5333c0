using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>Draws a scene into the window, and the canvas over it. Owns everything on the graphics card.</summary>
public sealed class Stage : IDisposable
{
    const int MinimizedFrameTime = 80; // milliseconds between two frames of a minimized window

    static readonly Color _borderColour = new(14, 11, 28); // around the canvas

    readonly GameWindow _window;
    readonly Canvas _canvas;
    readonly Pen _pen;
    bool _drawn;

    /// <param name="pictures">The folder in which the painted interface is cached for the next start; null for no cache.</param>
    public Stage(GameWindow window, Canvas canvas, Assets assets, string? pictures = null)
    {
        (_window, _canvas) = (window, canvas);
        var icons = IconBook.Read(assets.Text("icons.txt") ?? "", assets.Text("icons.json") ?? "{}", static (line, what) => Log.Warn($"icons.txt:{line}: {what}"));
        Skins = new(icons, pictures, assets);
        _pen = new(Skins);
        World = new(assets);
        canvas.DrawCamera = (camera, place) => World.DrawPreview(canvas.Scene, camera, place);
        canvas.Paste = static () => Raylib.GetClipboardText_();
        canvas.Copy = static text =>
        {
            Raylib.SetClipboardText(text); // this doesn't tell whether it has worked
            return Raylib.GetClipboardText_() == text;
        };
    }

    public WorldRenderer World { get; }

    /// <summary>The painted pictures of the interface.</summary>
    public Skins Skins { get; }

    /// <summary>Called after everything else is drawn, to draw over it with the pen of the canvas.</summary>
    public Action<Pen>? DrawOver { get; set; }

    /// <summary>Draws a frame and waits for the screen. With a path, also saves the frame as a PNG file. The first frame stays hidden, because it may be incomplete.</summary>
    public void Draw(string? file = null)
    {
        Raylib.BeginDrawing();
        if (file is null && Raylib.IsWindowMinimized())
        {
            Raylib.EndDrawing();
            Thread.Sleep(MinimizedFrameTime);
            return;
        }
        Raylib.ClearBackground(_borderColour);
        Rlgl.Scalef(1 / GameWindow.PixelsPerPoint, 1 / GameWindow.PixelsPerPoint, 1); // from here on, coordinates are in pixels
        var (place, cameras) = (_window.Canvas * GameWindow.PixelsPerPoint, _canvas.Scene.Cameras);
        if (!_canvas.HidesScene)
            for (int i = 0; i < cameras.Count; i++) // a foreach would allocate
                if (!cameras[i].IsPreview)
                    World.Draw(_canvas.Scene, cameras[i], place);
        _canvas.Draw(_pen, place);
        if (DrawOver is { } draw)
        {
            draw(_pen);
            _pen.Flush();
        }
        if (_drawn)
            _window.Show();
        _drawn = true;
        try
        {
            if (file is not null)
                GameWindow.Capture(file);
        }
        finally
        {
            IdleCollector.CollectIfNeeded();
            Raylib.EndDrawing();
        }
    }

    public void Dispose()
    {
        World.Dispose();
        _pen.Dispose();
    }
}
