using System.Numerics;

namespace Gloamhold.Engine;

// A widget's own space has its origin in its middle, so that it turns and grows about that. Sizes are computed when somebody asks, and only where something changed.
public partial class Widget
{
    Vector2 _size, _room, _home;
    bool _settled;

    /// <summary>The corner, edge or middle of the parent that the same one of this widget keeps to. <see cref="Node.Position"/> is the way from there.</summary>
    public Align Anchor
    {
        get;
        set => Change(ref field, value);
    }

    public Length Width
    {
        get;
        set => Change(ref field, value);
    } = Length.Full;

    public Length Height
    {
        get;
        set => Change(ref field, value);
    } = Length.Full;

    /// <summary>Room kept free around the text or the group.</summary>
    public Padding Pad
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The width follows the text, or what the group holds.</summary>
    public bool FitsWidth
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The height follows the text, or what the group holds.</summary>
    public bool FitsHeight
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Its size in canvas units, as it is right now.</summary>
    public Vector2 Size
    {
        get
        {
            Canvas.Settle();
            return _size;
        }
        set => (Width, Height) = (value.X, value.Y);
    }

    /// <summary>Its box on the canvas. One that is turned gives the box of its size about its middle.</summary>
    public Box Box
    {
        get
        {
            Canvas.Settle();
            return BoxAt(World);
        }
    }

    /// <summary>From a point of the canvas into the widget, counted from its lower left corner.</summary>
    public Vector2 ToLocal(Vector2 point)
    {
        Canvas.Settle();
        return ToLocal(point, World);
    }

    Vector2 ToLocal(Vector2 point, in Matrix4x4 world) => Matrix4x4.Invert(world, out var down) ? Vector2.Transform(point, down) + _size / 2 : new(float.NaN);

    protected override Vector3 Home => new(_home, 0);

    /// <summary>Asks for the layout to be computed again, here and up to the canvas.</summary>
    protected internal void Unsettle()
    {
        for (var widget = this; widget is { _settled: true }; widget = widget.Above)
            widget._settled = false;
    }

    protected internal override void OnChildrenChanged() => Unsettle();

    /// <summary>Finds the size that follows from the parent's, and places all below.</summary>
    internal void Settle(Vector2 room)
    {
        if (_settled && room == _room)
            return;
        (_settled, _room) = (true, room);
        float width = Width.Of(room.X);
        _size = Arrange(new(MostWidth > 0 ? MathF.Min(width, MostWidth) : width, Height.Of(room.Y)));
    }

    /// <summary>Places the children in a box of this size, and answers the size that the widget then has.</summary>
    protected virtual Vector2 Arrange(Vector2 size)
    {
        size = FitText(size);
        foreach (var child in Children)
            if (child is Widget { Active: true } widget)
            {
                widget.Settle(size);
                widget.Stand(Spot(widget, size));
            }
        return size;
    }

    /// <summary>Sets where the middle is, counted from the parent's middle, before the widget's own <see cref="Node.Position"/>.</summary>
    protected internal void Stand(Vector2 home)
    {
        if (home == _home)
            return;
        _home = home;
        Misplace();
    }

    internal bool Settled => _settled;

    /// <summary>The size as last computed; for the layout itself, which must not ask for a new one.</summary>
    protected internal Vector2 SettledSize => _size;

    Box BoxAt(in Matrix4x4 world)
    {
        float width = _size.X * MathF.Sqrt(world.M11 * world.M11 + world.M12 * world.M12), height = _size.Y * MathF.Sqrt(world.M21 * world.M21 + world.M22 * world.M22);
        return new(world.M41 - width / 2, world.M42 - height / 2, width, height);
    }

    /// <summary>Where a child's middle goes in a box of that size, by its anchor.</summary>
    protected static Vector2 Spot(Widget child, Vector2 size) => (size - child._size) / 2 * new Vector2(
        child.Anchor.HasFlag(Align.Left) ? -1 : child.Anchor.HasFlag(Align.Right) ? 1 : 0,
        child.Anchor.HasFlag(Align.Bottom) ? -1 : child.Anchor.HasFlag(Align.Top) ? 1 : 0);

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Unsettle();
    }
}
