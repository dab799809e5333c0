using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

public sealed partial class WorldRenderer
{
    const int Add = 0x8006, ByAlphaThere = 0x0304, ByRestThere = 0x0305, None = 0; // how shadows blend

    Vector4 _layerPlace;

    /// <summary>Lists everything and sends it to the graphics card.</summary>
    /// <param name="whole">With backdrop, shadows on the floor and dark corners.</param>
    void Collect(Scene scene, Camera camera, bool whole)
    {
        Cost = default;
        _meshes.NextFrame();
        _view.Look(scene, camera);
        _view.Line = whole && !Quality.SmoothEdges ? 1 / Quality.Scale : 1; // thinner than a pixel they would break up
        _list.Collect(scene, camera, _view, Quality, whole);

        Rlgl.DrawRenderBatchActive();
        _effectBuffer.Send(_list.Effects);
        var (layer, place) = _layers.For(_view.Layer);
        _layerPlace = place;
        TextureSlots.Bind(TextureSlots.Poses, _list.Poses.Send());
        TextureSlots.Bind(TextureSlots.Layer, layer);
        TextureSlots.Bind(TextureSlots.Atlas, _atlas);
    }

    void Fill(Box pixels, int height)
    {
        Open(pixels, height);
        var back = _view.Air.Backdrop.Top;
        Rlgl.ClearColor(back.R, back.G, back.B, 0); // without alpha no shadow falls on the sky
        Rlgl.ClearScreenBuffers();
        if (_list.Backdrop > 0)
        {
            Rlgl.DisableDepthTest();
            Rlgl.ColorMask(true, true, true, false);
            DrawEffects(0, _list.Backdrop);
            Rlgl.ColorMask(true, true, true, true);
            Rlgl.EnableDepthTest();
        }
        DrawScenery();
        DrawHidden();
        if (Quality.CastShadows)
            DrawShadows();
        DrawFigures();
        DrawGhosts();
        DrawEffects(_list.Backdrop, _list.Effects.Quads);
    }

    static void Open(Box pixels, int height)
    {
        int x = (int)pixels.X, y = height - (int)pixels.Top;
        Rlgl.Viewport(x, y, (int)pixels.Width, (int)pixels.Height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, (int)pixels.Width, (int)pixels.Height);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
    }

    /// <summary>Leaves everything as Raylib expects it.</summary>
    static void Finish()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        TextureSlots.Release();
        Rlgl.DisableScissorTest();
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    void DrawScenery()
    {
        var shader = BeginSolid();
        foreach (var (scenery, first) in _list.Scenery)
            Draw(shader, scenery.Meshes, first);
    }

    // What a wall hides is painted over it, flat; then the figure itself covers all that nothing hides.
    void DrawHidden()
    {
        if (_list.Hidden.Count == 0)
            return;
        Blend(BlendMode.Alpha);
        _plain.Begin(_view, _layerPlace);
        Rlgl.DisableDepthTest();
        foreach (var ghost in _list.Hidden)
            Draw(_plain, ghost.Meshes, ghost.First, outlines: false);
        Rlgl.EnableDepthTest();
    }

    // Solid things left half their alpha in the picture; the first shadow takes it, so that none falls twice on the same place.
    void DrawShadows()
    {
        Rlgl.SetBlendFactorsSeparate(ByAlphaThere, ByRestThere, None, None, Add, Add);
        Blend(BlendMode.CustomSeparate);
        _shadows.Begin(_view);
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        foreach (var (scenery, first) in _list.Scenery)
            Draw(_shadows, scenery.Meshes, first, outlines: false, skipped: scenery.Ground);
        foreach (var copies in _list.Figures)
            if (copies.Figures.Count > 0)
                Draw(_shadows, copies.Figures[0].Meshes, copies.First, copies.Texels, copies.Figures.Count, outlines: false);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
    }

    void DrawFigures()
    {
        var shader = BeginSolid();
        foreach (var copies in _list.Figures)
            if (copies.Figures.Count > 0)
                Draw(shader, copies.Figures[0].Meshes, copies.First, copies.Texels, copies.Figures.Count);
    }

    // First only their depth, so that one does not see their inside.
    void DrawGhosts()
    {
        if (_list.Ghosts.Count == 0)
            return;
        Blend(BlendMode.Alpha);
        _ghostly.Begin(_view, _layerPlace);
        foreach (var ghost in _list.Ghosts)
        {
            Rlgl.ColorMask(false, false, false, false);
            Draw(_ghostly, ghost.Meshes, ghost.First);
            Rlgl.ColorMask(true, true, true, true);
            Draw(_ghostly, ghost.Meshes, ghost.First);
        }
    }

    void DrawEffects(int from, int to)
    {
        if (from == to)
            return;
        Blend(BlendMode.AlphaPremultiply);
        _effects.Begin(_view);
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        _effectBuffer.Draw(from, to);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
        Count((to - from) * 2);
    }

    /// <summary>It must come before the shader begins: Raylib draws what it still holds when this changes.</summary>
    static void Blend(BlendMode mode)
    {
        Rlgl.SetBlendMode(mode);
        Rlgl.EnableColorBlend();
    }

    SolidShader BeginSolid()
    {
        var shader = Quality.Gloss ? _glossy : _plain;
        shader.Begin(_view, _layerPlace);
        Rlgl.DisableColorBlend();
        return shader;
    }

    /// <param name="first">Where the first copy begins in the <see cref="PoseTexture"/>, and how long each is.</param>
    /// <param name="skipped">Triangles that are left out at the start, counted over all meshes.</param>
    void Draw(PosedShader shader, IReadOnlyList<MeshData> meshes, int first, int texels = 0, int copies = 1, bool outlines = true, int skipped = 0)
    {
        for (int i = 0; i < meshes.Count; i++)
        {
            var mesh = meshes[i];
            int end = outlines ? mesh.Triangles : mesh.PlainTriangles;
            if (skipped < end)
            {
                shader.Batch(first, texels, mesh.FirstPart);
                _meshes[mesh].Draw(skipped, end, copies);
                Count((end - skipped) * copies);
            }
            skipped = Math.Max(0, skipped - mesh.PlainTriangles);
        }
    }

    void Count(int triangles) => Cost = (Cost.Calls + 1, Cost.Triangles + triangles);
}
