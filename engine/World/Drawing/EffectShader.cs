using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Draws the effects' pictures.</summary>
sealed class EffectShader : IDisposable
{
    readonly ShaderProgram _program;
    readonly int _toClip, _layerPlace, _layer, _atlas;

    public EffectShader(Assets assets)
    {
        _program = new(assets, "effect");
        _toClip = _program["mvp"];
        _layerPlace = _program["layerPlace"];
        _layer = _program["layer"];
        _atlas = _program["atlas"];
    }

    public void Begin(WorldView view, Vector4 layerPlace)
    {
        _program.Use();
        ShaderProgram.Set(_toClip, view.ToClip);
        ShaderProgram.Set(_layerPlace, layerPlace);
        ShaderProgram.Set(_layer, TextureSlots.Layer);
        ShaderProgram.Set(_atlas, TextureSlots.Atlas);
    }

    public void Dispose() => _program.Dispose();
}
