using System.Reflection;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>
/// Makes a button the way to a window: <c>opens="uiPet"</c>. It isn't drawn while the game has no such window. Before the hero
/// has been deep enough it is missing too, or, if it has a part called "lock", closed, with the layer on it.
/// </summary>
public sealed class Door(Type? window) : Component
{
    readonly WindowAttribute? _place = window?.GetCustomAttribute<WindowAttribute>();

    bool? _drawn;

    /// <summary>Where it leads.</summary>
    public Type? Window => window;

    /// <summary>The hero has been deep enough.</summary>
    public bool IsOpen => window is not null && (Layer == 0 || GameApplication.Instance.GetPlayer() is { } hero && (hero.GetMaxMapLev() >= Layer || Smithy.Teaches(hero, _place!.Type)));

    /// <summary>The layer that opens it; 0 if it is always open.</summary>
    public uint Layer => _place is null ? 0 : Math.Max(_place.Layer, Smithy.LayerOf(_place.Type));

    /// <summary>It wasn't open from the start, and he hasn't been there yet.</summary>
    public bool IsFresh => Layer > 1 && IsOpen && GameApplication.Instance.GetPlayer()?.HasSeen(_place!.Type) == false;

    /// <summary>The window in which it is.</summary>
    public uiGameWnd? From
    {
        get
        {
            for (Node? above = Node; field is null && above is not null; above = above.Parent)
                field = above.Get<uiGameWnd>();
            return field;
        }
    }

    public void Refresh()
    {
        var widget = (Widget)Node;
        var bolt = widget.Child("lock") as Widget;
        bool drawn = window is not null && (IsOpen || bolt is not null);
        if (drawn != _drawn)
            widget.Active = drawn; // its own window may have more to say about that
        _drawn = drawn;
        if (bolt is not null)
        {
            bolt.Active = !IsOpen;
            (bolt.Child("txt") as Widget)?.Text = Layer.ToString();
        }
        (widget as Button)?.Enabled = IsOpen;
        if (window is not null && widget.Child("new") is Widget dot)
            dot.Active = IsOpen && (widget is Tab ? News.Behind(window) : News.BehindDoor(window));
        (widget.Child("fresh") as Widget)?.Active = window is not null && News.IsFresh(window);
        widget.Clicked = Enter;
        if (widget is Tab tab && window is not null && From?.GetType() == window)
            tab.On = true; // the one that led away may still be lit
    }

    void Enter()
    {
        if (IsOpen)
            uiManager.Instance.Show(window!);
    }
}
