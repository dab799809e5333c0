namespace Gloamhold;

// The console, for whoever started the game with it.
public sealed partial class GameApplication
{
    bool _hasConsole;

    /// <summary>Time waits as if the player looked elsewhere.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Every store shows all that it has, for heroes of any kind.</summary>
    public bool _bShowAllGiftBox { get; set; }

    /// <summary>Draws so many frames a second from now on. The host sets it.</summary>
    public Action<int>? SetFPS { get; set; }

    /// <summary>From now on a key opens the console.</summary>
    /// <param name="lines">What it does as soon as the hero has come in.</param>
    public void AddConsole(params string[] lines)
    {
        _hasConsole = true;
        if (lines.Length > 0)
            Scene.Root.Run(Do(lines));
    }

    void HearConsole()
    {
        if (!_hasConsole || !Input.Pressed(Key.Console))
            return;
        if (Windows.IsOpen<uiConsole>())
            Windows.Of<uiConsole>().Close();
        else
            Windows.Show<uiConsole>();
    }

    IEnumerator<Wait> Do(string[] lines)
    {
        var home = Windows.Of<uiHome>();
        while (!home.Loaded)
            yield return Wait.Frame;
        home.Enter();
        while (IsAtTitle)
        {
            Windows.PutAway(); // a newcomer would have to hear his story first
            yield return Wait.Frame;
        }
        foreach (string line in lines)
        {
            Windows.Of<uiConsole>().Do(line);
            yield return Wait.Frame;
        }
    }
}
