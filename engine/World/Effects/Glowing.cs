namespace Gloamhold.Engine;

/// <summary>A component that is drawn with the pictures of effects.</summary>
public abstract class Glowing : Visible
{
    internal abstract void Draw(EffectBrush brush);
}
