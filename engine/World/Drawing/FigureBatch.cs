namespace Gloamhold.Engine;

/// <summary>Figures with the same meshes, which are drawn with one call.</summary>
sealed class FigureBatch
{
    public List<Figure> Figures { get; } = [];

    /// <summary>The first texel of the first figure in the <see cref="PoseTexture"/>, and the number of texels for each figure.</summary>
    public int FirstTexel { get; set; }
    public int TexelsPerFigure { get; set; }

    public long LastDrawnFrame { get; set; }
}
