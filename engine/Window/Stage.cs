using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>Draws a scene and the canvas over it into the window. It owns all that lies on the graphics card and only reads what it shows.</summary>
public sealed class Stage : IDisposable
{
    const int Nap = 80; // milliseconds between two frames of a window that was put away

    static readonly Color _besides = new(14, 11, 28); // the quiet ground beside the canvas

    readonly GameWindow _window;
    readonly Canvas _canvas;
    readonly Pen _pen;
    bool _drawn;

    /// <param name="pictures">The folder that keeps the painted interface for the next start; null keeps nothing.</param>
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
            Raylib.SetClipboardText(text); // it doesn't say whether it could
            return Raylib.GetClipboardText_() == text;
        };
    }

    public WorldRenderer World { get; }

    /// <summary>The interface's painted pictures.</summary>
    public Skins Skins { get; }

    /// <summary>Draws over everything, with the canvas's pen: sheets that show single parts.</summary>
    public Action<Pen>? DrawOver { get; set; }

    /// <summary>Draws one frame and waits for the screen. The first one is unseen: it may lack what is made beside it, and the size that the window got. With a path the frame is kept there as a PNG file.</summary>
    public void Draw(string? file = null)
    {
        Raylib.BeginDrawing();
        if (file is null && Raylib.IsWindowMinimized()) // nobody sees it
        {
            Raylib.EndDrawing();
            Thread.Sleep(Nap);
            return;
        }
        Raylib.ClearBackground(_besides);
        Rlgl.Scalef(1 / GameWindow.Density, 1 / GameWindow.Density, 1); // from here on all is in pixels
        var (place, cameras) = (_window.Canvas * GameWindow.Density, _canvas.Scene.Cameras);
        if (!_canvas.HidesScene)
            for (int i = 0; i < cameras.Count; i++) // a foreach would allocate
                if (!cameras[i].Framed)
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
            Broom.Sweep();
            Raylib.EndDrawing();
        }
    }

    public void Dispose()
    {
        World.Dispose();
        _pen.Dispose();
    }
}
