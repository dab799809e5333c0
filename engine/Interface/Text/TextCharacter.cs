namespace Gloamhold.Engine;

/// <summary>A character of a laid-out text.</summary>
public readonly struct TextCharacter
{
    /// <summary>The index in the source text, tags counted.</summary>
    public int Index { get; init; }

    /// <summary>The character's box in canvas units, from the lower left corner of the text's box, y up.</summary>
    public Box Place { get; init; }

    // For drawing, in pixels from the upper left corner: the start on the baseline, and a letter or an icon.
    internal float X { get; init; }
    internal float Y { get; init; }
    internal Letter? Letter { get; init; }
    internal Letter? Outline { get; init; }
    internal string? Icon { get; init; }
    internal float IconSize { get; init; }
    internal Colour Top { get; init; }
    internal Colour Bottom { get; init; }
}
