/*
 * Registers small interface marks in the skin book, each as a size plus a delegate that draws it.
 * The delegates run only when SkinPart.Paint calls them with a brush, whose origin is already
 * moved in by the outset, so coordinates start at the part's box and may reach past it by the
 * outset. The drawing methods keep no state: they layer shapes from back to front, so the order of
 * their calls decides what stays visible.
 */
using SkiaSharp;
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>Small marks: pills, chips, the red dot, sockets with their gems.</summary>
static class SkinMarks
{
    public static void Add(SkinBook book)
    {
        // Only the 20 units at the left and right keep their width, so the middle 20 stretch and
        // the cut corners stay undistorted. A borderY of 0 lets the whole height stretch.
        book.Add("pill-red", width: 60, height: 30, borderX: 20, borderY: 0, outset: 4, brush => Pill(brush, top: 0xFFFF7057, bottom: 0xFFC32440, light: 0xFFFFD2B8));
        book.Add("pill-gold", 60, 30, 20, 0, 4, brush => Pill(brush, 0xFFFFDA5E, 0xFFE58A1A, 0xFFFFFBD2));
        book.Add("pill-green", 60, 30, 20, 0, 4, brush => Pill(brush, 0xFF86DB4C, 0xFF2F8F35, 0xFFE6FFB4));
        book.Add("pill-blue", 60, 30, 20, 0, 4, brush => Pill(brush, 0xFF66B9FF, 0xFF2864C8, 0xFFD2F2FF));
        book.Add("pill-dark", 60, 30, 20, 0, 4, brush => Pill(brush, 0xFF2B2E56, 0xFF1A1B38, 0xFF5A61A0));
        book.Add("pill-violet", 60, 30, 20, 0, 4, brush => Pill(brush, 0xFFBE86FF, 0xFF6B34B8, 0xFFEED7FF));
        book.Add("pill-mini", 26, 20, outset: 2, brush => brush.Fill(CutBox(0, 0, 26, 20, 5, 3), new(12, 9, 28, 210)));
        book.Add("chip", 80, 44, 24, 0, 4, Chip);
        book.Add("band-red", 60, 26, 0, Band);
        book.Add("dot", 26, 26, 3, Dot);

        book.Add("socket", 17, 17, 1, Socket);
        // The names are those that items use for the colours of their sockets.
        (string Name, uint Light, uint Deep)[] gems =
            [("red", 0xFFFF7A6A, 0xFFE01238), ("yello", 0xFFFFE55A, 0xFFF09A00), ("green", 0xFF8BF07A, 0xFF12A040), ("puple", 0xFFD98CFF, 0xFF8420E0)];
        foreach (var gem in gems)
            book.Add($"gem-{gem.Name}", 17, 17, 1, brush => Gem(brush, gem.Light, gem.Deep, gem.Light, gem.Deep));
        // The numbers are indexes into gems, so the order of that array matters: ("yellow_red", 1,
        // 0) takes entry 1 for the left half and entry 0 for the right.
        foreach (var (name, left, right) in new[] { ("yellow_red", 1, 0), ("green_red", 2, 0), ("puple_red", 3, 0), ("yellow_green", 1, 2), ("yellow_puple", 1, 3), ("green_puple", 2, 3) })
            book.Add($"gem-{name}", 17, 17, 1, brush => Gem(brush, gems[left].Light, gems[left].Deep, gems[right].Light, gems[right].Deep));
    }

    static void Pill(SkinBrush brush, uint top, uint bottom, uint light)
    {
        var shape = CutBox(0, 0, 60, 30, cut: 7, radius: 4);
        // The dark outline goes first, so that the fill covers the part of it that lies inside the
        // shape.
        brush.Line(shape, Ink, width: 5);
        brush.Fill(shape, top: 0, bottom: 30, top, bottom);
        brush.InnerEdge(shape, light, offsetY: 2, blur: .6f);
    }

    static void Chip(SkinBrush brush)
    {
        var shape = CutBox(0, 0, 80, 44, 10, 5);
        brush.Line(shape, Ink, 5);
        brush.Fill(shape, 0, 44, 0xFF1B1D3C, 0xFF2B2F5A);
        brush.InnerEdge(shape, new(4, 2, 14, 220), 4, 3);
        brush.Line(CutBox(80, 44, border: 1.2f, cut: 9.4f, radius: 4.4f), 0xFF6C74B4, 2);
    }

    static void Band(SkinBrush brush)
    {
        brush.FillAcross(new(0, 0, 60, 26), (0, new(180, 22, 44, 225)), (1, new(180, 22, 44, 225)));
        brush.Line(0, .75f, 60, .75f, new(255, 160, 140, 160), 1.5f);
        brush.Line(0, 25.25f, 60, 25.25f, new(255, 160, 140, 160), 1.5f);
    }

    static void Dot(SkinBrush brush)
    {
        brush.Fill(Disc(x: 13, y: 13, radius: 13), Ink);
        // The smaller disc leaves a dark ring 2.6 wide, and the gradient starts up and left of the
        // middle, under the highlight.
        brush.Radiate(Disc(13, 13, 10.4f), x: 10, y: 8, radius: 16, 0xFFFF9A7E, 0xFFF23B45, 0xFFB0142F);
        brush.Fill(Oval(10, 8.4f, 4, 2.6f), SKColors.White.WithAlpha(200));
    }

    static void Socket(SkinBrush brush)
    {
        brush.Fill(Disc(8.5f, 8.5f, 9.2f), Ink);
        brush.Fill(Disc(8.5f, 8.5f, 7.6f), 0, 17, 0xFFFFE3A0, 0xFFA8672E);
        brush.Fill(Disc(8.5f, 8.5f, 5.9f), 0xFF1A1530);
    }

    static void Gem(SkinBrush brush, uint light, uint deep, uint rightLight, uint rightDeep)
    {
        // The radius is slightly larger than the 5.9 of the socket's dark hole. Both parts have
        // the same box and centre, so a gem laid over a socket hides the hole.
        var whole = Disc(8.5f, 8.5f, 6.1f);
        brush.Fill(whole, 2, 13, light, deep, deep);
        var right = Rectangle(8.5f, 0, 8.5f, 17);
        // The right half is painted over the full disc, from x 8.5 on. A gem of one colour passes
        // the same pair twice, so both halves match.
        brush.Fill(Within(whole, right), 2, 13, rightLight, rightDeep, rightDeep);
        brush.Fill(Disc(6.6f, 6.4f, 1.9f), SKColors.White.WithAlpha(230));
    }
}
