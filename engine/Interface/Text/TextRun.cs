using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A laid-out text: measured, broken into lines and ready to draw. Sizes are in canvas units.</summary>
public sealed class TextRun
{
    internal readonly TextCharacter[] _characters;
    readonly TextLink[] _links;

    internal TextRun(TextStyle style, float scale, TextCharacter[] characters, TextLink[] links)
    {
        Style = style;
        Scale = scale;
        _characters = characters;
        _links = links;
    }

    public TextStyle Style { get; }

    /// <summary>The pixels per canvas unit for which the text was laid out. For another scale it must be laid out again.</summary>
    public float Scale { get; }

    /// <summary>The width of the longest line.</summary>
    public float Width { get; internal init; }

    public float Height { get; internal init; }
    public int Lines { get; internal init; }

    /// <summary>The font size. It is smaller than that of the style if the text was shrunk to fit.</summary>
    public float Size { get; internal init; }

    /// <summary>True if the text fits into the given box.</summary>
    public bool Fits { get; internal init; }

    /// <summary>All characters that take room, in reading order: letters, spaces and icons.</summary>
    public ReadOnlySpan<TextCharacter> Characters => _characters;

    public IReadOnlyList<TextLink> Links => _links;

    /// <summary>Returns the target of the link at a point, or null. The point is in canvas units from the lower left corner of the text's box.</summary>
    public string? LinkAt(Vector2 point)
    {
        foreach (var link in _links)
            if (link.Has(point))
                return link.Target;
        return null;
    }
}
