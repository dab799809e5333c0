namespace Gloamhold;

// The console, for testers who start the game with it.
public sealed partial class GameApplication
{
    bool _hasConsole;

    /// <summary>True while a command of the console pauses the game.</summary>
    public bool IsPaused { get; set; }

    /// <summary>True if the store shows its offers in all sizes, not only in the one that suits the hero.</summary>
    public bool _bShowAllGiftBox { get; set; }

    /// <summary>Sets the number of frames per second. The host provides it.</summary>
    public Action<int>? SetFPS { get; set; }

    /// <summary>Lets a key open the console from now on.</summary>
    /// <param name="lines">The commands to run as soon as the hero is in the town.</param>
    public void AddConsole(params string[] lines)
    {
        _hasConsole = true;
        if (lines.Length > 0)
            Scene.Root.Run(RunCommands(lines));
    }

    void HandleConsoleKey()
    {
        if (!_hasConsole || !Input.Pressed(Key.Console))
            return;
        if (Windows.IsOpen<uiConsole>())
            Windows.Of<uiConsole>().Close();
        else if (Canvas.Focus is null) // in a text field, the key can be a letter, such as the Russian ё
            Windows.Show<uiConsole>();
    }

    IEnumerator<Wait> RunCommands(string[] lines)
    {
        var home = Windows.Of<uiHome>();
        while (!home.Loaded)
            yield return Wait.Frame;
        home.Enter();
        while (IsAtTitle)
        {
            Windows.CloseDialogs(); // a new player would have to watch the story first
            yield return Wait.Frame;
        }
        foreach (string line in lines)
        {
            Windows.Of<uiConsole>().RunLine(line);
            yield return Wait.Frame;
        }
    }
}
