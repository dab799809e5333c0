namespace Gloamhold.Engine;

/// <summary>The font, size and colours of a text. Sizes are in canvas units.</summary>
/// <param name="Title">True for the font of names and titles.</param>
/// <param name="Top">The colour at the top of a letter. It changes to <paramref name="Bottom"/> downwards.</param>
/// <param name="Outline">The width of the outline; 0 is none.</param>
/// <param name="Drop">How much further down the outline reaches, as a hard shadow.</param>
public sealed record TextStyle(string Name, bool Title, float Size, Colour Top, Colour Bottom, float Outline, Colour OutlineColour, float Drop);
