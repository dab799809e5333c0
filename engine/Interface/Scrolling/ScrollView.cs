using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Shows a part of its first child, the content, and lets the player scroll it with finger, mouse or wheel.</summary>
public class ScrollView : Widget
{
    const float Friction = 4; // the exponent by which the speed decays in a second
    const float Slowest = 12; // units per second; slower scrolling stops
    const float Aimed = 60; // units per second; up to this speed the content can be clicked
    const float GlideHaste = 14, WheelStep = 110;
    const float Rim = 6; // units by which outlines and marks stick out of their widgets

    float _scrolled, _speed, _goal;
    bool _glides;
    Vector2 _view;

    public ScrollView(string name, Node parent) : base(name, parent) => (Clips, Solid) = (true, true);

    /// <summary>True if the view scrolls sideways instead of up and down.</summary>
    public bool Sideways { get; set; }

    /// <summary>The widget that scrolls: the first child.</summary>
    public Widget? Content => Children.Count > 0 ? Children[0] as Widget : null;

    /// <summary>The scroll position in units from the start, between 0 and <see cref="Range"/>.</summary>
    public float Scrolled
    {
        get
        {
            Canvas.Settle();
            return _scrolled;
        }
        set
        {
            Canvas.Settle();
            (_speed, _glides) = (0, false);
            MoveContent(value);
        }
    }

    /// <summary>The largest scroll position in units; 0 if all content fits.</summary>
    public float Range
    {
        get
        {
            Canvas.Settle();
            return Reach;
        }
    }

    /// <summary>True while the view still scrolls after a drag, too fast to click anything in it.</summary>
    internal bool Rolls => MathF.Abs(_speed) > Aimed;

    /// <summary>Scrolls smoothly to a position in units from the start.</summary>
    public void Glide(float scrolled)
    {
        (_goal, _glides, _speed) = (Math.Clamp(scrolled, 0, Range), true, 0);
        Canvas.Move(this);
    }

    /// <summary>Scrolls a widget of the content to the middle of the view, or as near to it as possible.</summary>
    public void Show(Widget thing, bool glide = false)
    {
        var (middle, mine) = (thing.Box.Centre, Box.Centre);
        float to = _scrolled + (Sideways ? middle.X - mine.X : mine.Y - middle.Y);
        if (glide)
            Glide(to);
        else
            Scrolled = to;
    }

    /// <summary>Scrolls to a widget that the player has selected with the keys.</summary>
    internal void Reveal(Widget thing) => Show(thing, glide: true);

    /// <summary>Jumps to the end of a smooth scroll.</summary>
    internal void Arrive()
    {
        if (_glides)
            Scrolled = _goal;
    }

    protected internal override bool TakesDrag(Vector2 way) => Reach > 0 && MathF.Abs(way.X) > MathF.Abs(way.Y) == Sideways || base.TakesDrag(way);

    protected internal override void OnPressed(Vector2 at)
    {
        _speed = 0;
        base.OnPressed(at);
    }

    protected internal override void OnDragged(Vector2 by) => Scrolled += Along(by);

    protected internal override void OnDragEnded(Vector2 speed)
    {
        _speed = Along(speed);
        Canvas.Move(this);
    }

    protected internal override bool OnWheel(float notches)
    {
        if (Reach == 0)
            return false;
        Glide((_glides ? _goal : _scrolled) - notches * WheelStep);
        return true;
    }

    protected internal override bool OnMotion(float seconds)
    {
        if (_glides)
        {
            _goal = MathF.Min(_goal, Reach); // the content may have become shorter
            float way = _goal - _scrolled;
            _glides = MathF.Abs(way) > .5f && Reach > 0;
            MoveContent(_glides ? _scrolled + way * (1 - MathF.Exp(-GlideHaste * seconds)) : _goal);
            return _glides;
        }
        float before = _scrolled;
        MoveContent(_scrolled + _speed * seconds);
        _speed = _scrolled == before ? 0 : _speed * MathF.Exp(-Friction * seconds);
        return _glides || MathF.Abs(_speed) > Slowest;
    }

    /// <summary>Cuts off only what can be scrolled into view: at both ends, outlines may stick out.</summary>
    protected override Box Opening(Box place, float pixels)
    {
        float before = Rim - MathF.Min(Rim, _scrolled), behind = Rim - MathF.Min(Rim, Reach - _scrolled);
        var (left, top, right, bottom) = Sideways ? (before, Rim, behind, Rim) : (Rim, before, Rim, behind);
        return new(place.X - left * pixels, place.Y - top * pixels, place.Width + (left + right) * pixels, place.Height + (top + bottom) * pixels);
    }

    protected override Vector2 Arrange(Vector2 size)
    {
        size = _view = base.Arrange(size);
        _scrolled = Math.Clamp(_scrolled, 0, Reach);
        PlaceContent();
        return size;
    }

    /// <summary>The size of the view and the scroll position from the last layout, for use during a layout.</summary>
    protected Vector2 View => _view;
    protected float Progress => _scrolled;

    /// <summary>The length of the content in units. The gap before it counts twice, because the same gap is kept behind it.</summary>
    protected virtual float ContentLength => Content is not { } content ? 0
        : Sideways ? content.SettledSize.X + 2 * MathF.Abs(content.Position.X) : content.SettledSize.Y + 2 * MathF.Abs(content.Position.Y);

    /// <summary>Moves the content to the scroll position.</summary>
    protected virtual void PlaceContent()
    {
        if (Content is { } content)
            content.Stand(Spot(content, _view) + (Sideways ? new Vector2(-_scrolled, 0) : new Vector2(0, _scrolled)));
    }

    float Reach => MathF.Max(0, ContentLength - (Sideways ? _view.X : _view.Y));

    float Along(Vector2 way) => Sideways ? -way.X : way.Y;

    void MoveContent(float to)
    {
        to = Math.Clamp(to, 0, Reach);
        if (to == _scrolled)
            return;
        _scrolled = to;
        PlaceContent();
    }
}
