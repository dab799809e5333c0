namespace Gloamhold;

/// <summary>
/// Makes a button the way to a window: <c>opens="uiPet"</c>. It isn't drawn while the game has no such window. Before the hero
/// has been deep enough it is missing too, or, if it has a part called "lock", closed, with the layer on it.
/// What has no skin is a house in the town: it is always there, and tells whoever knocks when it opens.
/// </summary>
public sealed class Door(Type? window) : Component
{
    bool? _drawn;

    /// <summary>Where it leads.</summary>
    public Type? Window => window;

    /// <summary>The hero has been deep enough.</summary>
    public bool IsOpen => window is not null && IsOpenTo(window);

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

    /// <summary>The layer that opens the doors to a window; 0 if they are always open.</summary>
    public static uint LayerOf(Type window) => uiManager.PlaceOf(window) is { } place ? Openings.LayerOf(place.Type) : 0;

    /// <summary>The hero has come far enough for a window.</summary>
    public static bool IsOpenTo(Type window)
    {
        var hero = GameApplication.Instance.GetPlayer();
        return uiManager.PlaceOf(window) is not { Type: var type } || Openings.IsOpen(type, hero?.GetMaxMapLev() ?? 0) || hero is not null && Openings.Teaches(hero, type);
    }

    /// <summary>Lets a card that leads somewhere look open, or closed.</summary>
    public static void Paint(Widget card, bool open)
    {
        (card.Skin, card["icon"].Grey, card["icon"].Alpha) = (open ? "card" : "carddim", !open, open ? 1 : .6f);
        card.Child("way")?.Active = open;
    }

    public void Refresh()
    {
        var widget = (Widget)Node;
        var bolt = widget.Child("lock") as Widget;
        bool house = widget.Skin is null, drawn = window is not null && (IsOpen || bolt is not null || house);
        if (drawn != _drawn)
            widget.Active = drawn; // its own window may have more to say about that
        _drawn = drawn;
        if (bolt is not null)
        {
            bolt.Active = !IsOpen;
            (bolt.Child("txt") as Widget)?.Text = window is null ? "" : LayerOf(window).ToString();
        }
        (widget as Button)?.Enabled = IsOpen || house;
        bool waits = false;
        if (window is not null && widget.Child("new") is Widget dot)
            dot.Active = waits = IsOpen && (widget is Tab ? News.Behind(window) : News.BehindDoor(window));
        (widget.Child("fresh") as Widget)?.Active = !waits && window is not null && News.IsFresh(window); // one mark is enough to call him
    }

    public void Enter()
    {
        if (IsOpen)
            uiManager.Instance.Show(window!);
        else
            uiManager.Instance.HintText(GameApplication.Instance.Texts.Format("40090057", LayerOf(window!)), bad: true);
    }
}
