using System.Reflection;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>
/// Makes a button the way to a window: <c>opens="uiPet"</c>. It isn't drawn while the game has no such window. Before the hero
/// has been deep enough it is missing too, or, if it has a part called "lock", closed, with the layer on it.
/// </summary>
public sealed class Door(Type? window) : Component
{
    readonly uint _layer = window?.GetCustomAttribute<WindowAttribute>()?.Layer ?? 0;

    /// <summary>The hero has been deep enough.</summary>
    public bool IsOpen => window is not null && (_layer == 0 || GameApplication.Instance.GetPlayer()?.GetMaxMapLev() >= _layer);

    public void Refresh()
    {
        var widget = (Widget)Node;
        var bolt = widget.Child("lock") as Widget;
        widget.Active = window is not null && (IsOpen || bolt is not null);
        if (bolt is not null)
        {
            bolt.Active = !IsOpen;
            (bolt.Child("txt") as Widget)?.Text = _layer.ToString();
        }
        (widget as Button)?.Enabled = IsOpen;
        if (window is not null && widget.Child("new") is Widget dot)
            dot.Active = IsOpen && News.Behind(window);
        widget.Clicked = Enter;
    }

    void Enter()
    {
        if (IsOpen)
            uiManager.Instance.Show(window!);
    }
}
