/*
 * Registers the larger frames, backgrounds and stands. Rings are made by subtracting an inner
 * shape from an outer one, so what lies behind them shows through the hole. The pedestal is built
 * from the back to the front out of flat ovals that look like round steps, with shared helpers for
 * the steps and the joints in their walls.
 */
using SkiaSharp;
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>Frames and stands for pictures: the portrait's ring, the map's frame, the bar under the skills, the pedestal of the 3D preview.</summary>
static class SkinStages
{
    public static void Add(SkinBook book)
    {
        book.Add("portrait", width: 128, height: 128, outset: 10, Portrait);
        book.Add("portrait-bg", 112, 112, 0, brush => brush.Radiate(Oval(x: 56, y: 56, radiusX: 56, radiusY: 56), x: 56, y: 40, radius: 70, 0xFF8FD0FF, 0xFF3E74CC, 0xFF1B2A6B));
        book.Add("mapframe", 200, 200, borderX: 60, borderY: 60, outset: 14, MapFrame);
        // The background starts 4 units inside the box and the frame's ring is 8 wide, so at equal
        // size the ring hides the background's edge.
        book.Add("mapbg", 200, 200, 60, 60, 0, brush => brush.Fill(CutBox(200, 200, border: 4, cut: 15, radius: 6), 0xFF12142B));
        book.Add("niche", 200, 200, 70, 70, 6, Niche);
        book.Add("dock", 120, 150, 40, 0, 14, Dock);
        book.Add("pedestal", 380, 150, 6, Pedestal);
    }

    static void Portrait(SkinBrush brush)
    {
        var ring = Without(Oval(64, 64, 64, 64), Oval(64, 64, 53, 53));
        brush.Shadow(ring, offsetY: 4, blur: 5, strength: 170);
        var studs = KeepAlive(new SKPath());
        for (int i = 0; i < 8; i++)
        {
            // The half step keeps the studs off the axes: the first sits at 22.5 degrees. Their
            // distance of 58.5 is the middle of the ring, between 53 and 64.
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 8);
            studs.AddCircle(64 + cos * 58.5f, 64 + sin * 58.5f, 3.4f);
        }
        brush.Relief(bevel: 5, outlineWidth: 2.8f, brush.LayerOf("gold", ring), brush.LayerOf("ruby", studs));
    }

    static void MapFrame(SkinBrush brush)
    {
        var ring = Without(CutBox(0, 0, 200, 200, 18, 8), CutBox(200, 200, 8, 14, 6));
        brush.Shadow(ring, 4, 5, 170);
        brush.Relief(4.5f, 2.6f, brush.LayerOf("brass", ring));
    }

    static void Niche(SkinBrush brush)
    {
        var shape = CutBox(0, 0, 200, 200, 26, 8);
        brush.Line(shape, Ink, 6);
        brush.Fill(shape, 0, 200, 0xFF2B3B86, 0xFF4A3C86, 0xFF1C1A40);
        // Without an offset the blurred shade is even on all sides, which makes the niche look
        // deep.
        brush.InnerEdge(shape, new(6, 3, 20, 220), offsetY: 0, blur: 16);
        brush.Line(CutBox(200, 200, 2, 25, 7.4f), 0xFFD9A45A, 3);
    }

    static void Dock(SkinBrush brush)
    {
        // The ground spans the box and its outset of 14 on both sides, from -14 to 134, and runs
        // past the lower end.
        var ground = Rectangle(-14, 6, 148, 160);
        brush.Shadow(ground, 2, 7, 200);
        brush.Fill(ground, 6, 150, 0xFF3A4078, 0xFF1B1D3E);
        // The bar's ends lie outside the picture, so no bevel or outline shows there.
        var bar = Rectangle(-40, 0, 200, 9);
        brush.Relief(4, 2.6f, brush.LayerOf("brass", bar));
    }

    /// <summary>Draws two round steps of lit stone with a golden ring.</summary>
    static void Pedestal(SkinBrush brush)
    {
        // The lower step and its joints must come first, since the upper step covers part of them.
        Step(brush, y: 80, radiusX: 184, radiusY: 44, height: 24, middle: 0xFF8791CC, rim: 0xFF474E86, side: 0xFF666EA8, sideDark: 0xFF20244A);
        Joints(brush, 80, 184, 44, 23, count: 5, angleStep: .27f);
        Step(brush, 50, 146, 34, 20, 0xFFD9E4FF, 0xFF7F8AC8, 0xFF98A2DA, 0xFF353A6C);
        Joints(brush, 50, 146, 34, 19, 4, .3f);
        // The darker, wider ring lies one unit lower and shows as an edge around the golden one.
        brush.Line(Oval(190, 51, 118, 26), 0xFF8A5128, 7);
        brush.Line(Oval(190, 50, 118, 26), 0xFFFFD66E, 4);
        var studs = KeepAlive(new SKPath());
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            studs.AddPath(Oval(190 + cos * 96, 50 + sin * 21, 4.5f, 2.2f));
        }
        brush.Fill(studs, 0xFFFFE9A6);
    }

    static void Step(SkinBrush brush, float y, float radiusX, float radiusY, float height, uint middle, uint rim, uint side, uint sideDark)
    {
        SKPath top = Oval(190, y, radiusX, radiusY), wall = Oval(190, y + height, radiusX, radiusY);
        // The wall is the top oval's outline moved down by the height, joined with a rectangle
        // that fills the space between the two ovals.
        wall = KeepAlive(wall.Op(Rectangle(190 - radiusX, y, 2 * radiusX, height), SKPathOp.Union));
        brush.Line(wall, Ink, 6);
        brush.Line(top, Ink, 6);
        brush.Canvas.Save();
        // FillAcross paints a rectangle, so the clip gives it the shape of the wall. It must be
        // undone before the top is painted, whose upper half lies outside the wall.
        brush.Canvas.ClipPath(wall, antialias: true);
        brush.FillAcross(new(190 - radiusX, y - radiusY, 190 + radiusX, y + height + radiusY), (0, sideDark), (.35f, side), (.55f, side), (1, sideDark));
        brush.Canvas.Restore();
        brush.Radiate(top, 190, y, radiusX, middle, rim);
        brush.Line(Oval(190, y, radiusX - 1.5f, radiusY - 1.5f), SKColors.White.WithAlpha(90), 2);
    }

    static void Joints(SkinBrush brush, float y, float radiusX, float radiusY, float height, int count, float angleStep)
    {
        // Draws 2 * count + 1 joints, spread evenly to both sides of the front. Keep count *
        // angleStep below a quarter turn, about 1.57, or joints land on the hidden back; 5 * .27
        // is 1.35.
        for (int i = -count; i <= count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * angleStep);
            // For the lower step, i = 0 gives a line at x 190 from y 125 to 147, just inside the
            // wall's end at 148.
            brush.Line(190 + radiusX * sin, y + radiusY * cos + 1, 190 + radiusX * sin, y + radiusY * cos + height, new(16, 12, 30, 115), 2);
        }
    }
}
