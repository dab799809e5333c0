namespace Gloamhold.Engine;

/// <summary>A character of a set text: where it stands, and which one of the source it is.</summary>
public readonly struct TextCharacter
{
    /// <summary>Its place in the source text, tags counted.</summary>
    public int Index { get; init; }

    /// <summary>Its place in the room, in canvas units from the lower left corner, y up.</summary>
    public Box Place { get; init; }

    // What the pen draws, in pixels from the upper left corner: the baseline's start, and a letter or a little picture.
    internal float X { get; init; }
    internal float Y { get; init; }
    internal Letter? Letter { get; init; }
    internal Letter? Outline { get; init; }
    internal string? Icon { get; init; }
    internal float IconSize { get; init; }
    internal Colour Top { get; init; }
    internal Colour Bottom { get; init; }
}
