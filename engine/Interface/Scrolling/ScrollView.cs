using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Shows a part of its first child, the content, and lets the player scroll it with finger, mouse or wheel.</summary>
public class ScrollView : Widget
{
    const float Friction = 4; // the exponent by which the speed decays in a second
    const float StopSpeed = 12; // units per second; slower scrolling stops
    const float MaxClickSpeed = 60; // units per second; up to this speed the content can be clicked
    const float GlideHaste = 14, WheelStep = 110; // the exponent by which the way left decays in a second; units per notch
    const float Overhang = 6; // units by which outlines and marks stick out of their widgets

    float _scrollPosition, _speed, _goal;
    bool _glides;
    Vector2 _view;

    public ScrollView(string name, Node parent) : base(name, parent) => (ClipsChildren, Solid) = (true, true);

    /// <summary>True if the view scrolls sideways instead of up and down.</summary>
    public bool Sideways { get; set; }

    /// <summary>The widget that scrolls: the first child.</summary>
    public Widget? Content => Children.Count > 0 ? Children[0] as Widget : null;

    /// <summary>The scroll position in units from the start, between 0 and <see cref="Range"/>.</summary>
    public float ScrollPosition
    {
        get
        {
            Canvas.UpdateLayout();
            return _scrollPosition;
        }
        set
        {
            Canvas.UpdateLayout();
            (_speed, _glides) = (0, false);
            MoveContent(value);
        }
    }

    /// <summary>The largest scroll position in units; 0 if all content fits.</summary>
    public float Range
    {
        get
        {
            Canvas.UpdateLayout();
            return LayoutRange;
        }
    }

    /// <summary>True while the view still scrolls after a drag, too fast to click anything in it.</summary>
    internal bool IsRolling => MathF.Abs(_speed) > MaxClickSpeed;

    /// <summary>Scrolls smoothly to a position in units from the start.</summary>
    public void Glide(float scrolled)
    {
        (_goal, _glides, _speed) = (Math.Clamp(scrolled, 0, Range), true, 0);
        Canvas.StartMotion(this);
    }

    /// <summary>Scrolls a widget of the content to the middle of the view, or as near to it as possible.</summary>
    public void CentreOn(Widget thing, bool glide = false)
    {
        var (middle, mine) = (thing.Box.Centre, Box.Centre);
        float to = _scrollPosition + (Sideways ? middle.X - mine.X : mine.Y - middle.Y);
        if (glide)
            Glide(to);
        else
            ScrollPosition = to;
    }

    /// <summary>Scrolls to a widget that the player has selected with the keys.</summary>
    internal void Reveal(Widget thing) => CentreOn(thing, glide: true);

    /// <summary>Returns half the visible length, negative if the way leads back to the start.</summary>
    internal float HalfPage(Vector2 way) => (Sideways ? Size.X : Size.Y) / 2 * (way == default ? 1 : way.X - way.Y); // scrolling leads to the right or down, but way.Y points up

    internal void FinishGlide()
    {
        if (_glides)
            ScrollPosition = _goal;
    }

    protected internal override bool TakesDrag(Vector2 way) => LayoutRange > 0 && MathF.Abs(way.X) > MathF.Abs(way.Y) == Sideways || base.TakesDrag(way);

    protected internal override void OnPressed(Vector2 at)
    {
        _speed = 0;
        base.OnPressed(at);
    }

    protected internal override void OnDragged(Vector2 by) => ScrollPosition += ScrollDistance(by);

    protected internal override void OnDragEnded(Vector2 speed)
    {
        _speed = ScrollDistance(speed);
        Canvas.StartMotion(this);
    }

    protected internal override bool OnWheel(float notches)
    {
        if (LayoutRange == 0)
            return false;
        Glide((_glides ? _goal : _scrollPosition) - notches * WheelStep);
        return true;
    }

    protected internal override bool OnMotion(float seconds)
    {
        if (_glides)
        {
            _goal = MathF.Min(_goal, LayoutRange); // the content may have become shorter
            float way = _goal - _scrollPosition;
            _glides = MathF.Abs(way) > .5f && LayoutRange > 0;
            MoveContent(_glides ? _scrollPosition + way * (1 - MathF.Exp(-GlideHaste * seconds)) : _goal);
            return _glides;
        }
        float before = _scrollPosition;
        MoveContent(_scrollPosition + _speed * seconds);
        _speed = _scrollPosition == before ? 0 : _speed * MathF.Exp(-Friction * seconds);
        return _glides || MathF.Abs(_speed) > StopSpeed;
    }

    /// <summary>Cuts off only what can be scrolled into view: at both ends, outlines may stick out.</summary>
    protected override Box ClipBox(Box place, float pixels)
    {
        float before = Overhang - MathF.Min(Overhang, _scrollPosition), behind = Overhang - MathF.Min(Overhang, LayoutRange - _scrollPosition);
        var (left, top, right, bottom) = Sideways ? (before, Overhang, behind, Overhang) : (Overhang, before, Overhang, behind);
        return new(place.X - left * pixels, place.Y - top * pixels, place.Width + (left + right) * pixels, place.Height + (top + bottom) * pixels);
    }

    protected override Vector2 Arrange(Vector2 size)
    {
        size = _view = base.Arrange(size);
        _scrollPosition = Math.Clamp(_scrollPosition, 0, LayoutRange);
        PlaceContent();
        return size;
    }

    /// <summary>The size of the view and the scroll position from the last layout, for use during a layout.</summary>
    protected Vector2 ViewSize => _view;
    protected float LayoutPosition => _scrollPosition;

    /// <summary>The length of the content in units. The gap before it counts twice, because the same gap is kept behind it.</summary>
    protected virtual float ContentLength => Content is not { } content ? 0
        : Sideways ? content.LayoutSize.X + 2 * MathF.Abs(content.Position.X) : content.LayoutSize.Y + 2 * MathF.Abs(content.Position.Y);

    /// <summary>Moves the content to the scroll position.</summary>
    protected virtual void PlaceContent()
    {
        if (Content is { } content)
            content.PlaceAt(AnchoredPlace(content, _view) + (Sideways ? new Vector2(-_scrollPosition, 0) : new Vector2(0, _scrollPosition)));
    }

    float LayoutRange => MathF.Max(0, ContentLength - (Sideways ? _view.X : _view.Y));

    float ScrollDistance(Vector2 way) => Sideways ? -way.X : way.Y;

    void MoveContent(float to)
    {
        to = Math.Clamp(to, 0, LayoutRange);
        if (to == _scrollPosition)
            return;
        _scrollPosition = to;
        PlaceContent();
    }
}
