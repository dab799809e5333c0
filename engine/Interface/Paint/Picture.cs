using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>A painted picture: its pixels, how it stretches, and its place on the texture.</summary>
sealed class Picture(int width, int height, uint[] pixels)
{
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Red in the lowest byte, alpha in the highest, premultiplied.</summary>
    public uint[] Pixels { get; } = pixels;

    /// <summary>The pixels per canvas unit for which the picture was painted.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>The borders in pixels that keep their size when the picture is stretched. If all are 0, it stretches as a whole.</summary>
    public Edges Slices { get; init; }

    /// <summary>The pixels by which outline and shadow reach beyond the picture's box.</summary>
    public Edges Outset { get; init; }

    // The place on the texture, valid until that is cleared.
    public int X { get; set; }
    public int Y { get; set; }
    public int AtlasVersion { get; set; } = -1;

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

    /// <summary>Reads a picture file. Returns null if the data is not a picture.</summary>
    /// <param name="size">The side in pixels of the square into which the picture is fitted; 0 keeps its size.</param>
    public static Picture? Read(byte[] data, int size = 0)
    {
        var bitmap = SKBitmap.Decode(data);
        if (bitmap is null)
            return null;
        while (size > 0 && Math.Max(bitmap.Width, bitmap.Height) >= size * 2) // shrunk by halves, the picture stays smooth and sharp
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

    /// <summary>Draws the picture on another one, pixel by pixel.</summary>
    public unsafe void DrawOn(SKCanvas canvas)
    {
        fixed (uint* start = Pixels)
        {
            using var image = SKImage.FromPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)start, Width * 4);
            canvas.DrawImage(image, 0, 0);
        }
    }

    /// <summary>Returns the picture in grey, with a touch of blue.</summary>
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
