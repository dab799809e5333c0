namespace Gloamhold.Engine;

/// <summary>How a widget looks in this frame, after all that is above it had its say.</summary>
/// <param name="Place">Its box on the screen, in pixels from the upper left.</param>
/// <param name="Size">How far it is grown just now; 1 is its size at rest.</param>
/// <param name="Turn">Degrees clockwise.</param>
/// <param name="Alpha">From 0 to 1.</param>
/// <param name="Look">Grey, mirrored or glowing.</param>
public readonly record struct Brush(Box Place, float Size, float Turn, float Alpha, Look Look)
{
    /// <summary>A colour as it is seen through this brush.</summary>
    public Colour Of(Colour colour) => Alpha < 1 ? colour.Fade(Alpha) : colour;
}
