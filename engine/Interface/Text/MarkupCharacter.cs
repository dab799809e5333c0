namespace Gloamhold.Engine;

/// <summary>A character or an icon in a text, with the style that its tags give it.</summary>
record struct MarkupCharacter
{
    public int Character { get; set; }
    public string? Icon { get; set; }

    /// <summary>The index in the source text.</summary>
    public int Index { get; set; }

    /// <summary>The font size in canvas units; 0 takes that of the text's style.</summary>
    public float Size { get; set; }

    public bool Bold { get; set; }
    public Colour? Colour { get; set; }

    /// <summary>The index of the link that the character belongs to; -1 for none.</summary>
    public int Link { get; set; }
}
