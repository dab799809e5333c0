namespace Gloamhold.Engine;

/// <summary>Thrown when the bundle can't be used. The message is for the player and says what to do.</summary>
public sealed class BundleDamaged(string path, string what, Exception? cause = null)
    : Exception($"The game's data file {what}. Your saved game is not touched. Please install the game again, or run ./play once more if you build it yourself. ({path})", cause)
{
    public string Path => path;
}
