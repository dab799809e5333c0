using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>An exclusive toggle in a bar of tabs, which stands out while it is on.</summary>
public sealed class Tab : Toggle
{
    const float Taller = 16, Lift = 10; // units by which the tab grows and its children rise while it is on

    public Tab(string name, Node parent) : base(name, parent) => (Skin, SkinOn, Exclusive) = ("tab", "tab-on", true);

    protected override void OnSwitched() => Unsettle();

    protected override Vector2 Arrange(Vector2 size)
    {
        size = base.Arrange(size);
        if (On)
            foreach (var child in Children)
                if (child is Widget { Active: true } widget)
                    widget.Stand(Spot(widget, size) + new Vector2(0, Lift));
        return size;
    }

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        float rise = On ? Taller * pen.Scale * brush.Size : 0;
        base.OnDraw(pen, brush with { Place = brush.Place with { Y = brush.Place.Y - rise, Height = brush.Place.Height + rise } });
    }
}
