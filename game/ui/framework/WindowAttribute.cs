namespace Gloamhold;

/// <summary>The number by which other rooms and links open a window, and the deepest layer that a hero must have seen before its doors open.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class WindowAttribute(eUIGameWndType type) : Attribute
{
    public eUIGameWndType Type => type;

    /// <summary>Unless the balance says it, in <see cref="Openings"/>.</summary>
    public uint Layer { get; init; }

    /// <summary>The window whose room it is: closing it leads back there, and of all that share one only the last is open. The others lead back to wherever the hero is.</summary>
    public eUIGameWndType Home { get; init; }
}
