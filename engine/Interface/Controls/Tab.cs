using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>An exclusive toggle in a bar of tabs, which stands out while it is on.</summary>
public sealed class Tab : Toggle
{
    const float ExtraHeight = 16, ChildLift = 10; // units by which the tab grows and its children rise while it is on

    public Tab(string name, Node parent) : base(name, parent) => (Skin, SkinOn, Exclusive) = ("tab", "tab-on", true);

    protected override void OnSwitched() => InvalidateLayout();

    protected override Vector2 Arrange(Vector2 size)
    {
        size = base.Arrange(size);
        if (On)
            foreach (var child in Children)
                if (child is Widget { Active: true } widget)
                    widget.PlaceAt(AnchoredPlace(widget, size) + new Vector2(0, ChildLift));
        return size;
    }

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        float rise = On ? ExtraHeight * pen.Scale * brush.Scale : 0;
        base.OnDraw(pen, brush with { Place = brush.Place with { Y = brush.Place.Y - rise, Height = brush.Place.Height + rise } });
    }
}
