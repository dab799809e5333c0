using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Lets the player select and click widgets with the keys or the pad, and marks the selected one.</summary>
sealed class KeyNavigation(Canvas canvas)
{
    const float MarkMargin = 6;
    const float GapBetweenCards = 20; // units; in the very middle, two cards side by side let the background through
    const float EdgeDistance = 10; // units that the mark keeps from the canvas's edge, so that all of it is visible

    static readonly Colour _markEdgeColour = Colour.Of(0x140A28), _greyMarkColour = Colour.Of(0x9A9AAA); // grey for a button that has gone grey since the player selected it

    static readonly (Key Key, Vector2 Way)[] _directions = [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY), (Key.Tab, default)];

    readonly WidgetFinder _finder = new(canvas);
    readonly Stack<Widget> _coveredSelections = []; // selected widgets that a dialog covers now

    (StrayClickFilter.Offer Offer, double Time) _lastPress; // what the last press of Enter was meant for
    Vector2 _lastPointer;
    Box _lastBox; // where the selected widget was last visible
    Widget? _lastParent; // the parent of the selected widget, as long as it is visible
    Button? _heldButton; // the button that Enter holds down
    double _heldSince;

    /// <summary>The selected widget, which Enter clicks; null if none. When a dialog closes, the one selected before is selected again.</summary>
    public Widget? Selected { get; private set; }

    public void ClearSelection()
    {
        Selected = _lastParent = null;
        _coveredSelections.Clear();
    }

    public void HandleKeys(Input input)
    {
        if (input.Pointer != _lastPointer || input.Down)
        {
            _lastPointer = input.Pointer;
            ClearSelection();
        }
        if (canvas.Focus is { } field)
            (Selected, canvas.Focus) = (field, null);
        if (_heldButton is { } held)
            Hold(held, input.IsEnterDown && held == Selected && _finder.CanHit(held));
        if (Selected is { Shown: false })
            Selected = Successor();
        else
            Selected ??= Uncovered(); // a film can have hidden the last dialog, and only closes later
        if (input.Pressed(Key.Enter))
            Enter(input.IsEnterDown);
        else
            foreach (var (key, way) in _directions)
                if (input.Pressed(key))
                    SelectNext(way, input.IsRepeat(key), input.SteersByLetter);
        if (Selected is { Shown: true })
            (_lastBox, _lastParent) = (Selected.Box, Selected.ParentWidget);
        else if (_lastParent is { Shown: false })
            _lastParent = null;
    }

    public void Draw(Pen pen)
    {
        if (canvas.Focus is { } field && field != Selected || !_finder.CanHit(Selected) || !canvas.TakesKeys())
            return;
        var box = WidgetFinder.VisibleBox(Selected!);
        Mark(MarkMargin + 4, _markEdgeColour); // a dark edge, so that the mark is visible on bright ground too
        Mark(MarkMargin, Selected is ScrollView || WidgetFinder.IsClickable(Selected!) ? Colour.White : _greyMarkColour);

        void Mark(float margin, Colour colour) =>
            pen.Skin("cursor", canvas.ToScreen(Grown(box, margin).Intersect(Grown(Canvas.Bounds, margin - MarkMargin - EdgeDistance))), colour);

        static Box Grown(Box box, float by) => new(box.X - by, box.Y - by, box.Width + 2 * by, box.Height + 2 * by);
    }

    void Enter(bool holds)
    {
        if (_finder.CanHit(Selected))
        {
            if (WidgetFinder.IsClickable(Selected!) && !IsStrayPress(Selected as Button)) // a button that has gone grey stays selected, so that the next Enter doesn't click another one
                Press(Selected!, holds);
        }
        else if (canvas.WidgetAt(Canvas.Bounds.Centre + GapBetweenCards * Vector2.UnitX) is { } any && WidgetFinder.IsClickable(any) && WidgetFinder.FillsCanvas(any))
            Press(any, holds); // such as "click to start", where the whole canvas is one button
        else
            Select(_finder.First()); // the first Enter only selects, so that the player sees what the next one clicks
    }

    void Press(Widget widget, bool holds)
    {
        widget.OnPressed(widget.ClickBox.Centre);
        if (holds && widget is Button button && (button.RepeatInterval > 0 || TakesLongPress(button)))
            (_heldButton, _heldSince) = (button, canvas.Scene.Clock.RealNow);
        else
            Release(widget);
    }

    void Hold(Button button, bool isHeld)
    {
        bool isLongPress = isHeld && TakesLongPress(button) && canvas.Scene.Clock.RealNow - _heldSince >= PointerTracker.LongPress;
        if (isHeld && !isLongPress)
            return;
        _heldButton = null;
        if (isLongPress)
        {
            button.OnReleased(button.Box.Centre);
            button.OnLongPressed();
        }
        else
            Release(button);
    }

    /// <summary>True if holding the widget does something without a pointer. With one, a long press can also begin a drag.</summary>
    static bool TakesLongPress(Widget widget) => widget is { LongPressed: not null, DragBegan: null };

    void Release(Widget widget)
    {
        if (!widget)
            return;
        var at = widget.ClickBox.Centre;
        widget.OnReleased(at);
        if (_finder.CanHit(widget))
            widget.OnClicked(at);
    }

    /// <summary>Returns the next selection when the selected widget is hidden: the one that a dialog covered, or the list entry or tab that has taken its place.</summary>
    Widget? Successor() =>
        Uncovered() ?? (canvas.WidgetAt(_lastBox.Centre) is { } next && next.Box == _lastBox && _finder.CanClick(next) && (next is Tab || IsInList(next)) ? next : null);

    /// <summary>Returns what was selected before a dialog covered it, if the dialog is closed now; otherwise null.</summary>
    Widget? Uncovered()
    {
        while (_coveredSelections.TryPeek(out var below) && !below.Shown)
            _coveredSelections.Pop();
        return _coveredSelections.TryPeek(out var chosen) && _finder.CanHit(chosen) ? _coveredSelections.Pop() : null;
    }

    static bool IsInList(Widget widget)
    {
        while (widget.ParentWidget is { } above and not ScrollView)
            widget = above;
        return widget.ParentWidget is not null;
    }

    /// <summary>Selects the next widget in a direction; without a direction, the next in reading order.</summary>
    /// <param name="isHeld">True if the player holds the key, which then stops at the last widget.</param>
    /// <param name="byLetter">True if the key is W, A, S or D, which a text field would write.</param>
    void SelectNext(Vector2 way, bool isHeld, bool byLetter)
    {
        if (way != default && Selected is ScrollView text && _finder.CanHit(text) && ScrollText(text, way))
            return;
        var next = FindNext(way);
        if (next is null && (way == default || way.Y != 0 && !isHeld))
            next = _finder.NextFromOtherEnd(Selected is null ? _lastBox : WidgetFinder.VisibleBox(Selected), way); // so that nobody has to go back through a long list
        if (next is null)
            return;
        Select(next);
        canvas.Focus = byLetter ? null : next as TextField; // takes letters at once; Tab, up and down leave it
        for (var above = next.ParentWidget; above is not null; above = above.ParentWidget)
            (above as ScrollView)?.Reveal(next);
    }

    Widget? FindNext(Vector2 way)
    {
        if (_finder.CanHit(Selected))
            return _finder.Next(Selected!, way);
        if (way == default)
            return _finder.First() is { } first && !IsInList(first) ? first : null; // otherwise Tab would miss what comes before it in the list
        bool hasVanished = Selected is null && _lastParent is not null;
        return (hasVanished ? _finder.Next(_lastBox, way) : null) ?? _finder.First(); // the arrows go on from the place of a vanished widget
    }

    /// <summary>Scrolls a selected text by half of what is visible. Returns false at its end.</summary>
    static bool ScrollText(ScrollView text, Vector2 way)
    {
        if (text.Sideways != (way.X != 0))
            return false;
        text.FinishGlide();
        float before = text.ScrollPosition, after = Math.Clamp(before + text.HalfPage(way), 0, text.Range);
        text.Glide(after);
        return after != before;
    }

    void Select(Widget? next)
    {
        if (Selected is { Shown: true } covered && !_finder.CanHit(covered))
            _coveredSelections.Push(covered);
        Selected = next;
    }

    /// <summary>Returns true if Enter is pressed again so quickly that the player can't have read what the same button does or costs by now. Otherwise, remembers the press.</summary>
    bool IsStrayPress(Button? button)
    {
        var (offer, now) = (new StrayClickFilter.Offer(button), canvas.Scene.Clock.RealNow);
        if (button is not null && button == _lastPress.Offer.Button && offer != _lastPress.Offer && now - _lastPress.Time < StrayClickFilter.ReadingTime)
            return true;
        _lastPress = (offer, now);
        return false;
    }
}
