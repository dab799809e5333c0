namespace Gloamhold;

/// <summary>
/// A window: this code and the layout of the same name. It is created at its first use and kept until another hero plays.
/// Only <see cref="Refresh"/> fills it, and is called whenever something may have changed.
/// </summary>
public abstract class uiGameWnd : Component, ILaidOut
{
    /// <summary>Windows with a higher floor are always above those with a lower one, as a question is above what it asks about.</summary>
    public virtual int Floor => 0;

    /// <summary>True if the window lies over another one, to which the back key returns. The town, the dungeon and mere notices aren't dialogs.</summary>
    public virtual bool IsDialog => true;

    /// <summary>True if the window grows to its size when it opens.</summary>
    public virtual bool Pops => true;

    /// <summary>True if the window grows beyond its size first, as questions and new items do.</summary>
    public virtual bool Overshoots => false;

    public Widget Root => (Widget)Node;

    protected static GameApplication Game => GameApplication.Instance;

    protected static uiManager Windows => Game.Windows;

    protected static DataManager Data => Game.Data;

    /// <summary>The hero who is played. Only windows that the title can open have to expect null.</summary>
    protected static Player Hero => Game.GetPlayer()!;

    /// <summary>True if no answer came to the last request of <see cref="AskServer"/>.</summary>
    protected bool IsServerSilent { get; set; }

    /// <summary>Called once, when the layout is complete. Sets up what never changes, such as how a list fills its cells.</summary>
    protected virtual void OnLaidOut() { }

    /// <summary>Shows the current state. Called before the window opens, after a change of language, and after a frame in which something happened.</summary>
    public virtual void Refresh() { }

    public virtual void Show() => Node.Active = true;

    public virtual void Hide() => Node.Active = false;

    /// <summary>True if the back key may close the window.</summary>
    public virtual bool CanOnPressBack() => true;

    /// <summary>Called when the back key is pressed and no dialog is open.</summary>
    public virtual void GoBack() { }

    /// <summary>Called when a link has opened the window. The first part is the window's name, the others are arguments.</summary>
    public virtual void OnHrefAnalysis(string[] param) { }

    /// <summary>Examples of the window in each of its states, for pictures and tests. The names are read before the game begins.</summary>
    public virtual IEnumerable<(string Name, Action Show)> Samples => [("", () => Windows.Show(this))];

    /// <summary>Closes the window, as its red cross and its last tab do.</summary>
    public void Close() => Windows.Hide(this);

    /// <summary>Requests what the window shows. If no answer comes, the window can say so when it is refreshed.</summary>
    /// <param name="send">Sends the request, if one is necessary. Passes on the callback for a request that fails.</param>
    protected void AskServer(Action<Network, Action> send)
    {
        IsServerSilent = Game.Network is null;
        if (Game.Network is { } network)
            send(network, () => IsServerSilent = true);
    }

    void ILaidOut.OnLaidOut()
    {
        OnLaidOut();
        Windows.Changed();
    }
}
