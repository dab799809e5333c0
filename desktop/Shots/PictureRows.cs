using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>A sheet of pictures that are taken one after the other.</summary>
sealed class PictureRows(Stage stage, int columns)
{
    readonly List<Texture2D> _pictures = [];

    /// <summary>Draws a frame and adds it to the sheet, cropped to a part of its height.</summary>
    public void Take(float cropTop = 0, float cropHeight = 1)
    {
        string file = DataFolder.File("moment.png");
        stage.Draw(file);
        var picture = Raylib.LoadImage(file);
        int width = picture.Height * 9 / 16, side = Raylib.GetRenderWidth() / columns;
        Raylib.ImageCrop(ref picture, new((picture.Width - width) / 2, (int)(picture.Height * cropTop), width, (int)(picture.Height * cropHeight)));
        Raylib.ImageResize(ref picture, side, side * picture.Height / picture.Width);
        _pictures.Add(Raylib.LoadTextureFromImage(picture));
        Raylib.UnloadImage(picture);
    }

    /// <summary>Makes the stage show the sheet from now on.</summary>
    public void Show() => stage.DrawOver = _ =>
    {
        foreach (var (i, picture) in _pictures.Index())
            Raylib.DrawTexture(picture, i % columns * picture.Width, i / columns * picture.Height, Color.White);
        Rlgl.DrawRenderBatchActive();
    };
}
