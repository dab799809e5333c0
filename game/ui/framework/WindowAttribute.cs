namespace Gloamhold;

/// <summary>The number by which links and other windows open a window, and the layer that the hero must have reached to enter it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class WindowAttribute(eUIGameWndType type) : Attribute
{
    public eUIGameWndType Type => type;

    /// <summary>The layer that opens the window; 0 if it is always open. For the windows listed in <see cref="Openings"/> the balance decides.</summary>
    public uint Layer { get; init; }

    /// <summary>The window that opens again when this one closes; none by default. Only one of all windows with the same home is open.</summary>
    public eUIGameWndType Home { get; init; }
}
