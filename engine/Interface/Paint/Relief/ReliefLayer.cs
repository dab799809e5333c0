using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>A flat shape to paint as a relief.</summary>
/// <param name="Draw">Draws the shape in white, in pixels of the finished picture.</param>
/// <param name="Materials">The materials for the parts of the shape, the largest part first.</param>
sealed record ReliefLayer(Action<SKCanvas> Draw, Material[] Materials)
{
    /// <summary>True if the holes are transparent.</summary>
    public bool Open { get; init; }

    /// <summary>The material that fills the holes; null fills them with the outline's colour.</summary>
    public Material? Hole { get; init; }

    public float Bevel { get; init; } = 1;
}
