namespace Gloamhold.Engine;

/// <summary>Figures with the same meshes, which are drawn with one call.</summary>
sealed class Copies
{
    public List<Figure> Figures { get; } = [];

    /// <summary>The first texel of the first figure in the <see cref="PoseTexture"/>, and the number of texels for each figure.</summary>
    public int First { get; set; }
    public int Texels { get; set; }

    public long Used { get; set; }
}
