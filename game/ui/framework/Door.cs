namespace Gloamhold;

/// <summary>
/// Makes a button lead to a window, as <c>opens="uiPet"</c> says in a layout. It is hidden while the game has no such window. Until the hero
/// has been deep enough it is hidden too, or, if it has a part called "lock", grey and marked with the layer.
/// A button without a skin is a house in the town: it is always visible. A click on a closed door tells when it opens.
/// </summary>
public sealed class Door(Type? window) : Component
{
    bool? _wasDrawn;

    /// <summary>The window that the door opens; null if the game has none of that name.</summary>
    public Type? Window => window;

    /// <summary>True if the hero has been deep enough to enter the window.</summary>
    public bool IsOpen => window is not null && IsOpenTo(window);

    /// <summary>The window that contains the door.</summary>
    public uiGameWnd? ContainingWindow
    {
        get
        {
            for (Node? above = Node; field is null && above is not null; above = above.Parent)
                field = above.Get<uiGameWnd>();
            return field;
        }
    }

    /// <summary>Returns the layer that the hero must have reached to enter a window; 0 if it is always open.</summary>
    public static uint LayerOf(Type window) => uiManager.AttributeOf(window) is { } attribute ? Openings.LayerOf(attribute.Type) : 0;

    public static bool IsOpenTo(Type window)
    {
        var hero = GameApplication.Instance.GetPlayer();
        return uiManager.AttributeOf(window) is not { Type: var type } || Openings.IsOpen(type, hero?.GetMaxMapLev() ?? 0) || hero is not null && Openings.HasHadLesson(hero, type);
    }

    /// <summary>Shows a card that leads to a window as open or closed.</summary>
    public static void StyleCard(Widget card, bool open)
    {
        (card.Skin, card["icon"].Grey, card["icon"].Alpha) = (open ? "card" : "carddim", !open, open ? 1 : .6f);
        card.Child("way")?.Active = open;
    }

    public void Refresh()
    {
        var widget = (Widget)Node;
        var lockSign = widget.Child("lock") as Widget;
        bool house = widget.Skin is null, drawn = window is not null && (IsOpen || lockSign is not null || house);
        if (drawn != _wasDrawn)
            widget.Active = drawn; // only on a change: the window that contains the button may hide it for other reasons
        _wasDrawn = drawn;
        if (lockSign is not null)
        {
            lockSign.Active = !IsOpen;
            (lockSign.Child("txt") as Widget)?.Text = window is null ? "" : LayerOf(window).ToString();
        }
        (widget as Button)?.Grey = !IsOpen && !house;
        bool waits = false;
        if (window is not null && widget.Child("new") is Widget dot)
            dot.Active = waits = IsOpen && (widget is Tab ? News.HasNews(window) : News.HasNewsWithTabs(window));
        (widget.Child("fresh") as Widget)?.Active = !waits && window is not null && News.IsNewlyOpened(window); // hidden while the dot is shown, because one mark is enough
    }

    public void Enter()
    {
        if (IsOpen)
            uiManager.Instance.Show(window!);
        else
            uiManager.Instance.HintText(GameApplication.Instance.Texts.Format("40090057", LayerOf(window!)), bad: true);
    }
}
