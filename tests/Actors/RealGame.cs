namespace Gloamhold.Tests;

/// <summary>The game with its own tables.</summary>
sealed class RealGame : IDisposable
{
    readonly BareGame _game = new();

    public RealGame()
    {
        _game.Restart(() =>
        {
            foreach (string name in GameAssets.All.Names.Where(static name => name.StartsWith("tables/") || name == "fonts/text.ttf")) // announcements of great finds need the font
                _game.Assets.Put(name, GameAssets.All.Bytes(name)!);
        });
        _game.Load();
    }

    public GameApplication Game => _game.Game;

    public DataManager Data => _game.Data;

    public void Dispose() => _game.Dispose();

    /// <summary>Returns a hero who has one of everything in the tables.</summary>
    public Player CreateFullHero() => SampleHero.Make(Data);
}
