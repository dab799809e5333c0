namespace Gloamhold.Engine;

/// <summary>Darkens the canvas except for a hole around a widget, to point that out. It never stops the pointer.</summary>
public sealed class Highlight : Widget
{
    const float Margin = 8;

    public Highlight(string name, Node parent) : base(name, parent) => Tint = Colour.Of(0x0A0818, .74f);

    /// <summary>The widget that the hole surrounds and follows.</summary>
    public Widget? Around { get; set; }

    /// <summary>The hole in canvas units; empty without a widget.</summary>
    public Box Hole
    {
        get
        {
            if (!Around)
                return default;
            var box = Around.Box;
            return new(box.X - Margin, box.Y - Margin, box.Width + 2 * Margin, box.Height + 2 * Margin);
        }
    }

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        Box all = brush.Place, hole = Canvas.ToScreen(Hole).Intersect(all);
        var dark = brush.Fade(Tint);
        pen.Quad(new(all.X, all.Y, all.Width, hole.Y - all.Y), dark);
        pen.Quad(new(all.X, hole.Top, all.Width, all.Top - hole.Top), dark);
        pen.Quad(new(all.X, hole.Y, hole.X - all.X, hole.Height), dark);
        pen.Quad(new(hole.Right, hole.Y, all.Right - hole.Right, hole.Height), dark);
        if (hole is { Width: > 0, Height: > 0 })
            pen.Skin("select", hole, brush.Fade(Colour.White), brush.Scale);
    }
}
