/*
 * Prepares the shader that draws shadows. Begin must run before SetBatch and the draw calls,
 * because uniforms are set on the program in use.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The shader for shadows. It flattens meshes onto the floor.</summary>
sealed class ShadowShader : PosedShader
{
    readonly int _toClip, _slant, _colour, _poses;

    public ShadowShader(Assets assets) : base(new(assets, "shadow"))
    {
        _toClip = Program["mvp"];
        _slant = Program["slant"];
        _colour = Program["colour"];
        _poses = Program["poses"];
    }

    public void Begin(WorldView view)
    {
        Program.Use();
        var air = view.Air;
        ShaderProgram.Set(_toClip, view.ToClip);
        // The first two numbers are the shift in X and Z for each unit of Y along the sun's
        // direction: (1, -2, 0) gives -0.5 and 0.
        ShaderProgram.Set(_slant, new Vector3(air.SunDirection.X / air.SunDirection.Y, air.SunDirection.Z / air.SunDirection.Y, air.FloorHeight));
        ShaderProgram.Set(_colour, air.Shadow);
        ShaderProgram.Set(_poses, TextureSlots.Poses);
    }
}
