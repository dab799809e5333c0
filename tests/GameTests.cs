using System.Diagnostics.CodeAnalysis;

namespace Gloamhold.Tests;

/// <summary>Tests of the whole game: with its own files, and an empty folder for what it keeps.</summary>
public abstract class GameTests : IDisposable
{
    protected const float Frame = 1 / 30f;

    private protected readonly TempFolder _folder = new();
    protected GameApplication _game; // another one after a restart

    protected GameTests()
    {
        DataFolder.Path = _folder.Path;
        Open();
    }

    /// <summary>Starts the game, also after it was torn away.</summary>
    [MemberNotNull(nameof(_game))]
    protected void Open()
    {
        _game = new(GameAssets.All, new(_folder.File("preferences.json")));
        _game.Seed(1); // what fails once fails again
    }

    /// <summary>Tears the game away while he is on a layer, and begins it again there.</summary>
    /// <param name="opened">What happens before he comes in.</param>
    protected Player Restart(Action? opened = null)
    {
        _game.Data.SaveUserData();
        _game.Data.Write(atOnce: true);
        Open();
        opened?.Invoke();
        var hero = _game.BeginAtOnce();
        Assert.True(_game.ResumeGame());
        return hero;
    }

    /// <summary>Plays on until something has come. The world answers from another thread, and in its own time.</summary>
    protected void Until(Func<bool> come) => Patience.Until(come, () =>
    {
        _game.Frame(1 / 60f);
        if (_game.Fight is null)
            Thread.Sleep(1);
    });

    /// <summary>Plays on for so long, a frame at least.</summary>
    protected void Wait(float seconds = .1f)
    {
        float left = seconds;
        do
            _game.Frame(Frame);
        while ((left -= Frame) > 0);
    }

    /// <summary>Somebody on the layer to whom he sees a way.</summary>
    protected GameMapBlock FindFoe() => _game.Run!.Map.Blocks.First(block => block.IsGuarded && _game.Run.Map.FindPath(_game.Run.At, (block.X, block.Y)) is not null);

    /// <summary>Clicks where a widget is, as the player does, or once more at the same place. A dialog that came up by itself hears that only after a moment.</summary>
    protected void Tap(Widget? widget = null)
    {
        _game.Input.Pointer = widget?.Box.Centre ?? _game.Input.Pointer;
        foreach (bool down in (bool[])[true, false])
        {
            _game.Input.Down = down;
            _game.Frame(Frame);
        }
    }

    protected void Press(Key key)
    {
        _game.Input.Press(key);
        _game.Frame(Frame);
    }

    public virtual void Dispose()
    {
        _game.Dispose();
        _folder.Dispose();
    }
}
