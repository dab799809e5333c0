/*
 * Draws each effect picture by formula into its own cell of a square grid, one brightness byte per
 * pixel. The painting loop turns a pixel into a picture number and a point relative to the cell's
 * centre, and a shape formula gives the brightness there. EffectBrush asks for the same cell's
 * texture coordinates for the quads it adds. Both directions rest on the numeric order of
 * EffectPicture and on the same grid constants, so they must change together.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Paints the pictures of all effects into one grey texture, so that one call can draw any mix of them.</summary>
static class EffectAtlas
{
    public const int Size = 1024;
    /// <summary>
    /// Four by four gives 16 cells; a picture numbered 16 or higher would lie below the texture.
    /// </summary>
    const int Cell = 256, PicturesPerRow = Size / Cell;
    const int Margin = 8; // pixels; keeps neighbours apart when the texture is drawn at a smaller size

    /// <summary>Returns the texture coordinates of a picture's corners, from 0 to 1.</summary>
    public static (Vector2 From, Vector2 To) Place(EffectPicture picture)
    {
        // Ring is number 7, so it gets column 3, row 1, and its cell begins at pixel (768, 256).
        var corner = new Vector2((int)picture % PicturesPerRow, (int)picture / PicturesPerRow) * Cell;
        return ((corner + new Vector2(Margin)) / Size, (corner + new Vector2(Cell - Margin)) / Size);
    }

    public static byte[] Paint()
    {
        var pixels = new byte[Size * Size];
        const float Half = Cell / 2f - Margin;
        // Rows can run in parallel without a lock because each writes only its own pixels and the
        // formulas share no state.
        Parallel.For(0, Size, row =>
        {
            for (int column = 0; column < Size; column++)
            {
                var picture = (EffectPicture)(row / Cell * PicturesPerRow + column / Cell);
                // The margin lies beyond 1: the first pixel of a cell has x = -127.5 / 120, about
                // -1.06. Formulas must therefore cope with points outside the picture, for example
                // by clamping before a root or a fractional power, which would give NaN for a
                // negative number.
                float x = (column % Cell + .5f - Cell / 2) / Half, y = (row % Cell + .5f - Cell / 2) / Half;
                // Formulas may leave the range 0 to 1, as Dot does on purpose: its factor 14
                // leaves a soft rim of only 1/14 of the radius.
                pixels[row * Size + column] = (byte)(Math.Clamp(Shade(picture, x, y), 0, 1) * 255 + .5f);
            }
        });
        return pixels;
    }

    // Returns the brightness of a point. X goes right and y down from the centre; the edges of the picture are at 1.
    static float Shade(EffectPicture picture, float x, float y)
    {
        float r = MathF.Sqrt(x * x + y * y), inner = MathF.Max(0, 1 - r);
        return picture switch
        {
            EffectPicture.Glow => inner * inner * (.35f + .65f * inner * inner),
            EffectPicture.Spark => inner * inner * inner * 1.2f + MathF.Max(0, 1 - MathF.Abs(x * y) * 60 - r) * .9f,
            EffectPicture.Dot => (1 - r) * 14,
            EffectPicture.Puff => Puff(x, y),
            EffectPicture.Blob => Smooth(inner * 1.5f),
            EffectPicture.Star => Star(x, y, r),
            EffectPicture.Beam => MathF.Pow(MathF.Max(0, 1 - MathF.Abs(x)), 1.5f) * MathF.Pow(Math.Clamp((y + 1) / 2, 0, 1), 1.6f) * Smooth((1 - y) * 5),
            EffectPicture.Ring => Ring(x, y, r),
            EffectPicture.Swirl => Swirl(x, y, r),
            EffectPicture.Burst => Burst(x, y, r),
            EffectPicture.Vignette => Smooth((r * .95f - .55f) / .75f),
            EffectPicture.Flame => Flame(x, y),
            EffectPicture.Shard => (1 - MathF.Abs(x) * 2.6f - MathF.Abs(y)) * 12,
            _ => 1,
        };
    }

    static float Smooth(float value)
    {
        value = Math.Clamp(value, 0, 1);
        return value * value * (3 - 2 * value);
    }

    static float Puff(float x, float y)
    {
        // Overlapping balls merge because the brightest wins; the factor 5 makes each full .2
        // inside its rim.
        ReadOnlySpan<(float X, float Y, float Radius)> balls = [(0, .1f, .55f), (-.4f, .25f, .38f), (.42f, .2f, .4f), (.12f, -.2f, .42f), (-.2f, -.1f, .4f)];
        float most = 0;
        foreach (var ball in balls)
            most = MathF.Max(most, (ball.Radius - MathF.Sqrt((x - ball.X) * (x - ball.X) + (y - ball.Y) * (y - ball.Y))) * 5);
        return most;
    }

    // Four thin rays.
    static float Star(float x, float y, float r)
    {
        float cross = MathF.Min(MathF.Abs(x), MathF.Abs(y));
        return MathF.Max(0, 1 - r) * MathF.Max(0, 1 - cross * 14) + MathF.Pow(MathF.Max(0, 1 - r * 2.4f), 2);
    }

    // Two circles, four marks, and a weak fill that fades towards the centre.
    static float Ring(float x, float y, float r)
    {
        // Is 1 on the axes and 0 on the diagonals, so the outer circle has its gaps, and the marks
        // sit, on the diagonals. Adding 8 keeps the remainder from being negative.
        float quarter = MathF.Abs((MathF.Atan2(y, x) / MathF.Tau * 4 + 8) % 1 - .5f) * 2;
        float shade = Band(.78f, .87f, 60);
        if (quarter > .35f)
            shade = MathF.Max(shade, Band(.9f, .96f, 60));
        shade = MathF.Max(shade, Band(.6f, .78f, 40) * Math.Clamp((.12f - quarter) * 30, 0, 1) * .9f);
        return r < .8f ? MathF.Max(shade, Math.Clamp((r - .25f) / .55f, 0, 1) * .38f) : shade;

        float Band(float from, float to, float sharp) => Math.Clamp((r - from) * sharp, 0, 1) * Math.Clamp((to - r) * sharp, 0, 1);
    }

    static float Swirl(float x, float y, float r)
    {
        // A whole number of arms, here 3, hides the jump of Atan2 from pi to -pi; the logarithm
        // winds them, and .04 keeps it finite at the centre.
        float arms = MathF.Pow(.5f + .5f * MathF.Sin(MathF.Atan2(y, x) * 3 + MathF.Log(r + .04f) * 7), 1.6f);
        float core = MathF.Max(0, 1 - r * 2.2f);
        return (arms * (.35f + .65f * r) + core * core * 1.6f + .18f) * Math.Clamp((1 - r) * 6, 0, 1);
    }

    // Long and short spikes.
    static float Burst(float x, float y, float r)
    {
        float angle = MathF.Atan2(y, x);
        // Eight spikes of one kind and five of the other; Abs hides the sign change of the 2.5
        // term at the Atan2 jump.
        float reach = .16f + .5f * MathF.Pow(MathF.Abs(MathF.Sin(angle * 4 + .5f)), 7) + .34f * MathF.Pow(MathF.Abs(MathF.Sin(angle * 2.5f + 1)), 9);
        return (reach - r) / MathF.Max(.04f, reach * .5f);
    }

    static float Flame(float x, float y)
    {
        // Height runs from 0 at the bottom to 1 at the tip, and the width is zero at both ends.
        float height = (1 - y) / 2, wide = .62f * MathF.Sqrt(MathF.Max(0, height)) * MathF.Pow(MathF.Max(0, 1 - height), .8f) * 1.9f;
        return Smooth((wide - MathF.Abs(x)) * 3) * (1 - height * .5f);
    }
}
