namespace Gloamhold.Engine;

/// <summary>Where something sits in its room, such as <c>Align.Left | Align.Top</c>. What isn't named is in the middle.</summary>
[Flags]
public enum Align
{
    Middle = 0,
    Left = 1,
    Right = 2,
    Top = 4,
    Bottom = 8,
}
