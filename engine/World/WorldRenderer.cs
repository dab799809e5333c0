using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>Draws what a camera sees of a scene into the window. It owns resources on the graphics card: create it after the window, and dispose of it before the window closes.</summary>
public sealed partial class WorldRenderer : IDisposable
{
    readonly SolidShader _glossy, _plain, _ghostly;
    readonly ShadowShader _shadows;
    readonly EffectShader _effects;
    readonly EffectBuffer _effectBuffer = new();
    readonly GpuMeshCache _meshes = new();
    readonly LayerTexture _layerTexture = new();
    readonly OffscreenPicture _offscreen = new();
    readonly DrawList _list = new();
    readonly WorldView _view = new();
    readonly uint _atlas;

    public unsafe WorldRenderer(Assets assets)
    {
        _glossy = new(assets, "GLOSS");
        _plain = new(assets);
        _ghostly = new(assets, "GLOSS", "GHOST");
        _shadows = new(assets);
        _effects = new(assets);
        fixed (byte* pixels = EffectAtlas.Paint())
            _atlas = Rlgl.LoadTexture(pixels, EffectAtlas.Size, EffectAtlas.Size, PixelFormat.UncompressedGrayscale, 1);
        var atlas = new Texture2D { Id = _atlas, Width = EffectAtlas.Size, Height = EffectAtlas.Size, Mipmaps = 1, Format = PixelFormat.UncompressedGrayscale };
        Raylib.GenTextureMipmaps(ref atlas);
        Raylib.SetTextureFilter(atlas, TextureFilter.Bilinear);
    }

    public Quality Quality { get; set; } = Quality.Fantastic;

    public (int Calls, int Triangles) Cost { get; private set; }

    /// <summary>Fills a part of the window, in pixels from its top left, with what a camera sees.</summary>
    public void Draw(Scene scene, Camera camera, Box pixels)
    {
        Collect(scene, camera, isWorld: true);
        bool drawsInWindow = Quality.SmoothEdges || !Raylib.IsWindowState(ConfigFlags.Msaa4xHint);
        if (drawsInWindow && Quality.Scale >= 1)
        {
            DrawWorld(pixels, Raylib.GetRenderHeight());
            RestoreState();
            return;
        }
        int width = (int)MathF.Ceiling(pixels.Width * Quality.Scale), height = (int)MathF.Ceiling(pixels.Height * Quality.Scale);
        _offscreen.Resize(width, height);
        if (drawsInWindow)
        {
            int window = Raylib.GetRenderHeight();
            DrawWorld(new(pixels.X, pixels.Top - height, width, height), window); // inside the target area, which the enlarged picture then covers
            _offscreen.CopyFromWindow((int)pixels.X, window - (int)pixels.Top);
        }
        else
        {
            _offscreen.Open(); // drawing into the window would cost time for its anti-aliasing; an offscreen picture has none
            DrawWorld(new(0, 0, width, height), height);
            OffscreenPicture.Close();
        }
        RestoreState();
        _offscreen.Show(pixels);
    }

    /// <summary>Draws what a camera sees on top of a part of the window, without clearing it first: a model in a dialog.</summary>
    public void DrawPreview(Scene scene, Camera camera, Box pixels)
    {
        Collect(scene, camera, isWorld: false);
        SetViewport(pixels, Raylib.GetRenderHeight());
        Rlgl.ColorMask(false, false, false, false); // clears only the depth, because that of the dungeon would hide the model
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        DrawScenery();
        DrawFigures();
        DrawGhosts();
        DrawEffects(0, _list.Effects.Quads);
        RestoreState();
    }

    public void Dispose()
    {
        _glossy.Dispose();
        _plain.Dispose();
        _ghostly.Dispose();
        _shadows.Dispose();
        _effects.Dispose();
        _effectBuffer.Dispose();
        _meshes.Dispose();
        _layerTexture.Dispose();
        _offscreen.Dispose();
        _list.Poses.Dispose();
        Rlgl.UnloadTexture(_atlas);
    }
}
