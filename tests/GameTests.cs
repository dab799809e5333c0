using System.Diagnostics.CodeAnalysis;

namespace Gloamhold.Tests;

/// <summary>Base of tests that need the whole game, with its real assets and an empty data folder.</summary>
public abstract class GameTests : IDisposable
{
    protected const float Frame = 1 / 30f;

    private protected readonly TempFolder _folder = new();
    protected GameApplication _game; // replaced by each restart

    protected GameTests()
    {
        DataFolder.Path = _folder.Path;
        OpenGame();
    }

    /// <summary>Starts the game. If the last one was not closed, this is like a start after a kill.</summary>
    [MemberNotNull(nameof(_game))]
    protected void OpenGame()
    {
        _game = new(GameAssets.All, new(_folder.File("preferences.json")));
        _game.Seed(1); // so that a test that fails once fails again
    }

    /// <summary>Saves, kills the game while the hero is on a layer, and resumes it there.</summary>
    /// <param name="opened">Called before the hero is loaded.</param>
    protected Player Restart(Action? opened = null)
    {
        _game.Data.SaveUserData();
        _game.Data.Write(atOnce: true);
        OpenGame();
        opened?.Invoke();
        var hero = _game.BeginAtOnce();
        Assert.True(_game.ResumeGame());
        return hero;
    }

    /// <summary>Plays until a condition is true. The server answers between two frames, as if it were never slow: otherwise the game could give up waiting on a busy machine.</summary>
    protected void PlayUntil(Func<bool> condition) => Patience.Until(condition, () =>
    {
        _game.Frame(1 / 60f);
        _game.Network?.WaitForAnswers();
        if (_game.Fight is null)
            Thread.Sleep(1);
    });

    /// <summary>Plays for some seconds, at least one frame.</summary>
    protected void Wait(float seconds = .1f)
    {
        float left = seconds;
        do
            _game.Frame(Frame);
        while ((left -= Frame) > 0);
    }

    /// <summary>Returns a monster on the layer that the hero can reach.</summary>
    protected GameMapBlock FindReachableFoe() => _game.Run!.Map.Blocks.First(block => block.IsGuarded && _game.Run.Map.FindPath(_game.Run.At, (block.X, block.Y)) is not null);

    /// <summary>Clicks a widget, or without one the same place as before. A dialog that has opened by itself ignores clicks for a moment.</summary>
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
