using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>A painted picture: its pixels, how it stretches, and where it stands on the page.</summary>
sealed class Picture(int width, int height, uint[] pixels)
{
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Red in the lowest byte, alpha in the highest, premultiplied.</summary>
    public uint[] Pixels { get; } = pixels;

    /// <summary>The pixels a canvas unit it was painted for.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>The borders that keep their size when it is stretched, in pixels. All 0: it stretches as a whole.</summary>
    public Edges Slices { get; init; }

    /// <summary>How far outline and shadow reach beyond its box, in pixels.</summary>
    public Edges Outset { get; init; }

    // Its place on the page, as long as the page has not been cleared since.
    public int X { get; set; }
    public int Y { get; set; }
    public int Filling { get; set; } = -1;

    public static unsafe Picture Paint(int width, int height, Action<SKCanvas> draw)
    {
        uint[] pixels = new uint[width * height];
        fixed (uint* start = pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)start, width * 4);
            draw(surface.Canvas);
        }
        return new(width, height, pixels);
    }

    /// <summary>Reads a picture file; null if it is none.</summary>
    /// <param name="size">Fits it into a square of so many pixels; 0 leaves it as it is.</param>
    public static Picture? Read(byte[] data, int size = 0)
    {
        var bitmap = SKBitmap.Decode(data);
        if (bitmap is null)
            return null;
        while (size > 0 && Math.Max(bitmap.Width, bitmap.Height) >= size * 2) // by halves it stays both smooth and sharp
        {
            using var whole = bitmap;
            bitmap = whole.Resize(new SKSizeI(Math.Max(1, whole.Width / 2), Math.Max(1, whole.Height / 2)), new SKSamplingOptions(SKFilterMode.Linear));
        }
        using var image = SKImage.FromBitmap(bitmap);
        bitmap.Dispose();
        float scale = size > 0 ? size / (float)Math.Max(image.Width, image.Height) : 1;
        float width = image.Width * scale, height = image.Height * scale;
        int across = size > 0 ? size : image.Width, down = size > 0 ? size : image.Height;
        var place = SKRect.Create((across - width) / 2, (down - height) / 2, width, height);
        return Paint(across, down, canvas => canvas.DrawImage(image, place, new SKSamplingOptions(SKCubicResampler.Mitchell)));
    }

    /// <summary>Draws it on another one, pixel by pixel.</summary>
    public unsafe void DrawOn(SKCanvas canvas)
    {
        fixed (uint* start = Pixels)
        {
            using var image = SKImage.FromPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)start, Width * 4);
            canvas.DrawImage(image, 0, 0);
        }
    }

    /// <summary>The same picture without its colours, a little cool.</summary>
    public Picture Grey()
    {
        uint[] grey = new uint[Pixels.Length];
        for (int i = 0; i < grey.Length; i++)
        {
            uint pixel = Pixels[i];
            float light = (pixel & 255) * .3f + (pixel >> 8 & 255) * .55f + (pixel >> 16 & 255) * .15f;
            grey[i] = pixel & 0xFF000000 | (uint)(light * .92f) << 16 | (uint)(light * .82f) << 8 | (uint)(light * .8f);
        }
        return new(Width, Height, grey) { Scale = Scale, Slices = Slices, Outset = Outset };
    }
}
