namespace Gloamhold.Engine;

/// <summary>How a text looks. Sizes are in canvas units.</summary>
/// <param name="Title">Whether it uses the face of names and titles.</param>
/// <param name="Top">The colour at the top of a letter, which flows into <paramref name="Bottom"/>.</param>
/// <param name="Outline">The width of the outline; 0 is none.</param>
/// <param name="Drop">How much further down the outline reaches, as a hard shadow.</param>
public sealed record TextStyle(string Name, bool Title, float Size, Colour Top, Colour Bottom, float Outline, Colour Ink, float Drop);
