namespace Gloamhold.Engine;

/// <summary>A toggle whose children, such as a tick, show only while it is on.</summary>
public sealed class CheckBox(string name, Node parent) : Toggle(name, parent)
{
    protected override void OnSwitched() => ShowTick();

    protected internal override void OnChildrenChanged()
    {
        ShowTick();
        base.OnChildrenChanged();
    }

    void ShowTick()
    {
        foreach (var child in Children)
            child.Active = On;
    }
}
