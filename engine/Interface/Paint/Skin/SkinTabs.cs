/*
 * Registers the tabs and their bar. Parts added with moods get their window's scheme from Skins
 * and pass their colours through InMood; the selected tab has fixed colours.
 */
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>Tabs and the bar on which they stand. A tab's lower end is cut off, as if it went on behind the screen's edge.</summary>
static class SkinTabs
{
    public static void Add(SkinBook book)
    {
        book.Add("tab", width: 84, height: 96, borderX: 28, borderY: 30, outset: 5, Off, moods: true);
        book.Add("tab-on", 84, 110, 28, 30, 5, On);
        book.Add("tabbar", 64, 112, 20, 0, 6, Bar, moods: true);
    }

    static void Off(SkinBrush brush)
    {
        // The shape is taller than the part's 96 units, so its lower corners fall outside and the
        // sides run straight down.
        var shape = CutBox(0, 0, 84, 130, cut: 12, radius: 6);
        // The clip must come before all drawing. It ends at the box, or else the tab would go on
        // into the outset below.
        brush.Canvas.ClipRect(new(-6, -6, 92, 96));
        brush.Line(shape, Ink, width: 6);
        brush.Fill(shape, top: 0, bottom: 96, brush.InMood(0xFF4E558F), brush.InMood(0xFF31365F));
        brush.InnerEdge(shape, brush.InMood(0xFF8E98DD), offsetY: 2.4f, blur: .8f);
        brush.Fill(Rectangle(0, 70, 84, 26), 70, 96, 0x00100C1E, 0x90100C1E);
    }

    static void On(SkinBrush brush)
    {
        var shape = CutBox(0, 0, 84, 146, 12, 6);
        brush.Canvas.ClipRect(new(-6, -6, 92, 110));
        brush.Line(shape, Ink, 6);
        brush.Fill(shape, 0, 110, 0xFFFFD76A, 0xFFF0982A, 0xFFB9561D);
        brush.Gloss(5, 4, 74, 42, radius: 8, topAlpha: 128, bottomAlpha: 24);
        brush.InnerEdge(shape, 0xFFFFFBD8, 3, .7f);
    }

    static void Bar(SkinBrush brush)
    {
        brush.Fill(Rectangle(-6, 8, 76, 112), 0, 112, brush.InMood(0xFF23264A), brush.InMood(0xFF14152B));
        brush.Fill(Rectangle(-6, 4, 76, 11), Ink);
        // The gold strip leaves 5 units of the dark band above it and 2 below.
        brush.Fill(Rectangle(-6, 9, 76, 4), 9, 14, 0xFFF8D792, 0xFF9A5E2C);
    }
}
