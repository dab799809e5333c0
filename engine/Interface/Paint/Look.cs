namespace Gloamhold.Engine;

/// <summary>Effects with which a picture can be drawn.</summary>
[Flags]
public enum Look
{
    Plain = 0,

    /// <summary>Without colour, for something that can't be used now.</summary>
    Grey = 1,

    /// <summary>As light that is added to what is behind the picture.</summary>
    Glow = 2,

    /// <summary>With left and right swapped.</summary>
    Mirrored = 4,
}
