using System.Numerics;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>A shader on the graphics card.</summary>
sealed unsafe class ShaderProgram : IDisposable
{
    readonly Shader _shader;

    /// <param name="switches">The names to define for #ifdef in the fragment shader.</param>
    public ShaderProgram(Assets assets, string name, params ReadOnlySpan<string> switches)
    {
        string text = assets.Text($"{name}.fs") ?? "";
        foreach (string defined in switches)
            text = text.Replace("#version 330\n", $"#version 330\n#define {defined}\n");
        _shader = Raylib.LoadShaderFromMemory(assets.Text($"{name}.vs") ?? "", text);
        if (_shader.Id == Rlgl.GetShaderIdDefault())
            throw new InvalidOperationException($"The graphics card does not take the shader \"{name}\".");
    }

    /// <summary>The location of a uniform. If the shader does not use it, the location is -1, and setting it does nothing.</summary>
    public int this[string uniform] => Raylib.GetShaderLocation(_shader, uniform);

    public void Use() => Rlgl.EnableShader(_shader.Id);

    public static void Set(int location, float value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Float, 1);

    public static void Set(int location, int value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Int, 1);

    public static void Set(int location, Vector2 value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Vec2, 1);

    public static void Set(int location, Vector3 value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Vec3, 1);

    public static void Set(int location, Vector4 value) => Rlgl.SetUniform(location, &value, (int)ShaderUniformDataType.Vec4, 1);

    public static void Set(int location, int x, int y, int z)
    {
        int* values = stackalloc[] { x, y, z };
        Rlgl.SetUniform(location, values, (int)ShaderUniformDataType.IVec3, 1);
    }

    public static void Set(int location, ReadOnlySpan<Vector3> values)
    {
        fixed (Vector3* first = values)
            Rlgl.SetUniform(location, first, (int)ShaderUniformDataType.Vec3, values.Length);
    }

    public static void Set(int location, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            Rlgl.SetUniform(location, first, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    /// <summary>Sets a matrix for row vectors, which the engine uses. Shaders expect it transposed.</summary>
    public static void Set(int location, in Matrix4x4 value) => Rlgl.SetUniformMatrix(location, Matrix4x4.Transpose(value));

    public void Dispose() => Raylib.UnloadShader(_shader);
}
