namespace Gloamhold.Engine;

/// <summary>The place and look of a widget in this frame, with the effects of all its parents.</summary>
/// <param name="Place">The widget's box on the screen, in pixels from the upper left corner.</param>
/// <param name="Scale">The widget's scale, as while a window pops in; 1 is normal.</param>
/// <param name="Turn">Degrees clockwise.</param>
/// <param name="Alpha">From 0 to 1.</param>
/// <param name="Look">Grey, mirrored or glowing.</param>
public readonly record struct Brush(Box Place, float Scale, float Turn, float Alpha, Look Look)
{
    public Colour Fade(Colour colour) => Alpha < 1 ? colour.Fade(Alpha) : colour;
}
