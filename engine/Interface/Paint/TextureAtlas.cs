using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>The texture with all pictures of the interface. A picture gets its place when it is first drawn, and is uploaded before the next draw call.</summary>
/// <param name="width">The width in pixels. The height starts at a quarter of it and can grow to the same.</param>
sealed class TextureAtlas(int width) : IDisposable
{
    Skyline _skyline = new(width, width / 4);
    readonly List<Picture> _waiting = [];
    uint[] _copy = [];
    int _version; // grows with each clearing; pictures with a lower number have lost their place

    public int Width { get; } = width;
    public int Height { get; private set; } = width / 4;
    public uint Texture { get; private set; }

    /// <summary>Gives a picture a place, unless it has one.</summary>
    /// <returns>False if the texture is full.</returns>
    public bool Place(Picture picture)
    {
        if (picture.AtlasVersion == _version)
            return true;
        if (!_skyline.Place(picture.Width + 2, picture.Height + 2, out int x, out int y))
            return false;
        (picture.X, picture.Y, picture.AtlasVersion) = (x + 1, y + 1, _version);
        _waiting.Add(picture);
        return true;
    }

    /// <summary>Removes all pictures. Doubles the height, unless the texture is already a square.</summary>
    public void Clear()
    {
        if (Height < Width)
        {
            Dispose();
            Height *= 2;
        }
        _skyline = new(Width, Height);
        _waiting.Clear();
        _version++;
    }

    public unsafe void Upload()
    {
        if (Texture == 0)
            CreateTexture();
        foreach (var picture in _waiting)
        {
            int width = picture.Width + 2, height = picture.Height + 2;
            if (_copy.Length < width * height)
                _copy = new uint[width * height];
            CopyWithBorder(picture, _copy);
            fixed (uint* pixels = _copy)
                Rlgl.UpdateTexture(Texture, picture.X - 1, picture.Y - 1, width, height, PixelFormat.UncompressedR8G8B8A8, pixels);
        }
        _waiting.Clear();
    }

    public void Dispose()
    {
        if (Texture != 0)
            Rlgl.UnloadTexture(Texture);
        Texture = 0;
    }

    unsafe void CreateTexture()
    {
        const int Linear = 0x2601, Clamp = 0x812F, MinFilter = 0x2801, MagFilter = 0x2800, WrapAcross = 0x2802, WrapDown = 0x2803;
        Texture = Rlgl.LoadTexture(null, Width, Height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Texture, MinFilter, Linear);
        Rlgl.TextureParameters(Texture, MagFilter, Linear);
        Rlgl.TextureParameters(Texture, WrapAcross, Clamp);
        Rlgl.TextureParameters(Texture, WrapDown, Clamp);
    }

    /// <summary>Copies a picture with its border repeated outward, so that it does not mix with its neighbours when it is stretched.</summary>
    static void CopyWithBorder(Picture picture, Span<uint> copy)
    {
        int width = picture.Width, height = picture.Height;
        for (int y = 0; y < height + 2; y++)
        {
            var from = picture.Pixels.AsSpan(Math.Clamp(y - 1, 0, height - 1) * width, width);
            var to = copy.Slice(y * (width + 2), width + 2);
            from.CopyTo(to[1..]);
            to[0] = from[0];
            to[^1] = from[^1];
        }
    }
}
