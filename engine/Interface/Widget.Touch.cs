using System.Numerics;

namespace Gloamhold.Engine;

// The pointer's calls. Handlers are plain delegates: = replaces them all, += adds one. Points and ways are in canvas units.
public partial class Widget
{
    Handlers? _handlers;

    sealed class Handlers
    {
        public Action? Clicked, LongPressed, Entered, Left;
        public Action<Vector2>? Pressed, Released, DragBegan;
        public Action<Carried>? Dropped;
    }

    /// <summary>The pointer stops here: it can't reach what is behind. The first handler switches it on.</summary>
    public bool Solid { get; set; }

    /// <summary>What is written here binds whoever clicks the button, as a price does: a click counts only if he can have read it.</summary>
    public bool Binds { get; set; }

    /// <summary>Pressed and let go over this same widget.</summary>
    public Action? Clicked
    {
        get => _handlers?.Clicked;
        set => Handle().Clicked = value;
    }

    /// <summary>Held for half a second. No click follows. <see cref="Canvas.Carry"/> picks something up then, too.</summary>
    public Action? LongPressed
    {
        get => _handlers?.LongPressed;
        set => Handle().LongPressed = value;
    }

    public Action? Entered
    {
        get => _handlers?.Entered;
        set => Handle().Entered = value;
    }

    public Action? Left
    {
        get => _handlers?.Left;
        set => Handle().Left = value;
    }

    public Action<Vector2>? Pressed
    {
        get => _handlers?.Pressed;
        set => Handle().Pressed = value;
    }

    /// <summary>Let go again, wherever that was.</summary>
    public Action<Vector2>? Released
    {
        get => _handlers?.Released;
        set => Handle().Released = value;
    }

    /// <summary>The finger began to pull. <see cref="Canvas.Carry"/> makes it drag and drop.</summary>
    public Action<Vector2>? DragBegan
    {
        get => _handlers?.DragBegan;
        set => Handle().DragBegan = value;
    }

    /// <summary>Something that was picked up was let go over this widget.</summary>
    public Action<Carried>? Dropped
    {
        get => _handlers?.Dropped;
        set => Handle().Dropped = value;
    }

    protected internal virtual void OnPressed(Vector2 at) => _handlers?.Pressed?.Invoke(at);

    protected internal virtual void OnReleased(Vector2 at) => _handlers?.Released?.Invoke(at);

    protected internal virtual void OnClicked(Vector2 at)
    {
        if (LinkAt(at) is { } link)
            Canvas.FollowLink?.Invoke(link);
        else
            _handlers?.Clicked?.Invoke();
    }

    /// <summary>Held for half a second. Answers whether that meant something: then no click follows.</summary>
    protected internal virtual bool OnLongPressed()
    {
        _handlers?.LongPressed?.Invoke();
        return _handlers?.LongPressed is not null;
    }

    protected internal virtual void OnEntered() => _handlers?.Entered?.Invoke();

    protected internal virtual void OnLeft() => _handlers?.Left?.Invoke();

    /// <summary>Whether a pull this way is for this widget; otherwise those above it are asked.</summary>
    protected internal virtual bool TakesDrag(Vector2 way) => _handlers?.DragBegan is not null;

    protected internal virtual void OnDragBegan(Vector2 at) => _handlers?.DragBegan?.Invoke(at);

    protected internal virtual void OnDragged(Vector2 by) { }

    protected internal virtual void OnDragEnded(Vector2 speed) { }

    /// <summary>Answers whether the wheel did something; otherwise those above are asked.</summary>
    protected internal virtual bool OnWheel(float notches) => false;

    /// <summary>Whether a point of the canvas is on the widget, as the pointer sees it.</summary>
    protected internal virtual bool Touches(Vector2 point) => Touches(point, World);

    /// <summary>Whether the point would be on the widget if this were its <see cref="Node.World"/>.</summary>
    protected bool Touches(Vector2 point, in Matrix4x4 world)
    {
        var painter = Get<IPaintsItself>();
        if (painter is null && world.M12 == 0) // neither it nor what is above it is turned
            return BoxAt(world).Has(point);
        var local = ToLocal(point, world);
        return new Box(0, 0, _size.X, _size.Y).Has(local) && painter?.Touches(local) != false;
    }

    internal bool TakesDrops => _handlers?.Dropped is not null;

    internal void OnDropped(Carried thing) => _handlers?.Dropped?.Invoke(thing);

    /// <summary>A step of the widget's own motion, in real seconds. Answers whether it goes on. <see cref="Canvas.Move"/> starts it.</summary>
    protected internal virtual bool OnMotion(float seconds) => false;

    /// <summary>The topmost solid widget under a point. What nobody can see isn't there.</summary>
    internal Widget? At(Vector2 point)
    {
        const float Seen = .05f;
        if (!Active || Alpha < Seen || Clips && !Touches(point))
            return null;
        for (int i = Children.Count - 1; i >= 0; i--)
            if ((Children[i] as Widget)?.At(point) is { } found)
                return found;
        return (Solid || LinkAt(point) is not null) && Touches(point) ? this : null;
    }

    /// <summary>Its text leads somewhere.</summary>
    internal bool HasLink { get; private set; }

    /// <summary>Where a click on it does something: anywhere, or on its first link.</summary>
    internal Box ClickBox
    {
        get
        {
            if (!HasLink || TextRun.Links is not [{ Places: [var first, ..] }, ..])
                return Box;
            var middle = Vector2.Transform(first.Centre + new Vector2(Pad.Left, Pad.Bottom) - Size / 2, World);
            return new(middle.X - first.Width / 2, middle.Y - first.Height / 2, first.Width, first.Height);
        }
    }

    string? LinkAt(Vector2 point) => HasLink ? TextRun.LinkAt(ToLocal(point) - new Vector2(Pad.Left, Pad.Bottom)) : null;

    Handlers Handle()
    {
        Solid = true;
        return _handlers ??= new();
    }
}
