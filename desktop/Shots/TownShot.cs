using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The town as the game shows it.</summary>
static class TownShot
{
    public static Camera Build(Scene scene, WorldLibrary library) => new Town(scene, library).Camera;
}
