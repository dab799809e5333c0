/*
 * Registers a wheel of equal fields and its hand. Fields, spokes and pegs all get their positions
 * from one helper that turns a place number and a radius into a point, where whole numbers are the
 * middles of fields and halves the borders between them. The wheel is painted from the ground up,
 * and the metal rings come last to hide the ends of what lies below.
 */
using SkiaSharp;
using static Gloamhold.Engine.SkinBrush;

namespace Gloamhold.Engine;

/// <summary>A wheel with ten fields, the first one on top, and the hand that turns on it.</summary>
static class SkinWheel
{
    const int Places = 10;
    const float Middle = 300, RimRadius = 296, FieldRadius = 268, HubRadius = 92;

    public static void Add(SkinBook book)
    {
        book.Add("wheel", width: 600, height: 600, outset: 8, Wheel);
        book.Add("hand", 90, 330, 6, Hand);
    }

    static void Wheel(SkinBrush brush)
    {
        brush.Shadow(Disc(Middle, Middle, RimRadius), offsetY: 8, blur: 8, strength: 190);
        SKColor[][] colours = [[0xFF5A3AA8, 0xFF3A2478, 0xFF241650], [0xFF3A4CA6, 0xFF27337A, 0xFF181E4E]];
        for (int place = 0; place < Places; place++)
        {
            // The wedge reaches well past the disc, so that the disc alone shapes its outer edge.
            // The 4 extra units disappear under the golden rim, which starts at FieldRadius.
            var piece = Within(Shape((Middle, Middle), At(place - .5f, RimRadius * 1.1f), At(place, RimRadius * 1.2f), At(place + .5f, RimRadius * 1.1f)), Disc(Middle, Middle, FieldRadius + 4));
            brush.Radiate(piece, Middle, Middle, FieldRadius, place == 0 ? [0xFFFFD470, 0xFFC8742A, 0xFF6A2A2C] : colours[place % 2]);
        }
        brush.InnerEdge(Disc(Middle, Middle, FieldRadius), new(6, 3, 24, 200), offsetY: 6, blur: 10);
        var spokes = KeepAlive(new SKPath());
        var pegs = KeepAlive(new SKPath());
        for (int place = 0; place < Places; place++)
        {
            var (from, to) = (At(place + .5f, HubRadius), At(place + .5f, FieldRadius + 2));
            // This is the offset at right angles to the spoke, half its width of 4.8. For place 2
            // the turn is 90 degrees and the spoke points right, so across is 0 and down is 2.4.
            float turn = (place + .5f) * MathF.Tau / Places, across = MathF.Cos(turn) * 2.4f, down = MathF.Sin(turn) * 2.4f;
            spokes.AddPath(Shape((from.X - across, from.Y - down), (to.X - across, to.Y - down), (to.X + across, to.Y + down), (from.X + across, from.Y + down)));
            var peg = At(place + .5f, (RimRadius + FieldRadius) / 2);
            pegs.AddCircle(peg.X, peg.Y, 8);
        }
        brush.Relief(bevel: 2.4f, outlineWidth: 2, brush.LayerOf("brass", spokes));
        // Covers the inner ends of the spokes, so it must follow them.
        brush.Fill(Disc(Middle, Middle, HubRadius), 0xFF1A1238);
        brush.Relief(6, 3, brush.LayerOf("gold", Without(Disc(Middle, Middle, RimRadius), Disc(Middle, Middle, FieldRadius))), brush.LayerOf("gold", Without(Disc(Middle, Middle, HubRadius), Disc(Middle, Middle, HubRadius - 9))), brush.LayerOf("diamond", pegs));
    }

    /// <summary>Draws the hand, which points up and turns about its middle.</summary>
    static void Hand(SkinBrush brush)
    {
        // The outline mirrors about x 45, and the discs sit at (45, 165), the middle of the 90 by
        // 330 box, so the hand turns about its hub.
        var arrow = Shape((45, 4), (66, 52), (52, 46), (55, 165), (62, 232), (45, 218), (28, 232), (35, 165), (38, 46), (24, 52));
        brush.Shadow(arrow, 5, 5, 170);
        brush.Relief(5, 3, brush.LayerOf("gold", arrow), brush.LayerOf("gold", Disc(45, 165, 34)), brush.LayerOf("amethyst", Disc(45, 165, 17)));
    }

    /// <summary>
    /// Place 0 is on top and places run clockwise; the cosine is subtracted because y grows
    /// downward. Place 2.5 with radius 268 gives (568, 300).
    /// </summary>
    static (float X, float Y) At(float place, float radius)
    {
        var (sin, cos) = MathF.SinCos(place * MathF.Tau / Places);
        return (Middle + sin * radius, Middle - cos * radius);
    }
}
