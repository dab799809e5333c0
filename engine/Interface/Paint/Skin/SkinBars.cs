/*
 * Registers the trough and its four fillings in the book as callbacks, so nothing is painted while
 * Add runs. All five share a size of 64 by 24 and side borders of 14, which keeps a filling in
 * line with the trough as both stretch.
 */
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>Progress bars: the trough and its fillings.</summary>
static class SkinBars
{
    public static void Add(SkinBook book)
    {
        book.Add("bar", width: 64, height: 24, borderX: 14, borderY: 0, outset: 4, Trough);
        book.Add("bar-hp", 64, 24, 14, 0, 0, brush => Filling(brush, light: 0xFFFFD0B8, top: 0xFFFF6A58, bottom: 0xFFC01F3C));
        book.Add("bar-mp", 64, 24, 14, 0, 0, brush => Filling(brush, 0xFFCDF0FF, 0xFF56B4FF, 0xFF1F5AC6));
        book.Add("bar-exp", 64, 24, 14, 0, 0, brush => Filling(brush, 0xFFFFFBD2, 0xFFFFD75A, 0xFFE38A18));
        book.Add("bar-green", 64, 24, 14, 0, 0, brush => Filling(brush, 0xFFE8FFBE, 0xFF90E04C, 0xFF2F942F));
    }

    static void Trough(SkinBrush brush)
    {
        var shape = CutBox(0, 0, 64, 24, cut: 6, radius: 4);
        // Half of the stroke, 2.5 units, falls outside the shape and fits into the outset of 4;
        // the fill drawn next covers the inner half.
        brush.Line(shape, Ink, width: 5);
        brush.Fill(shape, top: 0, bottom: 24, 0xFF0F1024, 0xFF242748);
        brush.InnerEdge(shape, new(0, 0, 8, 230), offsetY: 4, blur: 3);
    }

    static void Filling(SkinBrush brush, uint light, uint top, uint bottom)
    {
        // The inset of 1 leaves a box of 62 by 22, so the filling stays inside its part, which has
        // no outset.
        var shape = CutBox(64, 24, border: 1, cut: 5.4f, radius: 3.6f);
        brush.Fill(shape, 0, 24, top, bottom);
        brush.Gloss(4, 3, 56, 8, radius: 3.5f, topAlpha: 140, bottomAlpha: 48);
        brush.InnerEdge(shape, light, 1.6f, .5f);
    }
}
