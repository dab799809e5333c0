using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Presses meshes flat onto the floor.</summary>
sealed class ShadowShader : IDisposable
{
    readonly ShaderProgram _program;
    readonly int _toClip, _batch, _slant, _colour, _poses;

    public ShadowShader(Assets assets)
    {
        _program = new(assets, "shadow");
        _toClip = _program["mvp"];
        _batch = _program["batch"];
        _slant = _program["slant"];
        _colour = _program["colour"];
        _poses = _program["poses"];
    }

    public void Begin(WorldView view)
    {
        _program.Use();
        var air = view.Air;
        ShaderProgram.Set(_toClip, view.ToClip);
        ShaderProgram.Set(_slant, new Vector3(air.SunWay.X / air.SunWay.Y, air.SunWay.Z / air.SunWay.Y, air.FloorHeight));
        ShaderProgram.Set(_colour, air.Shadow);
        ShaderProgram.Set(_poses, TextureSlots.Poses);
    }

    /// <summary>Tells which copies the next call draws; see shadow.vs.</summary>
    public void Batch(int firstTexel, int texelsACopy, int firstPart) => ShaderProgram.Set(_batch, firstTexel, texelsACopy, firstPart);

    public void Dispose() => _program.Dispose();
}
