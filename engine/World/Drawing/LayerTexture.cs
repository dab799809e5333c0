/*
 * Mirrors the light map of one layer in a texture on the graphics card. GetTexture loads the whole
 * map if it is not the one used last, and otherwise uploads just the area that has changed. It
 * then clears the map's record of changes, so anything else that needs this record must read it
 * earlier.
 */
using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>The light map of the shown layer, as a texture on the graphics card.</summary>
sealed unsafe class LayerTexture : IDisposable
{
    readonly uint _emptyTexture;
    LayerMap? _map;
    uint _texture;
    byte[] _changedPixels = [];

    public LayerTexture()
    {
        uint seenAndDark = 0xff000000;
        _emptyTexture = Rlgl.LoadTexture(&seenAndDark, 1, 1, PixelFormat.UncompressedR8G8B8A8, 1);
    }

    /// <summary>Returns the current texture of a layer, and the scale and offset that convert world positions to texture coordinates.</summary>
    public (uint Texture, Vector4 Mapping) GetTexture(BlockLayer? layer)
    {
        // A scale of zero takes every world position to the same point of the texture, which has
        // only one pixel.
        if (layer is null)
            return (_emptyTexture, Vector4.Zero);
        if (layer.Map != _map)
            Load(layer.Map);
        else if (!_map.ChangedArea.Empty)
            Update(_map, _map.ChangedArea);
        _map!.ClearChanged();
        var corner = layer.Node.WorldPosition;
        Vector2 scale = new(1 / (layer.Width * BlockLayer.BlockSize), 1 / (layer.Depth * BlockLayer.BlockSize));
        // The layer's corner maps to 0 and its far edge to 1. With a width of 20 units and the
        // corner at X 30, the scale is 0.05 and the offset -1.5, so X 40 gives 0.5.
        return (_texture, new(scale, -corner.X * scale.X, -corner.Z * scale.Y));
    }

    public void Dispose()
    {
        Rlgl.UnloadTexture(_emptyTexture);
        if (_texture != 0)
            Rlgl.UnloadTexture(_texture);
    }

    void Load(LayerMap map)
    {
        if (_texture != 0)
            Rlgl.UnloadTexture(_texture);
        _map = map;
        fixed (byte* pixels = map.Pixels)
            _texture = Rlgl.LoadTexture(pixels, map.Width, map.Depth, PixelFormat.UncompressedR8G8B8A8, 1);
        var texture = new Texture2D { Id = _texture, Width = map.Width, Height = map.Depth, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
    }

    void Update(LayerMap map, Area area)
    {
        int row = area.Width * 4;
        if (_changedPixels.Length < row * area.Depth)
            _changedPixels = new byte[map.Pixels.Length];
        // The rows of the area are packed without gaps, because UpdateTexture reads them as a
        // picture of the area's own width.
        for (int z = 0; z < area.Depth; z++)
            Buffer.BlockCopy(map.Pixels, ((area.Z + z) * map.Width + area.X) * 4, _changedPixels, z * row, row);
        fixed (byte* pixels = _changedPixels)
            Rlgl.UpdateTexture(_texture, area.X, area.Z, area.Width, area.Depth, PixelFormat.UncompressedR8G8B8A8, pixels);
    }
}
