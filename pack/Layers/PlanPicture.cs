/*
 * Renders floor plans as one PNG grid, from sign characters to coloured squares, rings and titles.
 * Save first works out the grid and the bitmap size, then paints plan after plan, then the legend,
 * and encodes the result last. Its local functions Write and Draw use the same canvas and the same
 * paint object, so the paint's style must be Fill whenever they run; each sets the colour itself.
 * The sign table serves both the plans and the legend.
 */
using SkiaSharp;

namespace Gloamhold.Pack;

/// <summary>Draws floor plans side by side, with a ring around each fault that has a place, and a legend below.</summary>
static class PlanPicture
{
    const int BlockSize = 8, MaxColumns = 6, Gap = 16, TitleHeight = 40, LegendHeight = 30, RowHeight = TitleHeight + Drawing.Size * BlockSize;

    /// <summary>How to draw each sign: the colour of the ground, then that of the thing on it, or 0 for none.</summary>
    static readonly (string Signs, uint Ground, uint Thing, string Name)[] _signs =
    [
        ("#", 0x5e5678, 0, "wall"), ("=", 0x8a76a4, 0, "low wall, counter, shelf"), ("&", 0x4a7060, 0, "pillar"), (".", 0xc8c0b4, 0, "floor"), (":", 0xead896, 0, "special floor"),
        ("-", 0x96d8f0, 0, "falls when he leaves it"), ("/", 0x70c0d0, 0, "slide"), ("A", 0x18b48c, 0, "landmark"), ("O", 0xffe678, 0, "the stage's picture"), ("^", 0xf07038, 0, "trap"), ("_", 0xd8be96, 0, "treasure room"),
        ("`", 0xaa98c8, 0, "hidden by the lever"), ("|", 0x3e3658, 0, "hidden wall"), ("<", 0xc8c0b4, 0x10a030, "arrival"), (">", 0xc8c0b4, 0x7820f0, "portal"), ("B", 0xc8c0b4, 0x780000, "gatekeeper"),
        ("K", 0xc8c0b4, 0xff00c8, "key bearer"), ("D", 0xc8c0b4, 0x6e3800, "locked door"), ("!", 0xc8c0b4, 0x000000, "lever"), ("?", 0xc8c0b4, 0x5030a0, "cracked wall"), ("m", 0xc8c0b4, 0xd03c3c, "monster"),
        ("e", 0xc8c0b4, 0x2a5cf0, "elite"), ("g", 0xc8c0b4, 0xf0b000, "gilded one"), ("p", 0xc8c0b4, 0xf08c8c, "appears behind him"), ("M", 0xc8c0b4, 0x705040, "mine guard"), ("Cc", 0xc8c0b4, 0xc87000, "chest"),
        ("F", 0xc8c0b4, 0xf090c0, "friends' chest"), ("b", 0xc8c0b4, 0x96704e, "breakable"), ("$o", 0xc8c0b4, 0xffe028, "gold"), ("*+", 0xc8c0b4, 0x9628dc, "rune"), ("~", 0xc8c0b4, 0x2864ff, "mana pool"),
        ("E", 0xc8c0b4, 0xffffff, "somebody to meet"), ("f", 0xc8c0b4, 0x00dcdc, "speed"), ("P", 0xc8c0b4, 0xe08020, "packet"), (Signs.Transports, 0xc8c0b4, 0x008080, "transport"),
        (Signs.Targets, 0xa0d0c8, 0, "where it leads"), (Signs.LaterArrivals + "n", 0xb0d8a8, 0, "arrival on later rounds, near entrance"),
    ];

    public static void Save(string path, IReadOnlyList<(string Name, Drawing Plan, int[] Faults)> plans, string fontFile)
    {
        // At least three columns keep the legend from becoming one tall strip. Rows are rounded
        // up: seven plans give 6 columns and (7 + 5) / 6 = 2 rows, and no plans give 0 rows, which
        // leaves just the legend.
        int columns = Math.Max(3, Math.Min(MaxColumns, plans.Count)), rows = (plans.Count + columns - 1) / columns, wide = Drawing.Size * BlockSize + Gap;
        int legend = (_signs.Length + columns - 1) / columns * LegendHeight;
        using var picture = new SKBitmap(columns * wide + Gap, rows * RowHeight + legend + 2 * Gap);
        using var canvas = new SKCanvas(picture);
        using var type = SKTypeface.FromFile(fontFile);
        using var letters = new SKFont(type, 17);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(Colour(0x0e0c16));
        foreach (var (i, (name, plan, faults)) in plans.Index())
        {
            // This is the corner of the plan itself; the title's strip lies above it, so the name
            // is written at a smaller y.
            int left = Gap + i % columns * wide, top = i / columns * RowHeight + TitleHeight;
            Write(name, left, top - 12);
            for (int block = 0; block < Drawing.Blocks; block++)
                if (plan[block] != ' ')
                    Draw(plan[block], left + block % Drawing.Size * BlockSize, top + block / Drawing.Size * BlockSize, BlockSize);
            (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 3, Colour(0xff4040));
            // Blocks are numbered row by row, so the remainder is the column and the quotient the
            // row. Adding .5 centres the ring on the block, and drawing after all blocks keeps it
            // on top.
            foreach (int fault in faults)
                canvas.DrawCircle(left + (fault % Drawing.Size + .5f) * BlockSize, top + (fault / Drawing.Size + .5f) * BlockSize, 2.5f * BlockSize, paint);
            // Without this, the next plan's blocks and the legend would be drawn as outlines.
            paint.Style = SKPaintStyle.Fill;
        }
        foreach (var (i, sign) in _signs.Index())
        {
            int left = Gap + i % columns * wide, top = rows * RowHeight + Gap + i / columns * LegendHeight;
            Draw(sign.Signs[0], left, top, 2 * BlockSize);
            Write($"{(sign.Signs.Length > 2 ? $"{sign.Signs[0]}-{sign.Signs[9]}" : sign.Signs[0])}  {sign.Name}", left + 26, top + 14);
        }
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        // The full path gives even a bare file name a folder to create.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        data.SaveTo(file);

        void Write(string text, float x, float y)
        {
            paint.Color = SKColors.White;
            canvas.DrawText(text, x, y, letters, paint);
        }

        void Draw(char sign, int x, int y, int size)
        {
            // An unknown sign yields the default entry, with ground 0 and thing 0, and so becomes
            // a plain black square.
            var (_, ground, thing, _) = Array.Find(_signs, known => known.Signs.Contains(sign));
            paint.Color = Colour(ground);
            canvas.DrawRect(x, y, size, size, paint);
            // The lever's colour is black, which is 0 and would otherwise mean that there is
            // nothing on the ground.
            if (thing == 0 && sign != Signs.Lever)
                return;
            bool isKey = "<>BKD!".Contains(sign); // the most important signs get a white border
            paint.Color = isKey ? SKColors.White : Colour(thing);
            if (Signs.Foes.Contains(sign) && !isKey)
                canvas.DrawCircle(x + size / 2f, y + size / 2f, size * .42f, paint);
            else
                canvas.DrawRect(x + 1, y + 1, size - 2, size - 2, paint);
            if (!isKey)
                return;
            // The white square reaches one pixel beyond the block on each side; the coloured one
            // then covers the block and leaves that pixel as the border.
            canvas.DrawRect(x - 1, y - 1, size + 2, size + 2, paint);
            paint.Color = Colour(thing);
            canvas.DrawRect(x, y, size, size, paint);
        }
    }

    /// <summary>
    /// The table holds no alpha, so full opacity is added here; with alpha 0 nothing would show.
    /// </summary>
    static SKColor Colour(uint rgb) => new(0xff000000 | rgb);
}
