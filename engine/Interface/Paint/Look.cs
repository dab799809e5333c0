namespace Gloamhold.Engine;

/// <summary>Other ways to draw a picture.</summary>
[Flags]
public enum Look
{
    Plain = 0,

    /// <summary>Without colour: what can't be used now.</summary>
    Grey = 1,

    /// <summary>As light that is added to what is behind it.</summary>
    Glow = 2,

    /// <summary>Left and right changed.</summary>
    Mirrored = 4,
}
