using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>Pictures that are taken one after the other, side by side on one sheet.</summary>
/// <param name="across">How many stand in a row.</param>
sealed class PictureRows(Stage stage, int across)
{
    readonly List<Texture2D> _pictures = [];

    /// <summary>Draws what the canvas shows now, and keeps a part of its height.</summary>
    public void Take(float from = 0, float part = 1)
    {
        string file = DataFolder.File("moment.png");
        stage.Draw(file);
        var picture = Raylib.LoadImage(file);
        int width = picture.Height * 9 / 16, side = Raylib.GetRenderWidth() / across;
        Raylib.ImageCrop(ref picture, new((picture.Width - width) / 2, (int)(picture.Height * from), width, (int)(picture.Height * part)));
        Raylib.ImageResize(ref picture, side, side * picture.Height / picture.Width);
        _pictures.Add(Raylib.LoadTextureFromImage(picture));
        Raylib.UnloadImage(picture);
    }

    /// <summary>From now on the stage shows them all.</summary>
    public void Show() => stage.DrawOver = _ =>
    {
        foreach (var (i, picture) in _pictures.Index())
            Raylib.DrawTexture(picture, i % across * picture.Width, i / across * picture.Height, Color.White);
        Rlgl.DrawRenderBatchActive();
    };
}
