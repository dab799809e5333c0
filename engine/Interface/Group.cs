using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Places its active children in a row, a column or a grid, aligned by <see cref="Widget.Align"/>. In a row of given width, children with the width "*" share what the others leave.</summary>
public class Group : Widget
{
    public Group(string name, Node parent, Flow flow = Flow.Row) : base(name, parent)
    {
        Flow = flow;
        Align = flow == Flow.Row ? Align.Left : Align.Left | Align.Top;
    }

    public Flow Flow
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The gaps between columns and between rows.</summary>
    public Vector2 Gap
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The number of columns in a grid; 0 makes as many as fit.</summary>
    public int Columns
    {
        get;
        set => Change(ref field, value);
    }

    protected override Vector2 Arrange(Vector2 size)
    {
        var pads = new Vector2(Pad.Width, Pad.Height);
        var (sum, cell, count) = Measure(size - pads);
        int columns = Flow == Flow.Row ? count : Flow == Flow.Column ? 1 : Columns > 0 ? Columns : (int)((size.X - pads.X + Gap.X + .01f) / (cell.X + Gap.X)); // .01 makes up for rounding errors
        columns = Math.Max(1, columns);
        var all = Flow switch
        {
            Flow.Row => new Vector2(sum.X, cell.Y),
            Flow.Column => new Vector2(cell.X, sum.Y),
            _ => new Vector2(Math.Min(count, columns), (count + columns - 1) / columns) * (cell + Gap) - (count > 0 ? Gap : default),
        };
        size = new(FitsWidth ? all.X + pads.X : size.X, FitsHeight ? all.Y + pads.Y : size.Y);
        Place(size, all, cell, columns);
        return size;
    }

    /// <summary>Returns the sum of the active children's sizes with gaps, the largest width and height, and the number of these children.</summary>
    (Vector2 Sum, Vector2 Largest, int Count) Measure(Vector2 room)
    {
        Vector2 sum = default, largest = default;
        int count = 0;
        var fillRoom = RoomToFill(room);
        foreach (var child in Children)
        {
            if (child is not Widget { Active: true } widget)
                continue;
            widget.UpdateLayout(FillsRow(widget) ? fillRoom : room);
            largest = Vector2.Max(largest, widget.LayoutSize);
            sum += widget.LayoutSize + (count > 0 ? Gap : default);
            count++;
        }
        return (sum, largest, count);
    }

    /// <summary>Returns the room for each child that fills the row: an equal share of what the others leave.</summary>
    Vector2 RoomToFill(Vector2 room)
    {
        float left = room.X + Gap.X;
        int parts = 0;
        foreach (var child in Children)
        {
            if (child is not Widget { Active: true } widget)
                continue;
            left -= Gap.X;
            if (FillsRow(widget))
            {
                parts++;
                continue;
            }
            widget.UpdateLayout(room);
            left -= widget.LayoutSize.X;
        }
        return room with { X = left / Math.Max(1, parts) };
    }

    bool FillsRow(Widget widget) => Flow == Flow.Row && !FitsWidth && widget.Width.Share == 1 && !widget.FitsWidth;

    void Place(Vector2 size, Vector2 all, Vector2 cell, int columns)
    {
        Vector2 low = new Vector2(Pad.Left, Pad.Bottom) - size / 2, high = size / 2 - new Vector2(Pad.Right, Pad.Top);
        var start = AlignedCorner(low, high, all);
        float x = start.X, y = start.Y + all.Y;
        int i = 0;
        foreach (var child in Children)
        {
            if (child is not Widget { Active: true } widget)
                continue;
            var own = widget.LayoutSize;
            var spot = AlignedCorner(low, high, own); // in a row only its Y is used, in a column only its X
            switch (Flow)
            {
                case Flow.Row:
                    widget.PlaceAt(new Vector2(x, spot.Y) + own / 2);
                    x += own.X + Gap.X;
                    break;
                case Flow.Column:
                    y -= own.Y;
                    widget.PlaceAt(new Vector2(spot.X, y) + own / 2);
                    y -= Gap.Y;
                    break;
                default:
                    widget.PlaceAt(new(x + i % columns * (cell.X + Gap.X) + cell.X / 2, y - i / columns * (cell.Y + Gap.Y) - cell.Y / 2));
                    break;
            }
            i++;
        }
    }

    /// <summary>Returns the lower left corner of a box of this size, aligned by <see cref="Widget.Align"/> between two corners.</summary>
    Vector2 AlignedCorner(Vector2 low, Vector2 high, Vector2 size) => new(
        Align.HasFlag(Align.Left) ? low.X : Align.HasFlag(Align.Right) ? high.X - size.X : (low.X + high.X - size.X) / 2,
        Align.HasFlag(Align.Bottom) ? low.Y : Align.HasFlag(Align.Top) ? high.Y - size.Y : (low.Y + high.Y - size.Y) / 2);
}
