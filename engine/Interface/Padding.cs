namespace Gloamhold.Engine;

/// <summary>The room that a widget keeps free inside its four edges.</summary>
public readonly record struct Padding(float Left, float Top, float Right, float Bottom)
{
    public float Width => Left + Right;
    public float Height => Top + Bottom;
}
