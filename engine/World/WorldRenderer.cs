using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>
/// Draws what a camera sees of a scene into the window. It owns all that lies on the graphics card, so it is made after the window
/// and let go before it. It only reads the scene. How each part of the picture is drawn stands in WorldRenderer.Passes.cs.
/// </summary>
public sealed partial class WorldRenderer : IDisposable
{
    readonly SolidShader _glossy, _plain, _ghostly;
    readonly ShadowShader _shadows;
    readonly EffectShader _effects;
    readonly EffectBuffer _effectBuffer = new();
    readonly CardMeshes _meshes = new();
    readonly LayerTexture _layers = new();
    readonly SidePicture _picture = new();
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

    /// <summary>Draw calls and triangles of the last picture.</summary>
    public (int Calls, int Triangles) Cost { get; private set; }

    /// <summary>Fills a part of the window, in pixels from its top left, with what a camera sees.</summary>
    public void Draw(Scene scene, Camera camera, Box pixels)
    {
        Collect(scene, camera, whole: true);
        bool smooth = Quality.SmoothEdges || !Raylib.IsWindowState(ConfigFlags.Msaa4xHint);
        if (smooth && Quality.Scale >= 1)
        {
            Fill(pixels, Raylib.GetRenderHeight());
            Finish();
            return;
        }
        int width = (int)MathF.Ceiling(pixels.Width * Quality.Scale), height = (int)MathF.Ceiling(pixels.Height * Quality.Scale);
        _picture.Fit(width, height);
        if (smooth)
        {
            int window = Raylib.GetRenderHeight();
            Fill(new(pixels.X, pixels.Top - height, width, height), window); // within its place, so that the stretched one covers it
            _picture.Take((int)pixels.X, window - (int)pixels.Top);
        }
        else
        {
            _picture.Open(); // the window smooths all edges, which costs time; a picture beside it has none of that
            Fill(new(0, 0, width, height), height);
            SidePicture.Close();
        }
        Finish();
        _picture.Show(pixels);
    }

    /// <summary>Draws what a camera sees over a part of the window and leaves what lies behind it: a model in a window's frame.</summary>
    public void DrawPreview(Scene scene, Camera camera, Box pixels)
    {
        Collect(scene, camera, whole: false);
        Open(pixels, Raylib.GetRenderHeight());
        Rlgl.ColorMask(false, false, false, false); // only the depth: the dungeon's would hide the model
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        DrawScenery();
        DrawFigures();
        DrawGhosts();
        DrawEffects(0, _list.Effects.Quads);
        Finish();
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
        _layers.Dispose();
        _picture.Dispose();
        _list.Poses.Dispose();
        Rlgl.UnloadTexture(_atlas);
    }
}
