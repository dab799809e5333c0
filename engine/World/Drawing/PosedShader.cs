namespace Gloamhold.Engine;

/// <summary>A shader that reads looks and poses from a <see cref="PoseTexture"/>.</summary>
abstract class PosedShader(ShaderProgram program) : IDisposable
{
    readonly int _batch = program["batch"];

    protected ShaderProgram Program => program;

    /// <summary>Selects the copies that the next call draws.</summary>
    public void SetBatch(int firstTexel, int texelsPerCopy, int firstPart) => ShaderProgram.Set(_batch, firstTexel, texelsPerCopy, firstPart);

    public void Dispose() => program.Dispose();
}
