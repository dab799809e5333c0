using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A text that is set: measured, broken into lines and placed, ready for the pen. Sizes are in canvas units.</summary>
public sealed class TextRun
{
    internal readonly TextCharacter[] Set;
    readonly TextLink[] _links;

    internal TextRun(TextStyle style, float scale, TextCharacter[] set, TextLink[] links)
    {
        Style = style;
        Scale = scale;
        Set = set;
        _links = links;
    }

    public TextStyle Style { get; }

    /// <summary>The pixels a canvas unit it was set for. Once the pen has another scale, the text wants setting anew.</summary>
    public float Scale { get; }

    /// <summary>The width of the longest line.</summary>
    public float Width { get; internal init; }

    public float Height { get; internal init; }
    public int Lines { get; internal init; }

    /// <summary>The size of its letters, which best fit may have made smaller than the style's.</summary>
    public float Size { get; internal init; }

    /// <summary>Whether it keeps within the room that it was given.</summary>
    public bool Fits { get; internal init; }

    /// <summary>All characters that take room, in reading order: letters, spaces and icons.</summary>
    public ReadOnlySpan<TextCharacter> Characters => Set;

    public IReadOnlyList<TextLink> Links => _links;

    /// <summary>What the link under a point of the room leads to, if there is one. The point is in canvas units from the room's lower left corner.</summary>
    public string? LinkAt(Vector2 point)
    {
        foreach (var link in _links)
            if (link.Has(point))
                return link.Target;
        return null;
    }
}
