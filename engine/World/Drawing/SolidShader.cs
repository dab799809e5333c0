using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Draws everything solid: lit, fogged, with outlines.</summary>
sealed class SolidShader : IDisposable
{
    readonly ShaderProgram _program;
    readonly int _toClip, _batch, _lamps, _lampColours, _eye, _sun, _sunColour, _sky, _ground, _rim, _outline, _fogColour, _focus, _layerPlace, _fog, _saturation, _poses, _layer;

    /// <param name="switches">What world.fs asks for with #ifdef.</param>
    public SolidShader(Assets assets, params ReadOnlySpan<string> switches)
    {
        _program = new(assets, "world", switches);
        _toClip = _program["mvp"];
        _batch = _program["batch"];
        _lamps = _program["lamp"];
        _lampColours = _program["lampColour"];
        _eye = _program["eye"];
        _sun = _program["sun"];
        _sunColour = _program["sunColour"];
        _sky = _program["sky"];
        _ground = _program["ground"];
        _rim = _program["rimColour"];
        _outline = _program["outline"];
        _fogColour = _program["fogColour"];
        _focus = _program["focus"];
        _layerPlace = _program["layerPlace"];
        _fog = _program["fog"];
        _saturation = _program["saturation"];
        _poses = _program["poses"];
        _layer = _program["layer"];
    }

    public void Begin(WorldView view, Vector4 layerPlace)
    {
        const float OutlineWidth = 3.2f; // in half units of the canvas
        _program.Use();
        var air = view.Air;
        ShaderProgram.Set(_toClip, view.ToClip);
        ShaderProgram.Set(_lamps, view.LampPlaces);
        ShaderProgram.Set(_lampColours, view.LampColours);
        ShaderProgram.Set(_eye, view.Eye);
        ShaderProgram.Set(_sun, Vector3.Normalize(air.SunWay));
        ShaderProgram.Set(_sunColour, air.Sun);
        ShaderProgram.Set(_sky, air.Sky);
        ShaderProgram.Set(_ground, air.Ground);
        ShaderProgram.Set(_rim, air.Rim);
        ShaderProgram.Set(_outline, view.Unit * OutlineWidth);
        ShaderProgram.Set(_fogColour, air.Fog);
        ShaderProgram.Set(_focus, view.Focus);
        ShaderProgram.Set(_layerPlace, layerPlace);
        ShaderProgram.Set(_fog, new Vector2(air.FogReach.From, air.FogReach.To));
        ShaderProgram.Set(_saturation, air.Saturation);
        ShaderProgram.Set(_poses, TextureSlots.Poses);
        ShaderProgram.Set(_layer, TextureSlots.Layer);
    }

    /// <summary>Tells which copies the next call draws; see world.vs.</summary>
    public void Batch(int firstTexel, int texelsACopy, int firstPart) => ShaderProgram.Set(_batch, firstTexel, texelsACopy, firstPart);

    public void Dispose() => _program.Dispose();
}
