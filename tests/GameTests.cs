namespace Gloamhold.Tests;

/// <summary>Tests of the whole game: with its own files, and an empty folder for what it keeps.</summary>
public abstract class GameTests : IDisposable
{
    private protected readonly TempFolder _folder = new();
    protected GameApplication _game; // another one after a restart

    protected GameTests()
    {
        DataFolder.Path = _folder.Path;
        _game = new(GameAssets.All, new(_folder.File("preferences.json")));
    }

    public virtual void Dispose()
    {
        _game.Dispose();
        _folder.Dispose();
    }
}
