using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Lets the player select and click widgets with the keys or the pad, and marks the selected one.</summary>
sealed class KeyNavigation(Canvas canvas)
{
    const float SidewaysFactor = 4; // a distance to the side counts this many times as much as one straight ahead
    const float OffCentreFactor = .1f; // of two equally distant buttons, the one in the straighter direction is nearer
    const float MarkMargin = 6;
    const float GapBetweenCards = 20; // units; in the very middle, two cards side by side let the background through
    const float EdgeDistance = 10; // units that the mark keeps from the canvas's edge, so that all of it is visible

    static readonly Colour _markEdgeColour = Colour.Of(0x140A28), _greyMarkColour = Colour.Of(0x9A9AAA); // grey for a button that has gone grey since the player selected it

    static readonly (Key Key, Vector2 Way)[] _directions = [(Key.Left, -Vector2.UnitX), (Key.Right, Vector2.UnitX), (Key.Up, Vector2.UnitY), (Key.Down, -Vector2.UnitY), (Key.Tab, default)];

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
            Hold(held, input.IsEnterDown && held == Selected && CanHit(held));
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
        if (canvas.Focus is { } field && field != Selected || !CanHit(Selected) || !canvas.TakesKeys())
            return;
        var box = VisibleBox(Selected!);
        Mark(MarkMargin + 4, _markEdgeColour); // a dark edge, so that the mark is visible on bright ground too
        Mark(MarkMargin, Selected is ScrollView || IsClickable(Selected!) ? Colour.White : _greyMarkColour);

        void Mark(float margin, Colour colour) =>
            pen.Skin("cursor", canvas.ToScreen(Grown(box, margin).Intersect(Grown(Canvas.Bounds, margin - MarkMargin - EdgeDistance))), colour);

        static Box Grown(Box box, float by) => new(box.X - by, box.Y - by, box.Width + 2 * by, box.Height + 2 * by);
    }

    void Enter(bool holds)
    {
        if (CanClick(Selected))
        {
            if (!IsStrayPress(Selected as Button))
                Press(Selected!, holds);
        }
        else if (CanHit(Selected))
            return; // the player has clicked a button until it went grey: Enter must not jump to another one
        else if (canvas.WidgetAt(Canvas.Bounds.Centre + GapBetweenCards * Vector2.UnitX) is { } any && IsClickable(any) && any.Box.Intersect(Canvas.Bounds) == Canvas.Bounds)
            Press(any, holds); // such as "click to start", where the whole canvas is one button
        else
            Select(FirstToSelect()); // the first Enter only selects, so that the player sees what the next one clicks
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
        if (CanHit(widget))
            widget.OnClicked(at);
    }

    /// <summary>Returns the next selection when the selected widget is hidden: the one that a dialog covered, or the list entry or tab that has taken its place.</summary>
    Widget? Successor() =>
        Uncovered() ?? (canvas.WidgetAt(_lastBox.Centre) is { } next && next.Box == _lastBox && CanClick(next) && (next is Tab || IsInList(next)) ? next : null);

    /// <summary>Returns what was selected before a dialog covered it, if the dialog is closed now; otherwise null.</summary>
    Widget? Uncovered()
    {
        while (_coveredSelections.TryPeek(out var below) && !below.Shown)
            _coveredSelections.Pop();
        return _coveredSelections.TryPeek(out var chosen) && CanHit(chosen) ? _coveredSelections.Pop() : null;
    }

    static bool IsInList(Widget widget)
    {
        while (widget.ParentWidget is { } above and not ScrollView)
            widget = above;
        return widget.ParentWidget is not null;
    }

    /// <summary>Returns the widget to select first: the green or golden main button, or else the first in reading order. The close button comes last.</summary>
    Widget? FirstToSelect()
    {
        canvas.UpdateLayout();
        var choices = SelectableWidgets(canvas).Where(CanClick).OrderBy(static choice => Distance(EdgeBefore(default, default), VisibleBox(choice), default)).ToArray();
        return Array.Find(choices, static choice => choice.Skin is "green" or "gold") ?? Array.Find(choices, static choice => choice.Skin != "x") ?? choices.FirstOrDefault();
    }

    /// <summary>Selects the next widget in a direction; without a direction, the next in reading order.</summary>
    /// <param name="isHeld">True if the player holds the key, which then stops at the last widget.</param>
    /// <param name="byLetter">True if the key is W, A, S or D, which a text field would write.</param>
    void SelectNext(Vector2 way, bool isHeld, bool byLetter)
    {
        Widget? next;
        if (CanHit(Selected))
        {
            if (Selected is ScrollView text && way != default && ScrollText(text, way))
                return;
            next = NextInLists(Selected!, way) ?? Nearest(canvas, VisibleBox(Selected!), way, VisibleBox);
        }
        else if (way == default)
            next = FirstToSelect() is { } first && !IsInList(first) ? first : null; // otherwise Tab would miss what comes before it in the list
        else
            next = (Selected is null && _lastParent is not null ? Nearest(canvas, _lastBox, way, VisibleBox) : null) ?? FirstToSelect(); // if the selected widget has vanished, the arrows go on from its place
        if (next is null && (way == default || way.Y != 0 && !isHeld))
            next = Nearest(canvas, EdgeBefore(Selected is null ? _lastBox : VisibleBox(Selected), way), way, VisibleBox); // beyond the last widget it goes on at the other end, so that nobody has to go back through a long list
        if (next is null)
            return;
        Select(next);
        canvas.Focus = byLetter ? null : next as TextField; // takes letters at once; Tab, up and down leave it
        for (var above = next.ParentWidget; above is not null; above = above.ParentWidget)
            (above as ScrollView)?.Reveal(next);
    }

    /// <summary>Scrolls a selected text by half of what is visible. Returns false at its end.</summary>
    static bool ScrollText(ScrollView text, Vector2 way)
    {
        if (text.Sideways != (way.X != 0))
            return false;
        text.FinishGlide();
        float before = text.ScrollPosition, after = Math.Clamp(before + HalfPage(text, way), 0, text.Range);
        text.Glide(after);
        return after != before;
    }

    /// <summary>Returns half the visible length of a list, negative if the way leads back to its start.</summary>
    static float HalfPage(ScrollView list, Vector2 way) => (list.Sideways ? list.Size.X : list.Size.Y) / 2 * (way == default ? 1 : way.X - way.Y); // lists scroll to the right or down, but way.Y points up

    void Select(Widget? next)
    {
        if (Selected is { Shown: true } covered && !CanHit(covered))
            _coveredSelections.Push(covered);
        Selected = next;
    }

    /// <summary>Returns the next widget in the lists around the given one. Scrolls them until there is one, or to their end.</summary>
    Widget? NextInLists(Widget widget, Vector2 way)
    {
        for (var above = widget.ParentWidget; above is not null; above = above.ParentWidget)
        {
            if (above is not ScrollView list || way != default && list.Sideways != (way.X != 0))
                continue;
            list.FinishGlide();
            var start = widget.Box;
            float moved;
            do
            {
                if (Nearest(list, start, way, static cell => cell.Box) is { } next) // the whole box, since a row that the list's edge cuts is still one row
                    return next;
                float before = list.ScrollPosition;
                list.ScrollPosition += HalfPage(list, way);
                moved = list.ScrollPosition - before;
                start = list.Sideways ? start with { X = start.X - moved } : start with { Y = start.Y + moved };
            }
            while (moved != 0);
        }
        return null;
    }

    Widget? Nearest(Widget within, Box from, Vector2 way, Func<Widget, Box> place)
    {
        canvas.UpdateLayout();
        return SelectableWidgets(within).Where(widget => way != default || IsClickable(widget)).Select(widget => (Widget: widget, Far: Distance(from, place(widget), way)))
            .Where(static choice => choice.Far > 0).OrderBy(static choice => choice.Far).FirstOrDefault(choice => CanHit(choice.Widget)).Widget;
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

    /// <summary>Returns all widgets that can be clicked, and the scroll views without any: the arrows scroll their text.</summary>
    static IEnumerable<Widget> SelectableWidgets(Widget widget)
    {
        if (!widget.Active)
            yield break;
        bool isSelectable = IsClickable(widget) && widget.Box.Intersect(Canvas.Bounds) != Canvas.Bounds; // the background of a window can be clicked, but not selected
        bool isText = !isSelectable && widget is ScrollView { Range: > 0 };
        if (isSelectable)
            yield return widget;
        foreach (var child in widget.Children.OfType<Widget>())
            foreach (var choice in SelectableWidgets(child))
            {
                isText = false;
                yield return choice;
            }
        if (isText)
            yield return widget;
    }

    internal static bool IsClickable(Widget widget) => widget is Button button ? button.Enabled : widget is TextField || widget.Clicked is not null || widget.HasLink;

    /// <summary>Returns the edge of the canvas from which a way starts. Its middle is in the column of the given box.</summary>
    static Box EdgeBefore(Box box, Vector2 way) => new(box.Centre.X - Canvas.Bounds.Width, way.Y > 0 ? 0 : Canvas.Bounds.Height, 2 * Canvas.Bounds.Width, 0);

    /// <summary>Returns how far a box lies in a direction, for comparison; 0 if it lies elsewhere.</summary>
    static float Distance(Box from, Box to, Vector2 way)
    {
        var step = to.Centre - from.Centre;
        if (way == default) // reading order: line by line, from the left
            return MathF.Abs(step.Y) < 1 ? MathF.Max(0, step.X) : step.Y < 0 ? Canvas.Bounds.Width * -step.Y + to.Centre.X : 0;
        float ahead = Vector2.Dot(step, way), across = MathF.Abs(way.X == 0 ? step.X : step.Y), gap = ahead - (way.X == 0 ? from.Height + to.Height : from.Width + to.Width) / 2;
        float aside = way.X == 0 ? MathF.Max(from.X - to.Right, to.X - from.Right) : MathF.Max(from.Y - to.Top, to.Y - from.Top);
        bool leavesRow = way.Y == 0 && aside > 0;
        if (ahead < 1 || aside > 0 && gap < (leavesRow ? aside : 0) || way.X == 0 && gap < 0 && ahead < across)
            return 0; // the box lies beside the other, not ahead
        return ahead + OffCentreFactor * across + SidewaysFactor * (MathF.Max(0, aside) + MathF.Max(0, -gap) / 2) + (leavesRow ? Canvas.Bounds.Width : 0); // left and right first go through the whole row
    }

    /// <summary>Returns the part of a widget's click box that neither its parents nor the canvas cut off.</summary>
    static Box VisibleBox(Widget widget)
    {
        var box = widget.ClickBox.Intersect(Canvas.Bounds);
        for (var above = widget.ParentWidget; above is not null; above = above.ParentWidget)
            if (above.ClipsChildren)
                box = box.Intersect(above.Box);
        return box;
    }

    /// <summary>True if the pointer could click the widget now.</summary>
    bool CanClick(Widget? widget) => widget is not null && IsClickable(widget) && CanHit(widget);

    /// <summary>True if the pointer could hit the widget, in its middle or at one of four points around, in case something lies on it.</summary>
    bool CanHit(Widget? widget)
    {
        if (widget is not { Shown: true })
            return false;
        var box = VisibleBox(widget);
        if (box.Width < 1 || box.Height < 1)
            return false;
        var quarter = new Vector2(box.Width, box.Height) / 4;
        return Hits(default) || Hits(new(-1, -1)) || Hits(new(1, -1)) || Hits(new(-1, 1)) || Hits(new(1, 1));

        bool Hits(Vector2 way) => canvas.WidgetAt(box.Centre + way * quarter) == widget;
    }
}
