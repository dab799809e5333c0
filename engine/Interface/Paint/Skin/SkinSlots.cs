/*
 * Registers item slots, the corner ornaments laid over them, and frames and shades of the same
 * 96-unit box. The level and step numbers become part of the names, so callers can build a name
 * from a number. Slots take their colours from a table, while ornaments compute their size and
 * materials from the step.
 */
using SkiaSharp;
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>Item slots: the colours of each level, the corners that grow with the upgrade level, and overlays.</summary>
static class SkinSlots
{
    /// <summary>
    /// The index is the number in the part's name. There must be seven entries, since "color7" is
    /// added separately as the empty slot.
    /// </summary>
    static readonly (uint Light, uint Rim, uint Ground)[] _levels =
    [
        (0xFFCFD6EE, 0xFF9AA3C4, 0xFF5C6590),
        (0xFFA9F7A0, 0xFF5CD66B, 0xFF1E7A45),
        (0xFFA5DEFF, 0xFF4FB0FF, 0xFF1C4FA8),
        (0xFFE5C6FF, 0xFFBE83FF, 0xFF5A2CA6),
        (0xFFFFD58E, 0xFFFFA23C, 0xFFA9440F),
        (0xFFFFB3A0, 0xFFFF5C58, 0xFF98152F),
        (0xFFFFFBC0, 0xFFFFE34A, 0xFFB4720C),
    ];

    public static void Add(SkinBook book)
    {
        for (int i = 0; i < _levels.Length; i++)
        {
            var (light, rim, ground) = _levels[i];
            book.Add($"color{i}", width: 96, height: 96, borderX: 30, borderY: 30, outset: 4, brush => Slot(brush, light, rim, ground));
        }
        book.Add("color7", 96, 96, 30, 30, 4, Empty);

        // Step 0 draws nothing, but its name exists, so it can be requested like the other steps.
        book.Add("step0", 8, 8, 0, _ => { });
        for (int i = 1; i <= 6; i++)
        {
            // The delegate needs its own copy: the loop variable is shared by all passes, and each
            // delegate would see 7 once the loop has ended.
            int step = i;
            book.Add($"step{i}", 96, 96, 30, 30, 6, brush => Corners(brush, step));
        }

        book.Add("select", 96, 96, 34, 34, 12, static brush => Frame(brush, line: 0xFFFFF6C4, glow: 0xDCFFE26E));
        book.Add("cursor", 96, 96, 34, 34, 12, static brush => Frame(brush, line: 0xFFF4FCFF, glow: 0xFF38C8FF));
        book.Add("cool", 96, 96, 0, brush => brush.Fill(CutBox(96, 96, 3, 9, 5), new(8, 5, 24, 186)));
        book.Add("slotlock", 96, 96, 30, 30, 0, brush => brush.Fill(CutBox(0, 0, 96, 96, 11, 6), new(12, 9, 30, 150)));
    }

    static void Slot(SkinBrush brush, SKColor light, SKColor rim, SKColor ground)
    {
        var dark = new SKColor(0x1C, 0x12, 0x30);
        SKPath whole = CutBox(0, 0, 96, 96, cut: 11, radius: 6), inner = CutBox(96, 96, border: 5, cut: 8, radius: 4);
        brush.Line(whole, Ink, width: 6);
        brush.Fill(whole, top: 0, bottom: 96, light, rim, ground);
        // Covering all but the outer 4 units leaves the gradient visible as a rim. The inner shape
        // starts at 5, so a line of plain ground 1 unit wide remains between them.
        brush.Fill(CutBox(96, 96, 4, 9, 4.5f), ground);
        brush.Radiate(inner, x: 48, y: 38, radius: 70, Mix(rim, ground, .42f), Mix(ground, dark, .12f), Mix(ground, dark, .72f));
        brush.InnerEdge(inner, new(12, 4, 30, 150), offsetY: 4, blur: 4);
        brush.Fill(Within(inner, Shape((5, 5), (62, 5), (5, 62))), SKColors.White.WithAlpha(26));
        brush.InnerEdge(whole, light, 2, .6f);
    }

    static void Empty(SkinBrush brush)
    {
        var whole = CutBox(0, 0, 96, 96, 11, 6);
        brush.Line(whole, Ink, 6);
        brush.Fill(whole, 0, 96, 0xFF1A1C3A, 0xFF262A52);
        brush.InnerEdge(whole, new(4, 2, 14, 220), 5, 4);
        brush.Line(CutBox(96, 96, 1.5f, 10.2f, 5.2f), 0x96565D94, 2.6f);
    }

    static void Corners(SkinBrush brush, int step)
    {
        // Both sizes grow with the step: step 1 gives a reach of 13.2 and a thickness of 4.85,
        // step 6 gives 24.2 and 6.6.
        float reach = 11 + step * 2.2f, thick = 4.5f + step * .35f;
        var corner = Shape((-2, 11), (11, -2), (11 + reach, -2), (9 + reach, thick), (12, thick + 1), (thick + 1, 12), (thick, 9 + reach), (-2, 11 + reach));
        // The class name is needed, because this class has a Corners method of its own that hides
        // the imported one. Steps 1 and 2 are silver, later ones gold.
        var metal = brush.LayerOf(step < 3 ? "silver" : "gold", SkinBrush.Corners(corner, 96, 96));
        // Steps 1 to 3 have bare metal; 4, 5 and 6 add a topaz, ruby or diamond to the corners.
        if (step < 4)
            brush.Relief(bevel: 3, outlineWidth: 1.8f, metal);
        else
            brush.Relief(3, 1.8f, metal, brush.LayerOf(step == 4 ? "topaz" : step == 5 ? "ruby" : "diamond", SkinBrush.Corners(Diamond(7.5f, 7.5f, 5), 96, 96)));
    }

    static void Frame(SkinBrush brush, uint line, uint glow)
    {
        // The negative border puts the frame 2 units outside the box, around the slot instead of
        // over its edge.
        var shape = CutBox(96, 96, -2, 12, 7);
        using (var paint = new SKPaint { IsAntialias = true, Color = glow, Style = SKPaintStyle.Stroke, StrokeWidth = 8, MaskFilter = KeepAlive(SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 5)) })
            brush.Canvas.DrawPath(shape, paint);
        brush.Line(shape, line, 4);
    }

    /// <summary>
    /// Blends each channel on its own and drops the fraction; the result is opaque. A part of 0
    /// gives the first colour, 1 the second. From red 154 to red 92 with .42 gives 127.96, so 127.
    /// Keep the part between 0 and 1, or a channel may leave the range of a byte.
    /// </summary>
    static SKColor Mix(SKColor from, SKColor to, float part) =>
        new((byte)(from.Red + (to.Red - from.Red) * part), (byte)(from.Green + (to.Green - from.Green) * part), (byte)(from.Blue + (to.Blue - from.Blue) * part));
}
