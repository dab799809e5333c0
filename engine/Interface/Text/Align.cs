namespace Gloamhold.Engine;

/// <summary>An alignment in a box, such as <c>Align.Left | Align.Top</c>. A direction without a flag is centred.</summary>
[Flags]
public enum Align
{
    Middle = 0,
    Left = 1,
    Right = 2,
    Top = 4,
    Bottom = 8,
}
