namespace Gloamhold.Tests;

static class Parts
{
    /// <summary>Returns the widget and all widgets in it, in the layout's order.</summary>
    public static IEnumerable<Widget> AllParts(this Widget widget) => widget.Children.OfType<Widget>().SelectMany(AllParts).Prepend(widget);

    /// <summary>Returns the widget and all widgets in it, but none that are switched off.</summary>
    public static IEnumerable<Widget> VisibleParts(this Widget widget) => widget.Active ? widget.Children.OfType<Widget>().SelectMany(VisibleParts).Prepend(widget) : [];

    /// <summary>Returns the buttons that can be clicked.</summary>
    public static IEnumerable<Button> Buttons(this Widget widget) => widget.VisibleParts().OfType<Button>().Where(static button => button.Enabled);
}
