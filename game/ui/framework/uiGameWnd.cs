namespace Gloamhold;

/// <summary>
/// A window: the layout of its name, and this code behind it. It is made at its first use and stays, hidden or shown, until another hero comes.
/// What it shows it says in <see cref="Refresh"/> alone, and is asked for that whenever something may have changed.
/// </summary>
public abstract class uiGameWnd : Component, ILaidOut
{
    /// <summary>Windows of a higher floor are always over those of a lower one: questions over all that they may be about.</summary>
    public virtual int Floor => 0;

    /// <summary>It lies over a place, and the back key leads back there. The places themselves aren't dialogs, nor what is only told.</summary>
    public virtual bool IsDialog => true;

    /// <summary>It grows out of nothing when it comes.</summary>
    public virtual bool Pops => true;

    /// <summary>Then it grows beyond its size first, and settles: a question, or something that he has just got.</summary>
    public virtual bool Leaps => false;

    public Widget Root => (Widget)Node;

    protected static GameApplication Game => GameApplication.Instance;

    protected static uiManager Windows => Game.Windows;

    protected static DataManager Data => Game.Data;

    /// <summary>The hero who plays. Only the windows before the town can meet a game without one.</summary>
    protected static Player Hero => Game.GetPlayer()!;

    /// <summary>Once, when the layout stands: what stays so, such as how a list fills its cells.</summary>
    protected virtual void OnLaidOut() { }

    /// <summary>Says all that the window shows. Called before it is shown, after a change of language, and after a frame in which something happened.</summary>
    public virtual void Refresh() { }

    public virtual void Show() => Node.Active = true;

    public virtual void Hide() => Node.Active = false;

    /// <summary>The back key may close it.</summary>
    public virtual bool CanOnPressBack() => true;

    /// <summary>The back key was pressed in a place that no dialog covers.</summary>
    public virtual void GoBack() { }

    /// <summary>A link opened the window; behind its name stand the link's own words.</summary>
    public virtual void OnHrefAnalysis(string[] param) { }

    /// <summary>The ways in which it can be met, for pictures and tests. A window that is told what to show gives an example of each. The names are asked for before there is a game.</summary>
    public virtual IEnumerable<(string Name, Action Show)> Samples => [("", () => Windows.Show(this))];

    /// <summary>Closes the window, as its red cross and its last tab do.</summary>
    public void Close() => Windows.Hide(this);

    void ILaidOut.OnLaidOut()
    {
        OnLaidOut();
        Windows.Changed();
    }
}
