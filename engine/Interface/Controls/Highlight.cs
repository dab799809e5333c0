using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Darkens the canvas but for a hole, and lets the pointer through there only: for "tap here".</summary>
public sealed class Highlight : Widget
{
    const float Margin = 8;

    Box _hole;

    public Highlight(string name, Node parent) : base(name, parent) => (Solid, Tint) = (true, Colour.Of(0x0A0818, .74f));

    /// <summary>The widget that the hole is around, wherever it goes.</summary>
    public Widget? Around { get; set; }

    /// <summary>The hole in canvas units, if it is not around a widget.</summary>
    public Box Hole
    {
        get
        {
            if (!Around)
                return _hole;
            var box = Around.Box;
            return new(box.X - Margin, box.Y - Margin, box.Width + 2 * Margin, box.Height + 2 * Margin);
        }
        set => (_hole, Around) = (value, null);
    }

    /// <summary>The skin that frames the hole.</summary>
    public string Frame { get; set; } = "select";

    protected internal override bool Touches(Vector2 point) => !Hole.Has(point);

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        Box all = brush.Place, hole = Canvas.ToScreen(Hole).And(all);
        var dark = brush.Of(Tint);
        pen.Quad(new(all.X, all.Y, all.Width, hole.Y - all.Y), dark);
        pen.Quad(new(all.X, hole.Top, all.Width, all.Top - hole.Top), dark);
        pen.Quad(new(all.X, hole.Y, hole.X - all.X, hole.Height), dark);
        pen.Quad(new(hole.Right, hole.Y, all.Right - hole.Right, hole.Height), dark);
        if (hole is { Width: > 0, Height: > 0 })
            pen.Skin(Frame, hole, brush.Of(Colour.White), brush.Size);
    }
}
