/*
 * Registers five colours of button, a close button and a check box in the book. Each call of Pair
 * adds a wide button and a square one whose name starts with sq-, and both go through Button, so a
 * change there alters all ten. The painters work from back to front, with the outline first, then
 * the fills, then shine and edge effects, because each layer covers part of the one before.
 */
using SkiaSharp;
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>Wide and square buttons, the close button and the check box.</summary>
static class SkinButtons
{
    public static void Add(SkinBook book)
    {
        Pair("green", light: 0xFFE9FFB0, top: 0xFF8EDD45, bottom: 0xFF3FA52F, edge: 0xFF23702A, edgeDark: 0xFF154B22);
        Pair("gold", 0xFFFFF8C8, 0xFFFFD24A, 0xFFF2961C, 0xFFB35A12, 0xFF7A360F);
        Pair("blue", 0xFFC9F1FF, 0xFF5FB8FF, 0xFF2B74DE, 0xFF1C4CA0, 0xFF14306F);
        Pair("red", 0xFFFFD0BC, 0xFFFF7C5E, 0xFFD03A3E, 0xFF8E2030, 0xFF5E1226);
        Pair("slate", 0xFFC3CBF5, 0xFF7E88C4, 0xFF565E98, 0xFF383D6E, 0xFF25284D);
        // The overload without borders is used here, so the last number is the outset and the part
        // stretches as a whole.
        book.Add("x", width: 54, height: 54, outset: 6, Cross);
        book.Add("check", 44, 44, 4, Check);

        void Pair(string name, uint light, uint top, uint bottom, uint edge, uint edgeDark)
        {
            book.Add(name, width: 88, height: 72, borderX: 26, borderY: 26, outset: 7, brush => Button(brush, 88, 72, cut: 11, light, top, bottom, edge, edgeDark));
            book.Add($"sq-{name}", 52, 52, 20, 20, 7, brush => Button(brush, 52, 52, 10, light, top, bottom, edge, edgeDark));
        }
    }

    static void Button(SkinBrush brush, float width, float height, float cut, uint light, uint top, uint bottom, uint edge, uint edgeDark)
    {
        const float EdgeHeight = 7;
        var whole = CutBox(0, 0, width, height, cut, radius: 6);
        brush.Shadow(whole, offsetY: 4, blur: 3, strength: 170);
        brush.Line(whole, Ink, width: 6.4f);
        brush.Fill(whole, top: height - 16, bottom: height, edge, edgeDark);

        // The front is shorter than the whole, so the darker edge stays visible below it as the
        // button's thickness. At a height of 72 the front ends at 65, while the edge's gradient
        // runs from 56 to 72.
        float face = height - EdgeHeight;
        var front = CutBox(0, 0, width, face, cut, 6);
        brush.Fill(front, 0, face, top, bottom);
        brush.Gloss(5, 4, width - 10, face * .46f, radius: 8, topAlpha: 112, bottomAlpha: 28);
        brush.InnerEdge(front, light, offsetY: 2.4f, blur: .6f);
        brush.Line(CutBox(width, face, border: 1.6f, cut - .8f, 5.4f), ((SKColor)light).WithAlpha(120), 1.6f);
    }

    static void Cross(SkinBrush brush)
    {
        var shape = CutBox(0, 0, 54, 54, 14, 5);
        brush.Line(shape, Ink, 6);
        brush.Fill(shape, 0, 54, 0xFFFF8A66, 0xFFC22C3C);
        brush.Gloss(5, 4, 44, 20, 7, 128, 20);
        brush.InnerEdge(shape, 0xFFFFD8C4, 2.4f, .6f);
        // Going through the colours in the outer loop puts both dark strokes under both white
        // ones; otherwise the second dark stroke would cut through the first white one. The widths
        // leave (13 - 6.6) / 2 = 3.2 units of ink on each side.
        foreach (var (colour, width) in new (SKColor, float)[] { (Ink, 13), (SKColors.White, 6.6f) })
        {
            brush.Line(18, 18, 36, 36, colour, width);
            brush.Line(36, 18, 18, 36, colour, width);
        }
    }

    static void Check(SkinBrush brush)
    {
        var shape = CutBox(0, 0, 44, 44, 8, 4);
        brush.Line(shape, Ink, 5);
        brush.Fill(shape, 0, 44, 0xFF171934, 0xFF2A2E58);
        brush.InnerEdge(shape, new(4, 2, 14, 220), 4, 3);
        brush.Line(CutBox(44, 44, 1.4f, 7.4f, 3.6f), 0xFF8A93D6, 2.4f);
    }
}
