/*
 * Registers the square plates for skills, which share one drawing method and differ only in two
 * colours, and an overlay that darkens a plate. Outer and inner outlines come from two helpers, so
 * that shadow, ground, metal rim and overlay fit together.
 */
using SkiaSharp;
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>The eight-sided plates under skills and elements.</summary>
static class SkinSkills
{
    public static void Add(SkinBook book)
    {
        book.Add("skill-fire", width: 104, height: 104, outset: 8, brush => Plate(brush, centre: 0xFFFFAE52, rim: 0xFF9C1C22));
        book.Add("skill-ice", 104, 104, 8, brush => Plate(brush, 0xFF9BE4FF, 0xFF2250B8));
        book.Add("skill-bolt", 104, 104, 8, brush => Plate(brush, 0xFFFFE88A, 0xFFA85C10));
        book.Add("skill-holy", 104, 104, 8, brush => Plate(brush, 0xFFC6FFC4, 0xFF1F8058));
        book.Add("skill-dark", 104, 104, 8, brush => Plate(brush, 0xFFDDB0FF, 0xFF52249E));
        book.Add("skill-steel", 104, 104, 8, brush => Plate(brush, 0xFFD6DEF8, 0xFF4C578C));
        // The overlay fills only the inner outline, so a plate's golden rim stays bright beneath
        // it.
        book.Add("cool8", 104, 104, 0, brush => brush.Fill(Inner(), new(8, 5, 24, 190)));
    }

    static SKPath Outer() => CutBox(0, 0, 104, 104, cut: 27, radius: 5);

    static SKPath Inner() => CutBox(104, 104, border: 8, cut: 23, radius: 4);

    static void Plate(SkinBrush brush, uint centre, uint rim)
    {
        brush.Shadow(Outer(), offsetY: 4, blur: 4, strength: 190);
        brush.Radiate(Inner(), x: 52, y: 40, radius: 76, centre, rim, 0xFF1A1030);
        brush.InnerEdge(Inner(), new(8, 3, 24, 150), offsetY: 3, blur: 3);
        // The rim is the outer shape minus the inner one. It comes last, to cover the edge of the
        // ground.
        brush.Relief(bevel: 4.2f, outlineWidth: 2.6f, brush.LayerOf("gold", Without(Outer(), Inner())));
    }
}
