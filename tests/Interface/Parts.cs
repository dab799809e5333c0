namespace Gloamhold.Tests;

/// <summary>Finds what is in a window.</summary>
static class Parts
{
    /// <summary>The widget and all that is in it, in the layout's order.</summary>
    public static IEnumerable<Widget> All(this Widget widget) => widget.Children.OfType<Widget>().SelectMany(All).Prepend(widget);

    /// <summary>The same, without what is switched off.</summary>
    public static IEnumerable<Widget> Seen(this Widget widget) => widget.Active ? widget.Children.OfType<Widget>().SelectMany(Seen).Prepend(widget) : [];

    /// <summary>The buttons that can be clicked.</summary>
    public static IEnumerable<Button> Buttons(this Widget widget) => widget.Seen().OfType<Button>().Where(static button => button.Enabled);
}
