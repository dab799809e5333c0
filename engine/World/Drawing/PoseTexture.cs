using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>A texture with the looks and part matrices of everything in a frame. The shaders read from it, so that one call can draw many figures.</summary>
sealed unsafe class PoseTexture : IDisposable
{
    const int Width = 1024, TextureCount = 3; // the shaders rely on this width; several textures take turns, because the card may still read the last one

    readonly uint[] _textures = new uint[TextureCount];
    Vector4[] _texels = new Vector4[Width * 8];
    int _capacity, _current;

    /// <summary>The number of texels in this frame.</summary>
    public int Count { get; private set; }

    public void Begin() => Count = 0;

    public void Add(Vector4 texel)
    {
        if (Count == _texels.Length)
            Array.Resize(ref _texels, _texels.Length * 2);
        _texels[Count++] = texel;
    }

    /// <summary>Adds the matrix of a part as three texels, for x, y and z.</summary>
    public void Add(in Matrix4x4 m)
    {
        Add(new Vector4(m.M11, m.M21, m.M31, m.M41));
        Add(new Vector4(m.M12, m.M22, m.M32, m.M42));
        Add(new Vector4(m.M13, m.M23, m.M33, m.M43));
    }

    public uint Upload()
    {
        if (_capacity < _texels.Length)
            CreateTextures();
        _current = (_current + 1) % TextureCount;
        if (Count > 0)
            fixed (Vector4* first = _texels)
                Rlgl.UpdateTexture(_textures[_current], 0, 0, Width, (Count + Width - 1) / Width, PixelFormat.UncompressedR32G32B32A32, first);
        return _textures[_current];
    }

    public void Dispose()
    {
        foreach (uint texture in _textures)
            if (texture != 0)
                Rlgl.UnloadTexture(texture);
    }

    void CreateTextures()
    {
        Dispose();
        _capacity = _texels.Length;
        for (int i = 0; i < TextureCount; i++)
            _textures[i] = Rlgl.LoadTexture(null, Width, _capacity / Width, PixelFormat.UncompressedR32G32B32A32, 1);
    }
}
