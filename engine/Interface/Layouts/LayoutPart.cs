namespace Gloamhold.Engine;

/// <summary>The description of a widget in a layout, read once and built as often as needed.</summary>
sealed class LayoutPart(string file, int line, Func<string, Node, Widget> make)
{
    public string File { get; } = file;
    public int Line { get; } = line;
    public string Name { get; set; } = "";

    /// <summary>The field for the widget and the method for its clicks, in the class behind the window; null for none.</summary>
    public string? Field { get; set; }
    public string? Click { get; set; }

    public List<Action<Widget>> Settings { get; } = [];
    public List<LayoutComponent> Components { get; } = [];
    public List<LayoutPart> Children { get; } = [];

    public Widget Build(Node parent, LayoutCode code)
    {
        var widget = make(Name, parent);
        Dress(widget, code);
        return widget;
    }

    /// <summary>Gives a new widget its settings, components and children.</summary>
    public void Dress(Widget widget, LayoutCode code)
    {
        foreach (var set in Settings)
            set(widget);
        if (Field is not null)
            code.Fill(this, Field, widget);
        if (Click is not null)
        {
            widget.Clicked = code.Handler(this, Click, widget);
            (widget as Tab)?.Leads = true;
        }
        foreach (var component in Components)
            component.Build(widget, code);
        if (widget is ListView list && Children.Count > 0)
            list.MakeCell = content => code.Cell(Children[0], content);
        else
            foreach (var child in Children)
                child.Build(widget, code);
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
