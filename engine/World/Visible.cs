namespace Gloamhold.Engine;

/// <summary>A component that matters for drawing the world. The scene keeps a list of all that are shown, so that drawing never has to search the tree.</summary>
public abstract class Visible : Component
{
    protected internal override void OnShown() => Scene.Visibles.Add(this);

    protected internal override void OnHidden() => Scene.Visibles.Remove(this);
}
