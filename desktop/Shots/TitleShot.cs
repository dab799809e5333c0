using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The title picture, with the window over it as it is while the game loads.</summary>
static class TitleShot
{
    public static void Build(Canvas canvas, WorldLibrary library)
    {
        _ = new TitleScene(canvas.Scene, library);
        canvas.Layouts.Open("uiHome");
    }
}
