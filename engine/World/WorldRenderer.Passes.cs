using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

public sealed partial class WorldRenderer
{
    const int BlendAdd = 0x8006, DestinationAlpha = 0x0304, OneMinusDestinationAlpha = 0x0305, BlendZero = 0; // OpenGL's constants for blending

    Vector4 _layerMapping;

    /// <summary>Collects everything that the camera sees and sends it to the graphics card.</summary>
    /// <param name="isWorld">True for the world, with background, floor shadows and dark corners; false for a preview.</param>
    void Collect(Scene scene, Camera camera, bool isWorld)
    {
        Cost = default;
        _meshes.NextFrame();
        _view.Update(scene, camera);
        _view.OutlineScale = isWorld && !Quality.SmoothEdges ? 1 / Quality.Scale : 1; // outlines thinner than a pixel would have gaps
        _list.Collect(scene, camera, _view, Quality, isWorld);

        Rlgl.DrawRenderBatchActive();
        _effectBuffer.Upload(_list.Effects);
        var (layer, mapping) = _layerTexture.GetTexture(_view.Layer);
        _layerMapping = mapping;
        TextureSlots.Bind(TextureSlots.Poses, _list.Poses.Upload());
        TextureSlots.Bind(TextureSlots.Layer, layer);
        TextureSlots.Bind(TextureSlots.Atlas, _atlas);
    }

    void DrawWorld(Box pixels, int height)
    {
        SetViewport(pixels, height);
        var back = _view.Air.Backdrop.Top;
        Rlgl.ClearColor(back.R, back.G, back.B, 0); // without alpha, no shadow is drawn on the sky
        Rlgl.ClearScreenBuffers();
        if (_list.BackdropQuads > 0)
        {
            Rlgl.DisableDepthTest();
            Rlgl.ColorMask(true, true, true, false);
            DrawEffects(0, _list.BackdropQuads);
            Rlgl.ColorMask(true, true, true, true);
            Rlgl.EnableDepthTest();
        }
        DrawScenery();
        DrawBehindWalls();
        if (Quality.CastShadows)
            DrawShadows();
        DrawFigures();
        DrawGhosts();
        DrawEffects(_list.BackdropQuads, _list.Effects.Quads);
    }

    static void SetViewport(Box pixels, int height)
    {
        int x = (int)pixels.X, y = height - (int)pixels.Top;
        Rlgl.Viewport(x, y, (int)pixels.Width, (int)pixels.Height);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(x, y, (int)pixels.Width, (int)pixels.Height);
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
    }

    /// <summary>Restores the OpenGL state that Raylib expects.</summary>
    static void RestoreState()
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
        foreach (var (scenery, firstTexel) in _list.Scenery)
            Draw(shader, scenery.Meshes, firstTexel);
    }

    // Draws figures in one colour on top of the walls. The normal figures then cover this, except where a wall hides them.
    void DrawBehindWalls()
    {
        if (_list.BehindWalls.Count == 0)
            return;
        SetBlendMode(BlendMode.Alpha);
        _plain.Begin(_view, _layerMapping);
        Rlgl.DisableDepthTest();
        foreach (var ghost in _list.BehindWalls)
            Draw(_plain, ghost.Meshes, ghost.FirstTexel, outlines: false);
        Rlgl.EnableDepthTest();
    }

    // Solid things have an alpha of .5 in the picture. The first shadow sets it to 0, so that a second one does not darken the same place again.
    void DrawShadows()
    {
        Rlgl.SetBlendFactorsSeparate(DestinationAlpha, OneMinusDestinationAlpha, BlendZero, BlendZero, BlendAdd, BlendAdd);
        SetBlendMode(BlendMode.CustomSeparate);
        _shadows.Begin(_view);
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        foreach (var (scenery, firstTexel) in _list.Scenery)
            Draw(_shadows, scenery.Meshes, firstTexel, outlines: false, skippedTriangles: scenery.ShadowlessTriangles);
        foreach (var batch in _list.Figures)
            if (batch.Figures.Count > 0)
                Draw(_shadows, batch.Figures[0].Meshes, batch.FirstTexel, batch.TexelsPerFigure, batch.Figures.Count, outlines: false);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
    }

    void DrawFigures()
    {
        var shader = BeginSolid();
        foreach (var batch in _list.Figures)
            if (batch.Figures.Count > 0)
                Draw(shader, batch.Figures[0].Meshes, batch.FirstTexel, batch.TexelsPerFigure, batch.Figures.Count);
    }

    // The first call writes only the depth, so that the inside of a transparent figure does not show.
    void DrawGhosts()
    {
        if (_list.Ghosts.Count == 0)
            return;
        SetBlendMode(BlendMode.Alpha);
        _ghostly.Begin(_view, _layerMapping);
        foreach (var ghost in _list.Ghosts)
        {
            Rlgl.ColorMask(false, false, false, false);
            Draw(_ghostly, ghost.Meshes, ghost.FirstTexel);
            Rlgl.ColorMask(true, true, true, true);
            Draw(_ghostly, ghost.Meshes, ghost.FirstTexel);
        }
    }

    void DrawEffects(int from, int to)
    {
        if (from == to)
            return;
        SetBlendMode(BlendMode.AlphaPremultiply);
        _effects.Begin(_view);
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        _effectBuffer.Draw(from, to);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
        AddCost((to - from) * 2);
    }

    /// <summary>Sets the blend mode. Call this before a shader begins: a change makes Raylib draw what it has buffered.</summary>
    static void SetBlendMode(BlendMode mode)
    {
        Rlgl.SetBlendMode(mode);
        Rlgl.EnableColorBlend();
    }

    SolidShader BeginSolid()
    {
        var shader = Quality.Gloss ? _glossy : _plain;
        shader.Begin(_view, _layerMapping);
        Rlgl.DisableColorBlend();
        return shader;
    }

    /// <param name="firstTexel">The first copy's first texel in the <see cref="PoseTexture"/>. Each copy takes <paramref name="texelsPerCopy"/> of them.</param>
    /// <param name="skippedTriangles">The number of triangles to leave out at the start, counted over all meshes.</param>
    void Draw(PosedShader shader, IReadOnlyList<MeshData> meshes, int firstTexel, int texelsPerCopy = 0, int copies = 1, bool outlines = true, int skippedTriangles = 0)
    {
        for (int i = 0; i < meshes.Count; i++)
        {
            var mesh = meshes[i];
            int end = outlines ? mesh.Triangles : mesh.PlainTriangles;
            if (skippedTriangles < end)
            {
                shader.SetBatch(firstTexel, texelsPerCopy, mesh.FirstPart);
                _meshes[mesh].Draw(skippedTriangles, end, copies);
                AddCost((end - skippedTriangles) * copies);
            }
            skippedTriangles = Math.Max(0, skippedTriangles - mesh.PlainTriangles);
        }
    }

    void AddCost(int triangles) => Cost = (Cost.Calls + 1, Cost.Triangles + triangles);
}
