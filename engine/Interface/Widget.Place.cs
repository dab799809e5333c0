using System.Numerics;

namespace Gloamhold.Engine;

// A widget's local origin is its middle, about which it turns and scales. The layout is computed on demand, and only where something has changed.
public partial class Widget
{
    Vector2 _size, _lastRoom, _home;
    bool _isLayoutValid;

    /// <summary>The point of the parent (corner, edge or middle) to which the same point of the widget is attached. <see cref="Node.Position"/> is the offset from there.</summary>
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

    /// <summary>The room kept free around the text or the children of a group.</summary>
    public Padding Pad
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>True if the width follows the text or the children of a group.</summary>
    public bool FitsWidth
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>True if the height follows the text or the children of a group.</summary>
    public bool FitsHeight
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The widget's current size in canvas units.</summary>
    public Vector2 Size
    {
        get
        {
            Canvas.UpdateLayout();
            return _size;
        }
        set => (Width, Height) = (value.X, value.Y);
    }

    /// <summary>The widget's box on the canvas. For a turned widget it is the box without the turn.</summary>
    public Box Box
    {
        get
        {
            Canvas.UpdateLayout();
            return BoxAt(World);
        }
    }

    /// <summary>Converts a point of the canvas to one in the widget, counted from its lower left corner.</summary>
    public Vector2 ToLocal(Vector2 point)
    {
        Canvas.UpdateLayout();
        return ToLocal(point, World);
    }

    Vector2 ToLocal(Vector2 point, in Matrix4x4 world) => Matrix4x4.Invert(world, out var worldToLocal) ? Vector2.Transform(point, worldToLocal) + _size / 2 : new(float.NaN);

    protected override Vector3 Origin => new(_home, 0);

    /// <summary>Marks the layout as outdated, from this widget up to the canvas.</summary>
    protected internal void InvalidateLayout()
    {
        for (var widget = this; widget is { _isLayoutValid: true }; widget = widget.ParentWidget)
            widget._isLayoutValid = false;
    }

    protected internal override void OnChildrenChanged() => InvalidateLayout();

    /// <summary>Computes the widget's size in the room that its parent gives, and places its children.</summary>
    internal void UpdateLayout(Vector2 room)
    {
        if (_isLayoutValid && room == _lastRoom)
            return;
        (_isLayoutValid, _lastRoom) = (true, room);
        float width = Width.Of(room.X);
        _size = Arrange(new(MaxWidth > 0 ? MathF.Min(width, MaxWidth) : width, Height.Of(room.Y)));
    }

    /// <summary>Places the children in a box of this size. Returns the size that the widget then has.</summary>
    protected virtual Vector2 Arrange(Vector2 size)
    {
        size = FitText(size);
        foreach (var child in Children)
            if (child is Widget { Active: true } widget)
            {
                widget.UpdateLayout(size);
                widget.PlaceAt(AnchoredPlace(widget, size));
            }
        return size;
    }

    /// <summary>Places the widget's middle, counted from the parent's middle. <see cref="Node.Position"/> is added to that.</summary>
    protected internal void PlaceAt(Vector2 home)
    {
        if (home == _home)
            return;
        _home = home;
        InvalidateWorld();
    }

    internal bool IsLayoutValid => _isLayoutValid;

    /// <summary>The size from the last layout, for use during a layout, when <see cref="Size"/> can't be asked.</summary>
    protected internal Vector2 LayoutSize => _size;

    Box BoxAt(in Matrix4x4 world)
    {
        float width = _size.X * MathF.Sqrt(world.M11 * world.M11 + world.M12 * world.M12), height = _size.Y * MathF.Sqrt(world.M21 * world.M21 + world.M22 * world.M22);
        return new(world.M41 - width / 2, world.M42 - height / 2, width, height);
    }

    /// <summary>Returns where a child's middle belongs in a box of this size, by its <see cref="Anchor"/>.</summary>
    protected static Vector2 AnchoredPlace(Widget child, Vector2 size) => (size - child._size) / 2 * new Vector2(
        child.Anchor.HasFlag(Align.Left) ? -1 : child.Anchor.HasFlag(Align.Right) ? 1 : 0,
        child.Anchor.HasFlag(Align.Bottom) ? -1 : child.Anchor.HasFlag(Align.Top) ? 1 : 0);

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        InvalidateLayout();
    }
}
