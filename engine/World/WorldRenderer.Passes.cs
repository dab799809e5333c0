using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

public sealed partial class WorldRenderer
{
    const int Add = 0x8006, ByAlphaThere = 0x0304, ByRestThere = 0x0305, None = 0; // OpenGL's constants for blending

    Vector4 _layerPlace;

    /// <summary>Collects everything that the camera sees and sends it to the graphics card.</summary>
    /// <param name="whole">True for the world, with background, floor shadows and dark corners; false for a preview.</param>
    void Collect(Scene scene, Camera camera, bool whole)
    {
        Cost = default;
        _meshes.NextFrame();
        _view.Look(scene, camera);
        _view.Line = whole && !Quality.SmoothEdges ? 1 / Quality.Scale : 1; // outlines thinner than a pixel would have gaps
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
        Rlgl.ClearColor(back.R, back.G, back.B, 0); // without alpha, no shadow is drawn on the sky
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

    /// <summary>Restores the OpenGL state that Raylib expects.</summary>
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

    // Draws figures in one colour on top of the walls. The normal figures then cover this, except where a wall hides them.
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

    // Solid things have an alpha of .5 in the picture. The first shadow sets it to 0, so that a second one does not darken the same place again.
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

    // The first call writes only the depth, so that the inside of a transparent figure does not show.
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

    /// <summary>Sets the blend mode. Call this before a shader begins: a change makes Raylib draw what it has buffered.</summary>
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

    /// <param name="first">The first copy's first texel in the <see cref="PoseTexture"/>. Each copy takes <paramref name="texels"/> of them.</param>
    /// <param name="skipped">The number of triangles to leave out at the start, counted over all meshes.</param>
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
