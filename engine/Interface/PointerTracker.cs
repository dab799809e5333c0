using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Tracks the pointer (a finger or the mouse) and turns its moves into clicks, long presses and drags of widgets.</summary>
sealed class PointerTracker(Canvas canvas)
{
    const float DragStart = 8; // units; a shaky click moves less
    const float LongPress = .5f; // seconds
    const float EarlyClickTime = .4f; // seconds; a click this early was meant for what was there before
    const float SamePlaceDistance = 24; // units between two clicks on the same place

    Widget? _hovered, _pressed, _dragged, _lastWindow;
    Button? _lastButton;
    string _lastTerms = "";
    Vector2 _start, _lastPoint, _speed;
    double _pressedAt, _releasedAt = double.NegativeInfinity, _clickedAt = double.NegativeInfinity, _dialogOpenedAt = double.NegativeInfinity;
    bool _down, _ownsPointer, _moved, _longPressed, _ignoresPress, _isQuickPress, _lastLeavesWindow;
    Carried? _carried;

    double Now => canvas.Scene.Clock.RealNow;

    /// <summary>Handles the pointer of this frame. Returns true if it belongs to the interface, not to the world behind it.</summary>
    public bool HandlePointer(Input input)
    {
        var at = input.Pointer;
        var over = canvas.WidgetAt(at);
        try
        {
            Enter(over);
            if (input.Wheel != 0)
                for (var widget = over; widget is not null && !widget.OnWheel(input.Wheel); widget = widget.ParentWidget)
                    ;
            if (input.Down && !_down)
                Press(over, at);
            else if (input.Down)
                Hold(over, at);
            else if (_down)
                Release(over, at);
            return _down || input.Down ? _ownsPointer : over is not null; // a press belongs to where it began until it is released
        }
        finally
        {
            (_down, _lastPoint) = (input.Down, at); // also when a widget has thrown, so that it does not get the same event again
        }
    }

    public Carried Carry(Carried thing)
    {
        Drop(null);
        thing.Picture.WorldPosition = new(_lastPoint, 0);
        return _carried = thing;
    }

    /// <summary>Called when a dialog opens. Unless a click has opened it, clicks are ignored for a moment: they were meant for what was there before.</summary>
    public void OnDialogOpened()
    {
        if (Now != _clickedAt)
            _dialogOpenedAt = Now;
    }

    void Enter(Widget? over)
    {
        if (over == _hovered)
            return;
        var left = _hovered;
        _hovered = over; // set before the calls, so that a widget that throws does not get them again in each frame
        if (left)
            left.OnLeft();
        over?.OnEntered();
    }

    void Press(Widget? pressedWidget, Vector2 at)
    {
        if (IsStrayClick(pressedWidget, at))
        {
            (_pressed, _pressedAt, _start, _ownsPointer, _moved, _ignoresPress) = (null, Now, at, true, true, true);
            return;
        }
        BeginPress(pressedWidget, at);
    }

    void BeginPress(Widget? pressedWidget, Vector2 at)
    {
        _isQuickPress = Now - _releasedAt < EarlyClickTime;
        pressedWidget = ScrollingListAt(pressedWidget) ?? pressedWidget; // a press that stops a scrolling list clicks nothing in it
        (_lastWindow, _lastButton, _lastTerms, _lastLeavesWindow) = (WindowOf(pressedWidget), pressedWidget as Button, TermsOf(pressedWidget as Button), LeavesWindow(pressedWidget));
        (_pressed, _pressedAt, _start, _lastPoint, _speed, _ownsPointer, _moved, _longPressed) = (pressedWidget, Now, at, at, default, pressedWidget is not null, false, false);
        if (canvas.Focus != pressedWidget)
            canvas.Focus = null;
        pressedWidget?.OnPressed(at);
    }

    /// <summary>True if a quick second click on the same place would hit something new: another window or button, or the same button with another text or price. Closing several windows in a row stays possible.</summary>
    bool IsStrayClick(Widget? over, Vector2 at) => Now - _dialogOpenedAt < EarlyClickTime || Now - _releasedAt < EarlyClickTime && (at - _start).Length() < SamePlaceDistance
        && (WindowOf(over) != _lastWindow || _lastButton is not null && (over != _lastButton || TermsOf(_lastButton) != _lastTerms)) && !(_lastLeavesWindow && LeavesWindow(over));

    /// <summary>Returns the scroll view around a widget, or the widget itself, that still scrolls after a drag; null if there is none.</summary>
    static ScrollView? ScrollingListAt(Widget? widget)
    {
        while (widget is not (null or ScrollView { IsRolling: true }))
            widget = widget.ParentWidget;
        return widget as ScrollView;
    }

    /// <summary>True for a tab, the X, and the space beside a dialog, which closes it.</summary>
    bool LeavesWindow(Widget? widget) => widget is Tab or { Skin: "x" } || widget is not null && widget.ParentWidget == canvas;

    Widget? WindowOf(Widget? widget)
    {
        while (widget?.ParentWidget is { } above && above != canvas)
            widget = above;
        return widget;
    }

    /// <summary>Returns the text ids of a button and the texts in it that <see cref="Widget.Binds"/> marks, such as a price. If they change, a click means something else.</summary>
    static string TermsOf(Widget? part, bool binds = false)
    {
        if (part is not { Active: true })
            return "";
        binds |= part.Binds;
        return (binds ? part.Text : part.TextId) + string.Concat(part.Children.OfType<Widget>().Select(below => TermsOf(below, binds)));
    }

    void Hold(Widget? over, Vector2 at)
    {
        if (_ignoresPress && over is not Button && Now - _pressedAt >= EarlyClickTime) // nobody holds a stray click that long, but a pad
        {
            _ignoresPress = false;
            BeginPress(over, at);
            return;
        }
        var step = at - _lastPoint;
        float seconds = canvas.Scene.Clock.RealDelta;
        if (seconds > 0)
            _speed = Vector2.Lerp(_speed, step / seconds, MathF.Min(1, seconds * 20)); // smoothed, because one slow last frame would end a throw
        if (!_moved && (at - _start).Length() > DragStart)
            BeginDrag(at);
        else if (_dragged)
            _dragged.OnDragged(step);
        else if (!_moved && !_longPressed && _pressed is { Shown: true } && Now - _pressedAt >= LongPress)
            _longPressed = _pressed.OnLongPressed();
        if (_carried is { } thing)
            thing.Picture.WorldPosition = new(at, 0);
    }

    /// <summary>Begins a drag. The nearest widget around the pressed one that takes drags in this direction gets it: a scroll view takes the press away from a button in it.</summary>
    void BeginDrag(Vector2 at)
    {
        _moved = true;
        if (!_pressed || _carried is not null) // a long press has picked something up
            return;
        var way = at - _start;
        _dragged = _pressed;
        while (_dragged is not null && !_dragged.TakesDrag(way))
            _dragged = _dragged.ParentWidget;
        if (_dragged is null)
            return;
        if (_pressed != _dragged)
        {
            _pressed.OnReleased(at);
            _pressed = null;
        }
        if (_dragged)
            _dragged.OnDragBegan(_start);
        if (_dragged)
            _dragged.OnDragged(way);
    }

    void Release(Widget? over, Vector2 at)
    {
        var (pressed, dragged) = (_pressed, _dragged);
        (_pressed, _dragged) = (null, null);
        if (dragged is null) // after a drag, the player expects another button here
            _releasedAt = Now;
        _ignoresPress = false;
        if (dragged)
            dragged.OnDragEnded(_speed);
        Drop(FindDropTarget(at));
        if (!pressed)
            return;
        pressed.OnReleased(at);
        if (dragged || _longPressed || over != pressed || !pressed.Shown || _isQuickPress && TermsOf(pressed as Button) != _lastTerms)
            return;
        _clickedAt = Now;
        pressed.OnClicked(at);
    }

    void Drop(Widget? dropTarget)
    {
        if (_carried is not { } thing)
            return;
        _carried = null;
        thing.Picture.Destroy();
        if (dropTarget)
            dropTarget.OnDropped(thing);
        else
            thing.Cancelled?.Invoke();
    }

    Widget? FindDropTarget(Vector2 at)
    {
        if (_carried is null)
            return null;
        var widget = canvas.WidgetAt(at);
        while (widget is { TakesDrops: false })
            widget = widget.ParentWidget;
        return widget;
    }
}
