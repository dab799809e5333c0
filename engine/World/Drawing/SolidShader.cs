/*
 * Prepares the shader for figures and scenery. The constructor looks up the uniforms once, in a
 * program built with the given switches, and Begin selects that program and copies the frame's
 * camera, lights and air from a WorldView into it. Begin has to run after WorldView.Update and
 * before SetBatch and the draw calls, because uniforms are set on the program in use.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The shader for figures and scenery, with light, fog and outlines.</summary>
sealed class SolidShader : PosedShader
{
    readonly int _toClip, _lamps, _lampColours, _eye, _sun, _sunColour, _sky, _ground, _rim, _outline, _fogColour, _focus, _layerPlace, _fog, _saturation, _poses, _layer;

    /// <param name="switches">The names to define for #ifdef in world.fs.</param>
    public SolidShader(Assets assets, params ReadOnlySpan<string> switches) : base(new(assets, "world", switches))
    {
        _toClip = Program["mvp"];
        _lamps = Program["lamp"];
        _lampColours = Program["lampColour"];
        _eye = Program["eye"];
        _sun = Program["sun"];
        _sunColour = Program["sunColour"];
        _sky = Program["sky"];
        _ground = Program["ground"];
        _rim = Program["rimColour"];
        _outline = Program["outline"];
        _fogColour = Program["fogColour"];
        _focus = Program["focus"];
        _layerPlace = Program["layerPlace"];
        _fog = Program["fog"];
        _saturation = Program["saturation"];
        _poses = Program["poses"];
        _layer = Program["layer"];
    }

    public void Begin(WorldView view, Vector4 layerMapping)
    {
        const float OutlineWidth = 3.2f; // in halves of a canvas unit
        Program.Use();
        var air = view.Air;
        ShaderProgram.Set(_toClip, view.ToClip);
        // Both arrays have MaxLights entries in every frame. Places without a light are black, so
        // they need no separate count.
        ShaderProgram.Set(_lamps, view.LightPlaces);
        ShaderProgram.Set(_lampColours, view.LightColours);
        ShaderProgram.Set(_eye, view.Eye);
        ShaderProgram.Set(_sun, Vector3.Normalize(air.SunDirection));
        ShaderProgram.Set(_sunColour, air.Sun);
        ShaderProgram.Set(_sky, air.Sky);
        ShaderProgram.Set(_ground, air.Ground);
        ShaderProgram.Set(_rim, air.Rim);
        // At an OutlineScale of 1 the outline is 1.6 canvas units wide, which on a canvas 1600
        // units wide is 0.002 in clip space.
        ShaderProgram.Set(_outline, view.HalfUnit * (OutlineWidth * view.OutlineScale));
        ShaderProgram.Set(_fogColour, air.Fog);
        ShaderProgram.Set(_focus, view.FogCentre);
        ShaderProgram.Set(_layerPlace, layerMapping);
        ShaderProgram.Set(_fog, new Vector2(air.FogReach.From, air.FogReach.To));
        ShaderProgram.Set(_saturation, air.Saturation);
        // The samplers get slot numbers, not textures. The textures themselves are bound to these
        // slots with TextureSlots.Bind.
        ShaderProgram.Set(_poses, TextureSlots.Poses);
        ShaderProgram.Set(_layer, TextureSlots.Layer);
    }
}
