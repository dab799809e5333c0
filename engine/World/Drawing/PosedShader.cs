namespace Gloamhold.Engine;

/// <summary>A shader that finds the looks and poses of what it draws in a <see cref="PoseTexture"/>.</summary>
abstract class PosedShader(ShaderProgram program) : IDisposable
{
    readonly int _batch = program["batch"];

    protected ShaderProgram Program => program;

    /// <summary>Tells which copies the next call draws.</summary>
    public void Batch(int firstTexel, int texelsACopy, int firstPart) => ShaderProgram.Set(_batch, firstTexel, texelsACopy, firstPart);

    public void Dispose() => program.Dispose();
}
