using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The title picture, without the window over it.</summary>
static class TitleShot
{
    public static Camera Build(Scene scene, WorldLibrary library) => new TitleScene(scene, library).Camera;
}
