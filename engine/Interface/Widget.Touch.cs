using System.Numerics;

namespace Gloamhold.Engine;

// Pointer events. Handlers are plain delegates: = replaces them all, += adds one. Points and distances are in canvas units.
public partial class Widget
{
    Handlers? _handlers;

    sealed class Handlers
    {
        public Action? Clicked, LongPressed, Entered, Left;
        public Action<Vector2>? Pressed, Released, DragBegan;
        public Action<Carried>? Dropped;
    }

    /// <summary>True if the widget stops the pointer, so that nothing behind it can be clicked. Setting a handler turns it on.</summary>
    public bool Solid { get; set; }

    /// <summary>True for a text that the player must have read before a click counts, such as a price: if it has just changed, a quick second click is ignored.</summary>
    public bool Binds { get; set; }

    /// <summary>Called when the player presses and releases the widget.</summary>
    public Action? Clicked
    {
        get => _handlers?.Clicked;
        set => GetHandlers().Clicked = value;
    }

    /// <summary>Called when the player has held the widget for half a second. No click follows. <see cref="Canvas.Carry"/> can start a drag and drop here.</summary>
    public Action? LongPressed
    {
        get => _handlers?.LongPressed;
        set => GetHandlers().LongPressed = value;
    }

    public Action? Entered
    {
        get => _handlers?.Entered;
        set => GetHandlers().Entered = value;
    }

    public Action? Left
    {
        get => _handlers?.Left;
        set => GetHandlers().Left = value;
    }

    public Action<Vector2>? Pressed
    {
        get => _handlers?.Pressed;
        set => GetHandlers().Pressed = value;
    }

    /// <summary>Called when a press on the widget ends, wherever the pointer is by then.</summary>
    public Action<Vector2>? Released
    {
        get => _handlers?.Released;
        set => GetHandlers().Released = value;
    }

    /// <summary>Called when the player begins to drag the widget. <see cref="Canvas.Carry"/> makes it a drag and drop.</summary>
    public Action<Vector2>? DragBegan
    {
        get => _handlers?.DragBegan;
        set => GetHandlers().DragBegan = value;
    }

    /// <summary>Called when the player drops a dragged thing on the widget.</summary>
    public Action<Carried>? Dropped
    {
        get => _handlers?.Dropped;
        set => GetHandlers().Dropped = value;
    }

    protected internal virtual void OnPressed(Vector2 at) => _handlers?.Pressed?.Invoke(at);

    protected internal virtual void OnReleased(Vector2 at) => _handlers?.Released?.Invoke(at);

    protected internal virtual void OnClicked(Vector2 at)
    {
        if (LinkAt(at) is { } link)
            Canvas.LinkClicked?.Invoke(link);
        else
            _handlers?.Clicked?.Invoke();
    }

    /// <summary>Called when the widget was held for half a second. Returns true if that did something, so that no click follows.</summary>
    protected internal virtual bool OnLongPressed()
    {
        _handlers?.LongPressed?.Invoke();
        return _handlers?.LongPressed is not null;
    }

    protected internal virtual void OnEntered() => _handlers?.Entered?.Invoke();

    protected internal virtual void OnLeft() => _handlers?.Left?.Invoke();

    /// <summary>True if the widget takes drags in this direction. If not, its parents are asked.</summary>
    protected internal virtual bool TakesDrag(Vector2 way) => _handlers?.DragBegan is not null;

    protected internal virtual void OnDragBegan(Vector2 at) => _handlers?.DragBegan?.Invoke(at);

    protected internal virtual void OnDragged(Vector2 by) { }

    protected internal virtual void OnDragEnded(Vector2 speed) { }

    /// <summary>Called when the mouse wheel turns. Returns false if that did nothing, so that the parents are asked.</summary>
    protected internal virtual bool OnWheel(float notches) => false;

    /// <summary>True if the pointer would hit the widget at this point of the canvas.</summary>
    protected internal virtual bool Touches(Vector2 point) => Touches(point, World);

    /// <summary>True if the point would hit the widget with this matrix as its <see cref="Node.World"/>.</summary>
    protected bool Touches(Vector2 point, in Matrix4x4 world)
    {
        var painter = Get<IWidgetPainter>();
        if (painter is null && world.M12 == 0) // neither the widget nor a parent is turned
            return BoxAt(world).Has(point);
        var local = ToLocal(point, world);
        return new Box(0, 0, _size.X, _size.Y).Has(local) && painter?.Touches(local) != false;
    }

    internal bool TakesDrops => _handlers?.Dropped is not null;

    internal void OnDropped(Carried thing) => _handlers?.Dropped?.Invoke(thing);

    /// <summary>Advances the widget's own motion by some seconds of real time. Returns false once it ends. <see cref="Canvas.StartMotion"/> starts it.</summary>
    protected internal virtual bool OnMotion(float seconds) => false;

    /// <summary>Returns the topmost solid widget at a point, this one or below it, or null. Widgets that are almost invisible don't count.</summary>
    internal Widget? TopmostAt(Vector2 point)
    {
        const float MinClickableAlpha = .05f;
        if (!Active || Alpha < MinClickableAlpha || ClipsChildren && !Touches(point))
            return null;
        for (int i = Children.Count - 1; i >= 0; i--)
            if ((Children[i] as Widget)?.TopmostAt(point) is { } found)
                return found;
        return (Solid || LinkAt(point) is not null) && Touches(point) ? this : null;
    }

    internal bool HasLink { get; private set; }

    /// <summary>The part of the widget where a click works: the first link in its text, or else the whole box.</summary>
    internal Box ClickBox
    {
        get
        {
            if (!HasLink || TextRun.Links is not [{ Boxes: [var first, ..] }, ..])
                return Box;
            var middle = Vector2.Transform(first.Centre + new Vector2(Pad.Left, Pad.Bottom) - Size / 2, World);
            return new(middle.X - first.Width / 2, middle.Y - first.Height / 2, first.Width, first.Height);
        }
    }

    string? LinkAt(Vector2 point) => HasLink ? TextRun.LinkAt(ToLocal(point) - new Vector2(Pad.Left, Pad.Bottom)) : null;

    Handlers GetHandlers()
    {
        Solid = true;
        return _handlers ??= new();
    }
}
