using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>An offscreen picture. The world is either drawn into it, without anti-aliasing, or copied into it from the window, with anti-aliasing.</summary>
sealed unsafe partial class OffscreenPicture : IDisposable
{
    const uint ReadFramebuffer = 0x8CA8, DrawFramebuffer = 0x8CA9;
    const int ColourBuffer = 0x4000;

    Texture2D _texture;
    uint _frame, _depth;

    public void Resize(int width, int height)
    {
        if (_texture.Width == width && _texture.Height == height)
            return;
        Dispose();
        _texture = new() { Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        _texture.Id = Rlgl.LoadTexture(null, width, height, _texture.Format, 1);
        _depth = Rlgl.LoadTextureDepth(width, height, true);
        _frame = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(_frame, _texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(_frame, _depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        Raylib.SetTextureFilter(_texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(_texture, TextureWrap.Clamp);
    }

    /// <summary>Makes all further calls draw into the picture instead of the window.</summary>
    public void Open() => Rlgl.EnableFramebuffer(_frame);

    public static void Close() => Rlgl.DisableFramebuffer();

    /// <summary>Copies a part of the window. The position is its lower left corner, in pixels from that of the window.</summary>
    public void CopyFromWindow(int x, int y)
    {
        Rlgl.DisableScissorTest(); // the copy would be clipped too
        Rlgl.BindFramebuffer(ReadFramebuffer, 0);
        Rlgl.BindFramebuffer(DrawFramebuffer, _frame);
        CopyFrame(x, y, x + _texture.Width, y + _texture.Height, 0, 0, _texture.Width, _texture.Height, ColourBuffer);
        Rlgl.BindFramebuffer(ReadFramebuffer, 0);
        Rlgl.BindFramebuffer(DrawFramebuffer, 0);
    }

    /// <summary>Returns the picture, copied from the graphics card and upright. The caller has to unload it.</summary>
    public Image Download()
    {
        var image = Raylib.LoadImageFromTexture(_texture);
        Raylib.ImageFlipVertical(ref image);
        return image;
    }

    /// <summary>Draws the picture over a part of the window.</summary>
    public void Show(Box pixels)
    {
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableColorBlend();
        Raylib.DrawTexturePro(_texture, new(0, 0, _texture.Width, -_texture.Height), new(pixels.X, pixels.Y, pixels.Width, pixels.Height), default, 0, Color.White);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
    }

    public void Dispose()
    {
        if (_frame == 0)
            return;
        Rlgl.UnloadFramebuffer(_frame); // this also unloads the depth buffer
        Rlgl.UnloadTexture(_texture.Id);
        _frame = 0;
        _texture = default;
    }

    // Raylib-cs declares this function without its arguments. They are corners, not sizes.
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void CopyFrame(int fromX, int fromY, int fromRight, int fromTop, int toX, int toY, int toRight, int toTop, int parts);
}
