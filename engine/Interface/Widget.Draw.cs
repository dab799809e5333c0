namespace Gloamhold.Engine;

public partial class Widget
{
    const float MinVisibleAlpha = .003f;

    /// <summary>Draws the widget and then its children, the last one on top.</summary>
    internal void Draw(Pen pen, float alpha, Look look)
    {
        alpha *= Alpha;
        if (!Active || alpha < MinVisibleAlpha)
            return;
        if (Greyed)
            look |= Look.Grey;
        var world = World;
        float turn = world.M12 == 0 ? 0 : MathF.Atan2(-world.M12, world.M11) * 180 / MathF.PI;
        if (world.M11 * world.M22 < world.M12 * world.M21) // mirrored, which adds half a turn to the angle
            (look, turn) = (look | Look.Mirrored, world.M12 == 0 ? 0 : turn - 180);
        else
            look &= ~Look.Mirrored;
        float size = MathF.Sqrt(world.M21 * world.M21 + world.M22 * world.M22);
        var brush = new Brush(Canvas.ToScreen(BoxAt(world)), size, turn, alpha, Glows ? look | Look.Glow : look);
        var (clip, mood) = (pen.Clip, pen.Mood);
        if (Mood != Mood.Night)
            pen.Mood = Mood;
        OnDraw(pen, brush);
        if (ClipsChildren)
            pen.Clip = clip.Intersect(ClipBox(brush.Place, pen.Scale * brush.Scale));
        for (int i = 0; i < Children.Count; i++)
            (Children[i] as Widget)?.Draw(pen, alpha, look);
        (pen.Clip, pen.Mood) = (clip, mood);
    }

    /// <summary>True while the widget is drawn without colour, like a disabled button.</summary>
    protected virtual bool Greyed => Grey;

    /// <summary>The tint in this frame, which can differ from <see cref="Tint"/>, as on a pressed button.</summary>
    protected virtual Colour TintNow => Tint;

    /// <summary>The skin in this frame, which can differ from <see cref="Skin"/>, as on a toggle that is on.</summary>
    protected virtual string? SkinNow => Skin;

    /// <summary>Returns the box on the screen to which <see cref="ClipsChildren"/> cuts the children.</summary>
    protected virtual Box ClipBox(Box place, float pixels) => place;

    /// <summary>Draws the widget without its children.</summary>
    protected virtual void OnDraw(Pen pen, in Brush brush)
    {
        if (SkinNow is { } skin)
            DrawSkin(pen, brush, skin, brush.Place, Fill);
        if (Icon is { } icon)
            pen.Icon(icon, brush.Place, brush.Fade(TintNow), brush.Turn, brush.Scale, brush.Look);
        for (int i = 0; i < Components.Count; i++)
            if (Components[i] is IWidgetPainter { Shown: true } painter)
                painter.Paint(pen, brush);
        if (CoolDownLeft > 0)
            pen.PieSlice(CoolDownSkin, brush.Place, 1 - CoolDownLeft, brush.Fade(TintNow), brush.Look);
        if (_text.Length > 0)
            DrawText(pen, brush);
    }

    protected void DrawSkin(Pen pen, in Brush brush, string skin, Box place, float fill = 1) =>
        pen.Skin(skin, place, brush.Fade(TintNow), brush.Scale, fill, brush.Turn, brush.Look);

    protected void DrawText(Pen pen, in Brush brush)
    {
        float pixels = pen.Scale * brush.Scale;
        pen.Text(LayOutText(brush.Look.HasFlag(Look.Grey)), brush.Place.X + Pad.Left * pixels, brush.Place.Y + Pad.Top * pixels, brush.Fade(Colour.White), brush.Scale, brush.Turn, brush.Place.Centre);
    }

    /// <summary>True if nothing behind the widget is visible, because it or its first active child covers the canvas.</summary>
    internal bool HidesAll()
    {
        if (!Active || Alpha < 1)
            return false;
        if (CoversCanvas)
            return BoxAt(World) is var box && box.Intersect(Canvas.Bounds) == Canvas.Bounds;
        foreach (var child in Children)
            if (child.Active)
                return child is Widget widget && widget.HidesAll();
        return false;
    }
}
