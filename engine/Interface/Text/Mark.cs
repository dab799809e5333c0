namespace Gloamhold.Engine;

/// <summary>A character of a text, or an icon among them, with the looks that its tags give it.</summary>
record struct Mark
{
    public int Character { get; set; }
    public string? Icon { get; set; }

    /// <summary>Its place in the source text.</summary>
    public int Index { get; set; }

    /// <summary>Its own size in canvas units; 0 is that of the style.</summary>
    public float Size { get; set; }

    public bool Bold { get; set; }
    public Colour? Colour { get; set; }

    /// <summary>The number of its link; -1 is none.</summary>
    public int Link { get; set; }
}
