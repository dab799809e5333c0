using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>One picture: how large it is, how long its scene lives before, and what is in it.</summary>
sealed record Shot(Action<Canvas, Assets> Set, int Width = 720, int Height = 1280, float Seconds = 1)
{
    /// <summary>A view of a world.</summary>
    public static Shot Of(Func<Scene, WorldLibrary, Camera> build) => new((canvas, assets) => build(canvas.Scene, new WorldLibrary(assets)));
}
