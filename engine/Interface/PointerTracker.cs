using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Tracks the pointer (a finger or the mouse) and turns its moves into clicks, long presses and drags of widgets.</summary>
sealed class PointerTracker(Canvas canvas)
{
    /// <summary>The time in seconds after which a press is a long one.</summary>
    public const float LongPress = .5f;

    const float DragStart = 8; // units; a shaky click moves less

    readonly StrayClickFilter _strayClicks = new(canvas);
    Widget? _hovered, _pressed, _dragged;
    Vector2 _start, _lastPoint, _speed;
    double _pressedAt;
    bool _down, _ownsPointer, _moved, _longPressed;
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

    /// <inheritdoc cref="StrayClickFilter.OnDialogOpened"/>
    public void OnDialogOpened() => _strayClicks.OnDialogOpened();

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

    void Press(Widget? over, Vector2 at)
    {
        if (_strayClicks.Ignores(over, at))
            (_pressed, _pressedAt, _start, _ownsPointer) = (null, Now, at, true);
        else
            BeginPress(over, at);
    }

    void BeginPress(Widget? pressedWidget, Vector2 at)
    {
        pressedWidget = ScrollingListAt(pressedWidget) ?? pressedWidget; // a press that stops a scrolling list clicks nothing in it
        _strayClicks.OnPressed(pressedWidget, at);
        (_pressed, _pressedAt, _start, _lastPoint, _speed, _ownsPointer, _moved, _longPressed) = (pressedWidget, Now, at, at, default, pressedWidget is not null, false, false);
        if (canvas.Focus != pressedWidget && (pressedWidget is null || WidgetFinder.IsClickable(pressedWidget))) // after a click on plain ground the player can type on
            canvas.Focus = null;
        pressedWidget?.OnPressed(at);
    }

    /// <summary>Returns the scroll view around a widget, or the widget itself, that still scrolls after a drag; null if there is none.</summary>
    static ScrollView? ScrollingListAt(Widget? widget)
    {
        while (widget is not (null or ScrollView { IsRolling: true }))
            widget = widget.ParentWidget;
        return widget as ScrollView;
    }

    void Hold(Widget? over, Vector2 at)
    {
        if (_strayClicks.IsIgnoring)
        {
            if ((at - _start).Length() > DragStart || over is not Button && Now - _pressedAt >= StrayClickFilter.ReadingTime) // a stray click is shorter
                BeginLatePress();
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

    /// <summary>Lets the player scroll a list or steer with a pad by a press that was ignored as a stray click. It still clicks nothing.</summary>
    void BeginLatePress()
    {
        var held = canvas.WidgetAt(_start);
        BeginPress(held is Button ? held.ParentWidget : held, _start);
        _longPressed = true;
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
            _strayClicks.OnReleased();
        if (dragged)
            dragged.OnDragEnded(_speed);
        Drop(FindDropTarget(at));
        if (!pressed)
            return;
        pressed.OnReleased(at);
        if (dragged || _longPressed || over != pressed || !pressed.Shown || !_strayClicks.AllowsClick())
            return;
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
