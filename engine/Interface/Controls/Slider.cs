using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A bar with a knob that the finger moves.</summary>
public sealed class Slider : Widget
{
    const float KnobSize = 44;

    public Slider(string name, Node parent) : base(name, parent) => (Skin, Solid) = ("bar", true);

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (Steps > 0)
                value = MathF.Round(value * Steps) / Steps;
            if (value == field)
                return;
            field = value;
            if (Shown)
                Changed?.Invoke(value);
        }
    }

    /// <summary>How many steps it has from one end to the other; 0 is none.</summary>
    public int Steps { get; set; }

    /// <summary>The skins of what is full and of the knob.</summary>
    public string Filling { get; set; } = "bar-green";
    public string Knob { get; set; } = "sq-gold";

    /// <summary>Told of every change while it is shown.</summary>
    public Action<float>? Changed { get; set; }

    protected internal override void OnPressed(Vector2 at)
    {
        Follow(at);
        base.OnPressed(at);
    }

    protected internal override bool TakesDrag(Vector2 way) => MathF.Abs(way.X) >= MathF.Abs(way.Y);

    protected internal override void OnDragged(Vector2 by) => Follow(Canvas.Pointer);

    // The knob is higher than the bar, and is what a finger aims at.
    protected internal override bool Touches(Vector2 point)
    {
        var box = Box;
        float more = MathF.Max(0, KnobSize - box.Height) / 2;
        return new Box(box.X, box.Y - more, box.Width, box.Height + 2 * more).Has(point);
    }

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        var bar = brush.Place;
        DrawSkin(pen, brush, Skin ?? "bar", bar);
        float knob = KnobSize * pen.Scale * brush.Size, x = bar.X + (bar.Width - knob) * Value;
        DrawSkin(pen, brush, Filling, bar, (x + knob / 2 - bar.X) / bar.Width);
        DrawSkin(pen, brush, Knob, new(x, bar.Centre.Y - knob / 2, knob, knob));
    }

    void Follow(Vector2 at)
    {
        float x = ToLocal(at).X;
        if (!float.IsNaN(x)) // its window may have shrunk to nothing under the finger
            Value = (x - KnobSize / 2) / (SettledSize.X - KnobSize);
    }
}
