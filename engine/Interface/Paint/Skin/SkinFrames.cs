/*
 * Registers the parts of windows, each with a callback that paints it from back to front. Panel
 * and Card serve several entries that differ in colours and sizes, and GoldLine is both a part of
 * its own and the trim of Toast. Panel, Card and Well pass their fill colours through InMood,
 * while the other painters use fixed ones. Ornaments and fades at the ends fit inside the borders
 * given to the book, so a change to either must keep them there or they will stretch.
 */
using SkiaSharp;
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>The parts of windows: panels, cards, wells, the title's plaque, lines.</summary>
static class SkinFrames
{
    public static void Add(SkinBook book)
    {
        book.Add("panel", width: 200, height: 200, borderX: 70, borderY: 70, outset: 18, brush => Panel(brush, top: 0xFF363C70, bottom: 0xFF1E2146, rim: 11, "brass", caps: true), moods: true);
        book.Add("popup", 200, 200, 70, 70, 18, brush => Panel(brush, 0xFF434A86, 0xFF282C58, 9, "brass", caps: true), moods: true);
        book.Add("frame", 200, 200, 70, 70, 18, brush => Panel(brush, 0xFF3B4175, 0xFF252848, 7, "darkbrass", caps: false));
        book.Add("plaque", 260, 76, 84, 0, 14, Plaque);

        book.Add("card", 72, 72, 22, 22, 6, brush => Card(brush, top: 0xFF535B9A, bottom: 0xFF3B4178, light: 0xFFA3AEF2, edge: 0xFF646DB2, edgeWidth: 2.5f), moods: true);
        book.Add("carddim", 72, 72, 22, 22, 6, brush => Card(brush, 0xFF353A66, 0xFF2B2F56, 0xFF5D649C, 0xFF434978, 2.5f), moods: true);
        book.Add("cardhot", 72, 72, 22, 22, 6, brush => Card(brush, 0xFF7A5FA8, 0xFF4F3F83, 0xFFFFE9A8, 0xFFF0B94A, 3.5f));
        book.Add("well", 64, 64, 20, 20, 3, Well, moods: true);
        book.Add("tip", 72, 72, 24, 24, 8, Tip);

        // The fade takes .36 * 80 = 28.8 units at each end, just inside the border of 30, so only
        // solid gold is stretched.
        book.Add("line", 80, 8, 30, 0, 0, brush => GoldLine(brush, width: 80, y: 3, fadeShare: .36f));
        // Toast fades over .46 * 140 = 64.4 units, inside the border of 66, which leaves an even
        // middle to stretch.
        book.Add("toast", 140, 56, 66, 0, 0, Toast);
        // The fades end at .3 * 40 = 12 and .7 * 40 = 28, exactly where the borders end. The outer
        // stops repeat the colour with an alpha of 0, so only the opacity changes.
        book.Add("stripe", 40, 34, 12, 0, 0, brush => brush.FillAcross(new(0, 0, 40, 34), (0, 0x00A8B2F0), (.3f, 0x2CA8B2F0), (.7f, 0x2CA8B2F0), (1, 0x00A8B2F0)));
    }

    static void Panel(SkinBrush brush, uint top, uint bottom, float rim, string metal, bool caps)
    {
        var outer = CutBox(0, 0, 200, 200, cut: 20, radius: 8);
        brush.Shadow(outer, offsetY: 5, blur: 7, strength: 190);
        // The ground reaches 2 units under the metal ring, whose inner edge is at rim, so no gap
        // can show between them.
        var ground = CutBox(200, 200, border: rim - 2, cut: 16, radius: 6);
        brush.Fill(ground, 0, 200, brush.InMood(top), brush.InMood(bottom));
        brush.InnerEdge(ground, new(8, 5, 24, 200), offsetY: 5, blur: 7);
        brush.Line(CutBox(200, 200, rim + 4, 14, 5), new(150, 162, 235, 60), 2);

        var ring = brush.LayerOf(metal, Without(outer, CutBox(200, 200, rim, 16, 6)));
        if (!caps)
        {
            brush.Relief(bevel: rim * .55f, outlineWidth: 2.6f, ring);
            return;
        }
        // The cap is drawn for the upper left corner only, and Corners mirrors it to the rest. It
        // reaches 58 units along each side, within the border of 70, and 3 units beyond the
        // outline, within the outset of 18.
        var cap = Shape((-3, 16), (16, -3), (52, -3), (58, 5), (50, 13), (30, 15), (15, 30), (13, 50), (5, 58), (-3, 52));
        brush.Relief(rim * .55f, 2.6f, ring, brush.LayerOf("gold", Corners(cap, 200, 200), 1.1f), brush.LayerOf("ruby", Corners(Diamond(13.5f, 13.5f, 8), 200, 200), .9f));
    }

    static void Card(SkinBrush brush, uint top, uint bottom, uint light, uint edge, float edgeWidth)
    {
        var shape = CutBox(0, 0, 72, 72, 9, 5);
        brush.Shadow(shape, 3, 3, 150);
        brush.Line(shape, Ink, 5);
        brush.Fill(shape, 0, 72, brush.InMood(top), brush.InMood(bottom));
        brush.InnerEdge(shape, brush.InMood(light), 2.6f, .7f);
        // The negative offset puts this shade along the lower edge, opposite the light above,
        // which makes the card look raised.
        brush.InnerEdge(shape, new(10, 6, 30, 110), -3.5f, 2);
        brush.Line(CutBox(72, 72, 1.4f, 8.4f, 4.4f), brush.InMood(edge), edgeWidth);
    }

    static void Well(SkinBrush brush)
    {
        var shape = CutBox(0, 0, 64, 64, 8, 5);
        // Offset changes the path itself, so the lip needs its own copy. Moved down by 1.4 with
        // half a stroke of 1.5, it ends 2.9 units below the shape, inside the outset of 3. The
        // fill then hides its inner part.
        var lip = KeepAlive(new SKPath(shape));
        lip.Offset(0, 1.4f);
        brush.Line(lip, new(126, 136, 205, 90), 3);
        brush.Fill(shape, 0, 64, brush.InMood(0xFF171934), brush.InMood(0xFF20234A));
        brush.InnerEdge(shape, new(4, 2, 14, 230), 5, 4);
    }

    static void Tip(SkinBrush brush)
    {
        var shape = CutBox(0, 0, 72, 72, 10, 5);
        brush.Shadow(shape, 3, 5, 190);
        brush.Line(shape, Ink, 6);
        brush.Fill(shape, 0, 72, 0xFF2E3262, 0xFF1D1F42);
        brush.Line(CutBox(72, 72, 1.6f, 9.2f, 4.4f), 0xFFD9A45A, 2.4f);
    }

    static void GoldLine(SkinBrush brush, float width, float y, float fadeShare) =>
        brush.FillAcross(new(0, y, width, y + 2), (0, 0x00E9B862), (fadeShare, 0xFFE9B862), (1 - fadeShare, 0xFFE9B862), (1, 0x00E9B862));

    static void Toast(SkinBrush brush)
    {
        brush.FillAcross(new(0, 0, 140, 56), (0, 0x000C0A1C), (.46f, 0xE60C0A1C), (.54f, 0xE60C0A1C), (1, 0x000C0A1C));
        GoldLine(brush, 140, 0, .46f);
        GoldLine(brush, 140, 54, .46f);
    }

    static void Plaque(SkinBrush brush)
    {
        var tail = Shape((44, 22), (0, 22), (16, 44), (0, 68), (44, 68));
        var tails = KeepAlive(new SKPath(tail));
        // Mirrors the left tail by mapping x to 260 - x. The tails come before the band, which
        // covers their inner ends and casts its shadow on them.
        tails.AddPath(tail, SKMatrix.CreateScaleTranslation(-1, 1, 260, 0));
        brush.Line(tails, Ink, 6);
        brush.Fill(tails, 20, 70, 0xFF7E1B3F, 0xFF4C0F2C);

        var band = CutBox(26, 2, 208, 62, 12, 5);
        brush.Shadow(band, 5, 5, 190);
        brush.Fill(band, 4, 62, 0xFFD93A56, 0xFFA31F47, 0xFF741236);
        var shine = Rectangle(0, 0, 260, 26);
        brush.Fill(Within(band, shine), new(255, 190, 170, 46));
        brush.InnerEdge(band, new(50, 4, 30, 190), -5, 5);

        // The rim is 7 units thick and starts 2 units outside the band, so it covers the band's
        // edge all round.
        var rim = Without(CutBox(24, 0, 212, 66, 13, 5), CutBox(31, 7, 198, 52, 9, 4));
        brush.Relief(4, 2.6f, brush.LayerOf("gold", rim), brush.LayerOf("gold", Ends(15)), brush.LayerOf("sapphire", Ends(9)));

        static SKPath Ends(float reach)
        {
            // Diamond returns a new path on each call, so adding the second one alters no other
            // shape. The centres mirror each other, as 260 - 27.5 = 232.5.
            var both = Diamond(27.5f, 33, reach);
            both.AddPath(Diamond(232.5f, 33, reach));
            return both;
        }
    }
}
