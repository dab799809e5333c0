namespace Gloamhold;

/// <summary>The number by which other rooms and links open a window, and the deepest layer that a hero must have seen before its doors open.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class WindowAttribute(eUIGameWndType type) : Attribute
{
    public eUIGameWndType Type => type;

    public uint Layer { get; init; }
}
