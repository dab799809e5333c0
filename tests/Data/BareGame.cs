using System.Text;

namespace Gloamhold.Tests;

/// <summary>A game without any tables but those that a test defines. It can be closed and started again with the same data folder.</summary>
sealed class BareGame : IDisposable
{
    readonly TempFolder _folder = new();

    public BareGame()
    {
        DataFolder.Path = _folder.Path;
        foreach (string name in GameAssets.All.Names.Where(static name => name.StartsWith("interface/")))
            Assets.Put(name, GameAssets.All.Bytes(name)!);
        Log.Written += CollectError;
        Game = Start();
    }

    public Assets Assets { get; } = new();

    public GameApplication Game { get; private set; }

    public DataManager Data => Game.Data;

    public List<string> Errors { get; } = [];

    public string File(string name) => _folder.File(name);

    /// <summary>Defines a table by its rows. The first row is the head. assets/tables/schema says what each column means.</summary>
    public void Put(string table, params string[] rows) => Assets.Put(table, TableScrambler.Encode(Encoding.UTF8.GetBytes(string.Join("\r\n", rows))));

    /// <summary>Loads all tables.</summary>
    public DataManager Load()
    {
        for (int step = 0; step < 57; step++) // the number of steps in which the game loads
            Data.UpdateLoading();
        Assert.True(Data.IsLoadingFinish());
        return Data;
    }

    /// <summary>Plays a frame, and waits until all that it saves is on the disk.</summary>
    public void Frame(float seconds)
    {
        Game.Frame(seconds);
        while (Data.IsWriting)
            Thread.Yield();
    }

    public void Restart(Action? meanwhile = null)
    {
        Game.Dispose();
        meanwhile?.Invoke();
        Game = Start();
    }

    public void Dispose()
    {
        Game.Dispose();
        Log.Written -= CollectError;
        _folder.Dispose();
    }

    GameApplication Start()
    {
        var game = new GameApplication(Assets, new(File("preferences.json")));
        game.Seed(1); // so that a test that fails once fails again
        return game;
    }

    void CollectError(LogLine line)
    {
        if (line.Level >= LogLevel.Error)
            Errors.Add(line.Message);
    }
}
