namespace Gloamhold.Engine;

/// <summary>A component that the world's picture shows. While it is shown its scene lists it, so drawing never searches the tree.</summary>
public abstract class Visible : Component
{
    protected internal override void OnShown() => Scene.Visibles.Add(this);

    protected internal override void OnHidden() => Scene.Visibles.Remove(this);
}
