using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Shows a part of its first child, its content, and lets the player move it with finger or wheel.</summary>
public class ScrollView : Widget
{
    const float Friction = 4; // how much of its speed it loses in a second, in powers of e
    const float Slowest = 12; // units a second, where it stops
    const float Aimed = 60; // units a second: one can click what moves no faster
    const float GlideHaste = 14, WheelStep = 110;
    const float Rim = 6; // outlines and marks stick out of their things by so much

    float _scrolled, _speed, _goal;
    bool _glides;
    Vector2 _view;

    public ScrollView(string name, Node parent) : base(name, parent) => (Clips, Solid) = (true, true);

    /// <summary>It moves from side to side instead of up and down.</summary>
    public bool Sideways { get; set; }

    /// <summary>What it shows a part of.</summary>
    public Widget? Content => Children.Count > 0 ? Children[0] as Widget : null;

    /// <summary>How many units the content is moved from its start. It keeps within its ends.</summary>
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

    /// <summary>How far it can be moved; 0 if everything fits.</summary>
    public float Range
    {
        get
        {
            Canvas.Settle();
            return Reach;
        }
    }

    /// <summary>It moves on by itself, too fast for anybody to click something on it.</summary>
    internal bool Rolls => MathF.Abs(_speed) > Aimed;

    /// <summary>Moves there smoothly.</summary>
    public void Glide(float scrolled)
    {
        (_goal, _glides, _speed) = (Math.Clamp(scrolled, 0, Range), true, 0);
        Canvas.Move(this);
    }

    /// <summary>Brings something on the content into view, in the middle as far as that can be.</summary>
    public void Show(Widget thing, bool glide = false)
    {
        var (middle, mine) = (thing.Box.Centre, Box.Centre);
        float to = _scrolled + (Sideways ? middle.X - mine.X : mine.Y - middle.Y);
        if (glide)
            Glide(to);
        else
            Scrolled = to;
    }

    /// <summary>Lets the player see what the keys have chosen, and what is around it.</summary>
    internal void Reveal(Widget thing) => Show(thing, glide: true);

    /// <summary>Ends a smooth move at once.</summary>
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

    /// <summary>It cuts off only what can be moved into view.</summary>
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

    /// <summary>The size of the part that can be seen, and where it begins, as the layout has them.</summary>
    protected Vector2 View => _view;
    protected float Progress => _scrolled;

    /// <summary>The length of all there is to see. What the content keeps free before it, it keeps free behind it too.</summary>
    protected virtual float ContentLength => Content is not { } content ? 0
        : Sideways ? content.SettledSize.X + 2 * MathF.Abs(content.Position.X) : content.SettledSize.Y + 2 * MathF.Abs(content.Position.Y);

    /// <summary>Puts the content where <see cref="Scrolled"/> says.</summary>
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
