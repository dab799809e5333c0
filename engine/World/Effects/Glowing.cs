namespace Gloamhold.Engine;

/// <summary>Something that is drawn with the effects' pictures.</summary>
public abstract class Glowing : Visible
{
    internal abstract void Draw(EffectBrush brush);
}
