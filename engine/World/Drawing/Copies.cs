namespace Gloamhold.Engine;

/// <summary>Figures that share their meshes, so that one call draws them all.</summary>
sealed class Copies
{
    public List<Figure> Figures { get; } = [];

    /// <summary>Where the first one begins in the <see cref="PoseTexture"/>, and how long each is.</summary>
    public int First { get; set; }
    public int Texels { get; set; }

    /// <summary>The picture that last showed one.</summary>
    public long Used { get; set; }
}
