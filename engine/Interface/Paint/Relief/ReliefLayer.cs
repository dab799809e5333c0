using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>A flat shape that becomes a relief.</summary>
/// <param name="Draw">Draws the shape in white, in pixels of the finished picture.</param>
/// <param name="Materials">For its parts, the largest first.</param>
sealed record ReliefLayer(Action<SKCanvas> Draw, Material[] Materials)
{
    /// <summary>Whether one sees through its holes.</summary>
    public bool Open { get; init; }

    /// <summary>What its holes are filled with, in place of ink.</summary>
    public Material? Hole { get; init; }

    public float Bevel { get; init; } = 1;
}
