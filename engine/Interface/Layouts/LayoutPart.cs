namespace Gloamhold.Engine;

/// <summary>The description of a widget in a layout, read once and built as often as needed.</summary>
sealed class LayoutPart(string file, int line, Func<string, Node, Widget> make)
{
    /// <summary>Where the part's field and method are named: the tag or, if a template gets them as values, the tag that uses it.</summary>
    public string File { get; set; } = file;
    public int Line { get; set; } = line;

    public string Name { get; set; } = "";

    /// <summary>The field for the widget and the method for its clicks, in the class behind the window; null for none.</summary>
    public string? Field { get; set; }
    public string? ClickMethod { get; set; }

    public List<Action<Widget>> Settings { get; } = [];
    public List<LayoutComponent> Components { get; } = [];
    public List<LayoutPart> Children { get; } = [];

    public Widget Build(Node parent, LayoutBinder binder)
    {
        var widget = make(Name, parent);
        SetUp(widget, binder);
        return widget;
    }

    public void SetUp(Widget widget, LayoutBinder binder)
    {
        foreach (var set in Settings)
            set(widget);
        if (Field is not null)
            binder.AddToField(this, Field, widget);
        if (ClickMethod is not null)
        {
            widget.Clicked = binder.Handler(this, ClickMethod, widget);
            (widget as Tab)?.LeadsElsewhere = true;
        }
        foreach (var component in Components)
            component.Build(widget, binder);
        if (widget is ListView list && Children.Count > 0)
            list.MakeCell = content => binder.BuildCell(Children[0], content);
        else
            foreach (var child in Children)
                child.Build(widget, binder);
    }

    /// <summary>Returns the part with this name, this one or one below it, or null.</summary>
    public LayoutPart? Find(string name)
    {
        if (Name == name)
            return this;
        foreach (var child in Children)
            if (child.Find(name) is { } found)
                return found;
        return null;
    }
}
