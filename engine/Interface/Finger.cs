using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Tracks the pointer (a finger or the mouse) and turns its moves into clicks, long presses and drags of widgets.</summary>
sealed class Finger(Canvas canvas)
{
    const float DragStart = 8; // units; a shaky click moves less
    const float LongPress = .5f; // seconds
    const float Sight = .4f; // seconds; a click this early was meant for what was there before
    const float Near = 24; // units between two clicks on the same place

    Widget? _over, _pressed, _pulled, _window;
    Button? _tapped;
    string _terms = "";
    Vector2 _start, _last, _speed;
    double _pressedAt, _releasedAt = double.NegativeInfinity, _clickedAt = double.NegativeInfinity, _surprisedAt = double.NegativeInfinity;
    bool _down, _ours, _moved, _held, _refused, _leaves;
    Carried? _carried;

    double Now => canvas.Scene.Clock.RealNow;

    /// <summary>Handles the pointer of this frame. Returns true if it belongs to the interface, not to the world behind it.</summary>
    public bool Follow(Input input)
    {
        var at = input.Pointer;
        var over = canvas.Under(at);
        try
        {
            Enter(over);
            if (input.Wheel != 0)
                for (var widget = over; widget is not null && !widget.OnWheel(input.Wheel); widget = widget.Above)
                    ;
            if (input.Down && !_down)
                Press(over, at);
            else if (input.Down)
                Hold(at);
            else if (_down)
                Release(over, at);
            return _down || input.Down ? _ours : over is not null; // a press belongs to where it began until it is released
        }
        finally
        {
            (_down, _last) = (input.Down, at); // also when a widget has thrown, so that it does not get the same event again
        }
    }

    public Carried Carry(Carried thing)
    {
        Drop(null);
        thing.Picture.WorldPosition = new(_last, 0);
        return _carried = thing;
    }

    /// <summary>Called when a dialog opens. Unless a click has opened it, clicks are ignored for a moment: they were meant for what was there before.</summary>
    public void Surprise()
    {
        if (Now != _clickedAt)
            _surprisedAt = Now;
    }

    void Enter(Widget? over)
    {
        if (over == _over)
            return;
        var left = _over;
        _over = over; // before the calls, so that a widget that throws is not left again in each frame
        if (left)
            left.OnLeft();
        over?.OnEntered();
    }

    void Press(Widget? over, Vector2 at)
    {
        if (IsMeantForAnother(over, at))
        {
            (_pressed, _start, _ours, _moved, _refused) = (null, at, true, true, true);
            return;
        }
        over = Rolling(over) ?? over; // a press that stops a scrolling list clicks nothing in it
        (_window, _tapped, _terms, _leaves) = (WindowOf(over), over as Button, TermsOf(over as Button), IsWayOut(over));
        (_pressed, _pressedAt, _start, _last, _speed, _ours, _moved, _held) = (over, Now, at, at, default, over is not null, false, false);
        if (canvas.Focus != over)
            canvas.Focus = null;
        over?.OnPressed(at);
    }

    /// <summary>True if a quick second click on the same place would hit something new: another window or button, or the same button with another text or price. Closing several windows in a row stays possible.</summary>
    bool IsMeantForAnother(Widget? over, Vector2 at) => Now - _surprisedAt < Sight || Now - _releasedAt < Sight && (at - _start).Length() < Near
        && (WindowOf(over) != _window || _tapped is not null && (over != _tapped || TermsOf(_tapped) != _terms)) && !(_leaves && IsWayOut(over));

    /// <summary>The list that contains a widget, or is it, if that still scrolls after a drag.</summary>
    static ScrollView? Rolling(Widget? widget)
    {
        while (widget is not (null or ScrollView { Rolls: true }))
            widget = widget.Above;
        return widget as ScrollView;
    }

    static bool IsWayOut(Widget? widget) => widget is Tab or { Skin: "x" };

    Widget? WindowOf(Widget? widget)
    {
        while (widget?.Above is { } above && above != canvas)
            widget = above;
        return widget;
    }

    /// <summary>The text ids of a button and the texts of its parts that <see cref="Widget.Binds"/> marks, such as a price. If they change, the button means something else.</summary>
    static string TermsOf(Widget? part, bool binds = false)
    {
        if (part is not { Active: true })
            return "";
        binds |= part.Binds;
        return (binds ? part.Text : part.TextId) + string.Concat(part.Children.OfType<Widget>().Select(below => TermsOf(below, binds)));
    }

    void Hold(Vector2 at)
    {
        var step = at - _last;
        float seconds = canvas.Scene.Clock.RealDelta;
        if (seconds > 0)
            _speed = Vector2.Lerp(_speed, step / seconds, MathF.Min(1, seconds * 20)); // smoothed, because one slow last frame would end a throw
        if (!_moved && (at - _start).Length() > DragStart)
            Pull(at);
        else if (_pulled)
            _pulled.OnDragged(step);
        else if (!_moved && !_held && _pressed is { Shown: true } && Now - _pressedAt >= LongPress)
            _held = _pressed.OnLongPressed();
        if (_carried is { } thing)
            thing.Picture.WorldPosition = new(at, 0);
    }

    /// <summary>Begins a drag. The nearest widget around the pressed one that takes drags in this direction gets it: a scroll view takes the press away from a button in it.</summary>
    void Pull(Vector2 at)
    {
        _moved = true;
        if (!_pressed || _carried is not null) // a long press has picked something up
            return;
        var way = at - _start;
        _pulled = _pressed;
        while (_pulled is not null && !_pulled.TakesDrag(way))
            _pulled = _pulled.Above;
        if (_pulled is null)
            return;
        if (_pressed != _pulled)
        {
            _pressed.OnReleased(at);
            _pressed = null;
        }
        if (_pulled)
            _pulled.OnDragBegan(_start);
        if (_pulled)
            _pulled.OnDragged(way);
    }

    void Release(Widget? over, Vector2 at)
    {
        var (pressed, pulled) = (_pressed, _pulled);
        (_pressed, _pulled) = (null, null);
        if (!_refused && pulled is null) // after a drag another button is there on purpose
            _releasedAt = Now;
        _refused = false;
        if (pulled)
            pulled.OnDragEnded(_speed);
        Drop(Taker(at));
        if (!pressed)
            return;
        pressed.OnReleased(at);
        if (pulled || _held || over != pressed || !pressed.Shown)
            return;
        _clickedAt = Now;
        pressed.OnClicked(at);
    }

    void Drop(Widget? taker)
    {
        if (_carried is not { } thing)
            return;
        _carried = null;
        thing.Picture.Destroy();
        if (taker)
            taker.OnDropped(thing);
        else
            thing.Cancelled?.Invoke();
    }

    Widget? Taker(Vector2 at)
    {
        if (_carried is null)
            return null;
        var widget = canvas.Under(at);
        while (widget is { TakesDrops: false })
            widget = widget.Above;
        return widget;
    }
}
