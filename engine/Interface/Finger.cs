using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Follows the one pointer, a finger or the mouse, and tells widgets what it does to them.</summary>
sealed class Finger(Canvas canvas)
{
    const float DragStart = 8; // units: less is a shaky click
    const float LongPress = .5f; // seconds
    const float Sight = .4f; // seconds in which nobody can see what has come up and answer it
    const float Near = 24; // units

    Widget? _over, _pressed, _pulled, _window;
    Button? _tapped;
    string _terms = ""; // on which it was tapped
    Vector2 _start, _last, _speed;
    double _pressedAt, _releasedAt = double.NegativeInfinity, _clickedAt = double.NegativeInfinity, _surprisedAt = double.NegativeInfinity;
    bool _down, _ours, _moved, _held, _refused, _leaves;
    Carried? _carried;

    double Now => canvas.Scene.Clock.RealNow;

    /// <summary>Answers whether the interface has the pointer.</summary>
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
            return _down || input.Down ? _ours : over is not null; // a press belongs to where it began until it ends
        }
        finally
        {
            (_down, _last) = (input.Down, at); // also when a widget failed: it shall not hear the same again
        }
    }

    public Carried Carry(Carried thing)
    {
        Drop(null);
        thing.Picture.WorldPosition = new(_last, 0);
        return _carried = thing;
    }

    /// <summary>Something comes up. If no click has called it, those of the next moment are meant for what was there before, wherever they are.</summary>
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
        _over = over; // first, so that one that fails is not left again and again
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
        over = Rolling(over) ?? over; // who stops a list means nothing on it
        (_window, _tapped, _terms, _leaves) = (WindowOf(over), over as Button, TermsOf(over as Button), IsWayOut(over));
        (_pressed, _pressedAt, _start, _last, _speed, _ours, _moved, _held) = (over, Now, at, at, default, over is not null, false, false);
        if (canvas.Focus != over)
            canvas.Focus = null;
        over?.OnPressed(at);
    }

    /// <summary>An impatient finger still taps where it tapped, but another window or button is there by now, or the same does something else or has another price. Who was on his way out may want out of the next window too.</summary>
    bool IsMeantForAnother(Widget? over, Vector2 at) => Now - _surprisedAt < Sight || Now - _releasedAt < Sight && (at - _start).Length() < Near
        && (WindowOf(over) != _window || _tapped is not null && (over != _tapped || TermsOf(_tapped) != _terms)) && !(_leaves && IsWayOut(over));

    /// <summary>The list around a widget, or the widget itself, that still rolls on from the last pull.</summary>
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

    /// <summary>What a button does, in its own words, and what is written in those parts that bind whoever clicks.</summary>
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
            _speed = Vector2.Lerp(_speed, step / seconds, MathF.Min(1, seconds * 20)); // smoothed: one slow last frame is no stop
        if (!_moved && (at - _start).Length() > DragStart)
            Pull(at);
        else if (_pulled)
            _pulled.OnDragged(step);
        else if (!_moved && !_held && _pressed is { Shown: true } && Now - _pressedAt >= LongPress)
            _held = _pressed.OnLongPressed();
        if (_carried is { } thing)
            thing.Picture.WorldPosition = new(at, 0);
    }

    /// <summary>The finger left its place: who wants to be pulled? A scroll view takes the press away from the button on it.</summary>
    void Pull(Vector2 at)
    {
        _moved = true;
        if (!_pressed || _carried is not null) // picked up by a long press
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
        if (!_refused && pulled is null) // who pulls a list on and on finds another button there each time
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
