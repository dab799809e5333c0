using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The code behind a window. The layout file has the name of its class.</summary>
public abstract class uiGameWnd(GameApplication game) : Component, ILaidOut
{
    protected GameApplication Game => game;

    /// <summary>The layout stands and all fields are filled.</summary>
    public abstract void OnLaidOut();

    /// <summary>The back key closes it, unless the window says otherwise.</summary>
    public virtual void OnPressBack() => Close();

    protected void Close() => game.Windows.Hide(this);
}
