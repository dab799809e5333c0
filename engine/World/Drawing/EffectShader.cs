/*
 * Wraps the shader program for effects: the constructor looks up its uniforms once, and Begin
 * selects the program and sets them, so it has to run before effects are drawn.
 */
namespace Gloamhold.Engine;

/// <summary>The shader for the pictures of effects.</summary>
sealed class EffectShader : IDisposable
{
    readonly ShaderProgram _program;
    readonly int _toClip, _atlas;

    public EffectShader(Assets assets)
    {
        _program = new(assets, "effect");
        _toClip = _program["mvp"];
        _atlas = _program["atlas"];
    }

    public void Begin(WorldView view)
    {
        _program.Use();
        ShaderProgram.Set(_toClip, view.ToClip);
        ShaderProgram.Set(_atlas, TextureSlots.Atlas);
    }

    public void Dispose() => _program.Dispose();
}
