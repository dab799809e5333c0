/*
 * Turns pictures into quads whose corners pile up in one array until Flush draws them and sets the
 * count back to zero. A picture must be on the atlas before its corners are made, since they store
 * its position there, in pixels. Stretched and plain pictures go through Rectangle, which clips
 * upright ones itself; turned ones and pie slices go through Polygon, which can clip slanted
 * edges. SetTurn leaves its turn and mirroring in fields, which hold for all later rectangles
 * until it is called again.
 */
using System.Numerics;

namespace Gloamhold.Engine;

public sealed partial class Pen
{
    readonly Picture _white = Picture.Paint(4, 4, canvas => canvas.Clear(SkiaSharp.SKColors.White)); // for boxes in one colour

    PenVertex[] _corners = new PenVertex[4096]; // four per quad
    /// <summary>
    /// Counts corners, not quads, so it is a multiple of four.
    /// </summary>
    int _count;

    // How the current picture is turned about its middle, and whether it is mirrored.
    Vector2 _turnCentre;
    float _cos = 1, _sin;
    bool _mirrored;

    /// <summary>Makes sure that a picture is on the texture. If that is full, draws all collected shapes first and clears it. Returns false if the picture is too large.</summary>
    bool EnsurePlaced(Picture picture)
    {
        if (_atlas.Place(picture))
            return true;
        // The collected corners point at places on the texture, so they must be drawn before it is
        // cleared; otherwise they would show whatever is placed there next.
        Flush();
        _atlas.Clear();
        return _atlas.Place(picture);
    }

    static uint Premultiply(Colour colour, Look look = Look.Plain)
    {
        uint alpha = colour.A;
        uint rgb = Part(colour.R) | Part(colour.G) << 8 | Part(colour.B) << 16;
        return look.HasFlag(Look.Glow) ? rgb : rgb | alpha << 24; // without alpha, a premultiplied colour is added to what is there

        // Adding 127 rounds to the nearest whole number: 255 at alpha 128 gives 32767 / 255 = 128,
        // and full alpha leaves the part unchanged.
        uint Part(byte part) => (part * alpha + 127) / 255;
    }

    void SetTurn(Box place, float degrees, Look look)
    {
        _turnCentre = place.Centre;
        // No turn gives exactly 0 and 1, which Rectangle compares with to take its upright path.
        _mirrored = look.HasFlag(Look.Mirrored);
        (_sin, _cos) = degrees == 0 ? (0, 1) : MathF.SinCos(degrees * MathF.PI / 180);
    }

    /// <summary>Draws a picture over a box: its borders keep their size, the rest stretches.</summary>
    void Stretch(Picture picture, Box place, float scale, uint tone)
    {
        Edges outset = picture.Outset, slices = picture.Slices;
        // The Top of a box is its edge with the greater y, so on the screen it is the lower one.
        // Rounding the edges rather than the size lets boxes that share an edge meet without a
        // gap.
        float x = MathF.Round(place.X), y = MathF.Round(place.Y), right = MathF.Round(place.Right), bottom = MathF.Round(place.Top);
        (x, y) = (x - outset.Left * scale, y - outset.Top * scale);
        float width = right + outset.Right * scale - x, height = bottom + outset.Bottom * scale - y;
        if (slices == default)
        {
            Piece(picture, x, y, width, height, tone, tone);
            return;
        }
        // Borders shrink when the box is too small for both: slices of 20 and 20 at scale 1 in a
        // width of 30 give a factor of .75, so each takes 15 and the middle is empty. The 1
        // prevents a division by zero when one direction has no borders.
        float across = MathF.Min(scale, width / MathF.Max(1, slices.Left + slices.Right)), down = MathF.Min(scale, height / MathF.Max(1, slices.Top + slices.Bottom));
        Span<float> xs = [x, x + slices.Left * across, x + width - slices.Right * across, x + width];
        Span<float> ys = [y, y + slices.Top * down, y + height - slices.Bottom * down, y + height];
        Span<float> us = [picture.X, picture.X + slices.Left, picture.X + picture.Width - slices.Right, picture.X + picture.Width];
        Span<float> vs = [picture.Y, picture.Y + slices.Top, picture.Y + picture.Height - slices.Bottom, picture.Y + picture.Height];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                Rectangle(xs[column], ys[row], xs[column + 1], ys[row + 1], us[column], vs[row], us[column + 1], vs[row + 1], tone, tone);
    }

    void Piece(Picture picture, float x, float y, float width, float height, uint topColour, uint bottomColour) =>
        Rectangle(x, y, x + width, y + height, picture.X, picture.Y, picture.X + picture.Width, picture.Y + picture.Height, topColour, bottomColour);

    void Rectangle(float x, float y, float right, float bottom, float u, float v, float uRight, float vBottom, uint topColour, uint bottomColour)
    {
        // Also drops the empty middle pieces from Stretch, and keeps the divisions below from
        // dividing by zero.
        if (right <= x || bottom <= y)
            return;
        // Reflects the edges about the centre: with the centre at 100, 110 to 130 becomes 70 to
        // 90. Left and right trade places, so x stays below right and only the texture runs
        // backwards.
        if (_mirrored)
            (x, right, u, uRight) = (2 * _turnCentre.X - right, 2 * _turnCentre.X - x, uRight, u);
        if (_sin != 0 || _cos != 1)
        {
            Polygon([Turned(x, y, u, v, topColour), Turned(x, bottom, u, vBottom, bottomColour), Turned(right, bottom, uRight, vBottom, bottomColour), Turned(right, y, uRight, v, topColour)]);
            return;
        }
        float clipX = Clip.X, clipY = Clip.Y, clipRight = Clip.Right, clipBottom = Clip.Top;
        if (right <= clipX || x >= clipRight || bottom <= clipY || y >= clipBottom)
            return;
        // Texture pixels per unit, taken before any edge moves. When mirrored, perX is negative,
        // and the cuts below still come out right.
        float perX = (uRight - u) / (right - x), perY = (vBottom - v) / (bottom - y);
        if (y < clipY || bottom > clipBottom)
        {
            // The colours at the new edges are mixed so that a gradient doesn't shift when cut:
            // with 10 of 40 units cut off the top, the top colour moves a quarter of the way to
            // the bottom one.
            float cutTop = MathF.Max(0, clipY - y), cutBottom = MathF.Max(0, bottom - clipBottom), height = bottom - y;
            (topColour, bottomColour) = (PenVertex.Mix(topColour, bottomColour, cutTop / height), PenVertex.Mix(bottomColour, topColour, cutBottom / height));
            (y, bottom, v, vBottom) = (y + cutTop, bottom - cutBottom, v + cutTop * perY, vBottom - cutBottom * perY);
        }
        if (x < clipX || right > clipRight)
        {
            float cutLeft = MathF.Max(0, clipX - x), cutRight = MathF.Max(0, right - clipRight);
            (x, right, u, uRight) = (x + cutLeft, right - cutRight, u + cutLeft * perX, uRight - cutRight * perX);
        }
        Add(new(x, y, u, v, topColour), new(x, bottom, u, vBottom, bottomColour), new(right, bottom, uRight, vBottom, bottomColour), new(right, y, uRight, v, topColour));
    }

    PenVertex Turned(float x, float y, float u, float v, uint colour)
    {
        float dx = x - _turnCentre.X, dy = y - _turnCentre.Y;
        return new(_turnCentre.X + dx * _cos - dy * _sin, _turnCentre.Y + dx * _sin + dy * _cos, u, v, colour);
    }

    /// <summary>Draws a slice of a picture, clockwise from an angle to the top. The angle is a share of a full turn, .25 on the right.</summary>
    void AddPieSlice(Picture picture, Box place, float from, uint tone)
    {
        Span<PenVertex> triangle = stackalloc PenVertex[3];
        triangle[0] = new(place.Centre.X, place.Centre.Y, picture.X + picture.Width / 2f, picture.Y + picture.Height / 2f, tone);
        while (from < 1)
        {
            // Stops at the next corner of the picture, so that each triangle's outer side lies on
            // one straight edge. From 0 this gives .125, then .375, .625, .875 and at last 1. The
            // extra .0001 keeps a start right at a corner from yielding that corner again, which
            // would loop forever.
            float next = MathF.Min(1, (MathF.Floor(from * 4 + .5001f) + .5f) / 4); // the picture's corners lie at 1/8, 3/8, 5/8 and 7/8 of a turn
            triangle[1] = Rim(next);
            triangle[2] = Rim(from);
            Polygon(triangle);
            from = next;
        }

        PenVertex Rim(float part)
        {
            var (x, y) = MathF.SinCos(part * MathF.Tau);
            // Stretches the direction until it meets the edge of a unit square: an eighth of a
            // turn has x and y of about .707, so reach is about .707 and the point is the top
            // right corner.
            float reach = .5f / MathF.Max(MathF.Abs(x), MathF.Abs(y));
            (x, y) = (.5f + x * reach, .5f - y * reach);
            return new(place.X + x * place.Width, place.Y + y * place.Height, picture.X + x * picture.Width, picture.Y + y * picture.Height, tone);
        }
    }

    /// <summary>Adds a convex shape, cut off at the edges of <see cref="Clip"/>.</summary>
    void Polygon(ReadOnlySpan<PenVertex> shape)
    {
        // Cutting a convex shape along a straight line adds at most one corner, so four sides need
        // room for four more.
        Span<PenVertex> cut = stackalloc PenVertex[shape.Length + 4], rest = stackalloc PenVertex[shape.Length + 4];
        shape.CopyTo(cut);
        int count = shape.Length;
        for (int side = 0; side < 4 && count > 0; side++)
        {
            int kept = 0;
            for (int i = 0; i < count; i++)
            {
                ref readonly var a = ref cut[i];
                ref readonly var b = ref cut[(i + 1) % count];
                float inA = DistanceInside(a, side), inB = DistanceInside(b, side);
                if (inA >= 0)
                    rest[kept++] = a;
                // The edge crosses the clip line here. With distances of 6 and -2 the new corner
                // lies 6 / 8 = .75 of the way from a to b.
                if (inA >= 0 != inB >= 0)
                    rest[kept++] = PenVertex.Lerp(a, b, inA / (inA - inB));
            }
            rest[..kept].CopyTo(cut);
            count = kept;
        }
        // Five corners give the quads 0, 1, 2, 3 and 0, 3, 4, 4. Fewer than three give none.
        for (int i = 1; i + 1 < count; i += 2) // a fan of quads around the first corner; the last one can be a triangle
            Add(cut[0], cut[i], cut[i + 1], cut[Math.Min(i + 2, count - 1)]);
    }

    float DistanceInside(in PenVertex corner, int side) => side switch
    {
        0 => corner.X - Clip.X,
        1 => Clip.Right - corner.X,
        2 => corner.Y - Clip.Y,
        _ => Clip.Top - corner.Y,
    };

    void Add(in PenVertex a, in PenVertex b, in PenVertex c, in PenVertex d)
    {
        // Checking once for four corners is enough, because the length starts as a multiple of
        // four and only doubles.
        if (_count == _corners.Length)
            Array.Resize(ref _corners, _count * 2);
        _corners[_count++] = a;
        _corners[_count++] = b;
        _corners[_count++] = c;
        _corners[_count++] = d;
    }
}
