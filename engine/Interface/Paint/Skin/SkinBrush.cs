using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>Paints a part of the skin in canvas units. Colours are 0xAARRGGBB.</summary>
sealed class SkinBrush(SKCanvas canvas, int width, int height, float scale, float outset, Mood mood) : IDisposable
{
    [ThreadStatic] static Stack<SKObject>? _kept;

    /// <summary>The colour of all outlines.</summary>
    public const uint Ink = 0xFF100C1E;

    public SKCanvas Canvas => canvas;

    /// <summary>Converts a colour of the default scheme to that of the window.</summary>
    public uint InMood(uint colour) => (uint)mood.Recolour(colour);

    /// <summary>Keeps a shape, a gradient or a blur until the part is painted. Skia uses them without a reference, so they could be garbage-collected too early.</summary>
    public static T KeepAlive<T>(T made) where T : SKObject
    {
        (_kept ??= []).Push(made);
        return made;
    }

    /// <summary>Frees everything that was kept for the part.</summary>
    public void Dispose()
    {
        while (_kept?.TryPop(out var made) == true)
            made.Dispose();
    }

    /// <summary>Returns the outline that most parts share: a rectangle with its corners cut at 45 degrees and then rounded.</summary>
    public static SKPath CutBox(float x, float y, float width, float height, float cut, float radius)
    {
        float right = x + width, bottom = y + height;
        SKPoint[] corners =
        [
            new(x + cut, y), new(right - cut, y), new(right, y + cut), new(right, bottom - cut),
            new(right - cut, bottom), new(x + cut, bottom), new(x, bottom - cut), new(x, y + cut),
        ];
        var path = KeepAlive(new SKPath());
        path.MoveTo((corners[0].X + corners[1].X) / 2, y);
        for (int i = 0; i < 8; i++)
            path.ArcTo(corners[(i + 1) % 8], corners[(i + 2) % 8], radius);
        path.Close();
        return path;
    }

    /// <summary>Returns the same outline, smaller by a border.</summary>
    public static SKPath CutBox(float width, float height, float border, float cut, float radius) =>
        CutBox(border, border, width - 2 * border, height - 2 * border, cut, radius);

    public static SKPath Shape(params ReadOnlySpan<(float X, float Y)> corners)
    {
        var path = KeepAlive(new SKPath());
        path.MoveTo(corners[0].X, corners[0].Y);
        foreach (var (x, y) in corners[1..])
            path.LineTo(x, y);
        path.Close();
        return path;
    }

    /// <summary>Returns a shape for the upper left corner with its mirror images for the other three.</summary>
    public static SKPath Corners(SKPath corner, float width, float height)
    {
        var all = KeepAlive(new SKPath());
        for (int i = 0; i < 4; i++)
        {
            var matrix = SKMatrix.CreateScaleTranslation(i % 2 == 0 ? 1 : -1, i < 2 ? 1 : -1, i % 2 == 0 ? 0 : width, i < 2 ? 0 : height);
            all.AddPath(corner, in matrix);
        }
        return all;
    }

    public static SKPath Diamond(float x, float y, float radius) => Shape((x, y - radius), (x + radius, y), (x, y + radius), (x - radius, y));

    public static SKPath Rectangle(float x, float y, float width, float height)
    {
        var path = KeepAlive(new SKPath());
        path.AddRect(new(x, y, x + width, y + height));
        return path;
    }

    public static SKPath Oval(float x, float y, float radiusX, float radiusY)
    {
        var path = KeepAlive(new SKPath());
        path.AddOval(new(x - radiusX, y - radiusY, x + radiusX, y + radiusY));
        return path;
    }

    public static SKPath Disc(float x, float y, float radius) => Oval(x, y, radius, radius);

    public static SKPath Without(SKPath shape, SKPath hole) => KeepAlive(shape.Op(hole, SKPathOp.Difference));

    public static SKPath Within(SKPath shape, SKPath border) => KeepAlive(shape.Op(border, SKPathOp.Intersect));

    public void Fill(SKPath path, SKColor colour) => Draw(path, new() { Color = colour });

    /// <summary>Fills a shape with colours that change from one height to another.</summary>
    public void Fill(SKPath path, float top, float bottom, params SKColor[] colours) =>
        Draw(path, new() { Shader = KeepAlive(SKShader.CreateLinearGradient(new(0, top), new(0, bottom), colours, SKShaderTileMode.Clamp)) });

    /// <summary>Fills a shape with colours that change outward from a point.</summary>
    public void Radiate(SKPath path, float x, float y, float radius, params SKColor[] colours) =>
        Draw(path, new() { Shader = KeepAlive(SKShader.CreateRadialGradient(new(x, y), radius, colours, SKShaderTileMode.Clamp)) });

    /// <summary>Fills a box with colours that change from left to right, each with its place from 0 to 1.</summary>
    public void FillAcross(SKRect box, params (float At, SKColor Colour)[] stops)
    {
        var path = KeepAlive(new SKPath());
        path.AddRect(box);
        Draw(path, new() { Shader = KeepAlive(SKShader.CreateLinearGradient(new(box.Left, 0), new(box.Right, 0), [.. stops.Select(s => s.Colour)], [.. stops.Select(s => s.At)], SKShaderTileMode.Clamp)) });
    }

    public void Line(SKPath path, SKColor colour, float width) =>
        Draw(path, new() { Color = colour, Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round });

    public void Line(float x, float y, float toX, float toY, SKColor colour, float width)
    {
        var path = KeepAlive(new SKPath());
        path.MoveTo(x, y);
        path.LineTo(toX, toY);
        Line(path, colour, width);
    }

    /// <summary>Draws a soft shadow below a shape.</summary>
    public void Shadow(SKPath path, float offsetY, float blur, byte strength)
    {
        canvas.Save();
        canvas.Translate(0, offsetY);
        Draw(path, new() { Color = new(4, 2, 13, strength), MaskFilter = KeepAlive(SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur)) });
        canvas.Restore();
    }

    /// <summary>Draws a line of light or shade inside a shape, along its upper edge, or the lower one if <paramref name="offsetY"/> is negative.</summary>
    public void InnerEdge(SKPath path, SKColor colour, float offsetY, float blur)
    {
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        var around = KeepAlive(new SKPath());
        around.AddRect(new(-400, -400, 900, 900));
        var hole = KeepAlive(new SKPath(path));
        hole.Offset(0, offsetY);
        Draw(Without(around, hole), new() { Color = colour, MaskFilter = KeepAlive(SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur)) });
        canvas.Restore();
    }

    /// <summary>Draws the white shine on the upper part of a button.</summary>
    public void Gloss(float x, float y, float width, float height, float radius, byte topAlpha, byte bottomAlpha)
    {
        var path = KeepAlive(new SKPath());
        path.AddRoundRect(new(x, y, x + width, y + height), radius, radius);
        Fill(path, y - 4, y + height, SKColors.White.WithAlpha(topAlpha), SKColors.White.WithAlpha(bottomAlpha));
    }

    /// <summary>Paints shapes like lit metal or gems, as icons are painted.</summary>
    public void Relief(float bevel, float outlineWidth, params ReliefLayer[] layers)
    {
        int oversampling = width * height > 16000 ? 2 : 3;
        var picture = ReliefPainter.Paint(width, height, bevel * scale, outlineWidth * scale, shadow: 0, layers, oversampling);
        canvas.Save();
        canvas.ResetMatrix();
        picture.DrawOn(canvas);
        canvas.Restore();
    }

    /// <summary>Returns a shape of one material for <see cref="Relief"/>.</summary>
    public ReliefLayer LayerOf(string material, SKPath path, float bevel = 1)
    {
        return new(Draw, [Material.Of(material)]) { Open = true, Bevel = bevel };

        void Draw(SKCanvas mask)
        {
            mask.Scale(scale);
            mask.Translate(outset, outset);
            using var white = new SKPaint { IsAntialias = true, Color = SKColors.White };
            mask.DrawPath(path, white);
        }
    }

    void Draw(SKPath path, SKPaint paint)
    {
        paint.IsAntialias = true;
        paint.IsDither = true;
        canvas.DrawPath(path, paint);
        paint.Dispose();
    }
}
