namespace Gloamhold.Engine;

/// <summary>One widget of a layout, read once and built as often as needed.</summary>
sealed class LayoutPart(string file, int line, Func<string, Node, Widget> make)
{
    public string File { get; } = file;
    public int Line { get; } = line;
    public string Name { get; set; } = "";

    /// <summary>The field and the method of the code behind the window.</summary>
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

    /// <summary>Gives an empty widget its looks and all that belongs below it.</summary>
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

    /// <summary>The part of that name here or below.</summary>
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
