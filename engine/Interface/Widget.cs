namespace Gloamhold.Engine;

/// <summary>
/// A box on the canvas that can show a skin, an icon and a text, and that the pointer can touch. It is a node: it has a path, components and tweens.
/// Where it stands is in Widget.Place.cs, its text in Widget.Text.cs, the pointer in Widget.Touch.cs, drawing in Widget.Draw.cs.
/// </summary>
public partial class Widget : Node, IFades
{
    public Widget(string name, Node parent) : base(name, parent)
    {
        Canvas = parent is Widget above ? above.Canvas : this as Canvas ?? throw new ArgumentException($"The widget \"{name}\" has to stand on a canvas.");
    }

    public Canvas Canvas { get; }

    /// <summary>The widget above; only the canvas has none.</summary>
    public Widget? Above => Parent as Widget;

    /// <summary>The stretched picture that fills the widget, by name.</summary>
    public string? Skin { get; set; }

    /// <summary>The picture in its middle, by name.</summary>
    public string? Icon { get; set; }

    /// <summary>Colours the skin and the icon.</summary>
    public Colour Tint { get; set; } = Colour.White;

    /// <summary>From 0, invisible, to 1. What is below fades with it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Draws it and all below it without colour.</summary>
    public bool Grey { get; set; }

    /// <summary>The colour of panels, cards and tabs in it and all below it; the night changes nothing.</summary>
    public Mood Mood { get; set; }

    /// <summary>How much of the skin shows, from the left; bars use it.</summary>
    public virtual float Fill { get; set; } = 1;

    /// <summary>The share of a cool-down that is left: a dark pie that shrinks clockwise. Below 0 there is none.</summary>
    public float Cool { get; set; } = -1;

    /// <summary>The shape of the dark pie, a skin's name.</summary>
    public string CoolShape { get; set; } = "cool";

    /// <summary>Adds its light to what is behind, as a glow does.</summary>
    public bool Glows { get; set; }

    /// <summary>Cuts off what is below where it leaves the widget's box.</summary>
    public bool Clips { get; set; }

    /// <summary>Hides all that is behind it, which is then not drawn. Only for a picture without gaps that fills the canvas.</summary>
    public bool Covers { get; set; }

    public new Widget this[string path] => base[path] as Widget ?? throw new InvalidCastException($"\"{path}\" below \"{Path}\" is no widget.");

    /// <summary>The widget of that kind at a path.</summary>
    public T Get<T>(string path) where T : Widget => base[path] as T ?? throw new InvalidCastException($"\"{path}\" below \"{Path}\" is no {typeof(T).Name}.");

    /// <summary>Destroys all children, at once.</summary>
    public void Clear()
    {
        foreach (var child in Children.ToArray()) // those that are just being destroyed still stand there
            child.DestroyNow();
    }

    /// <summary>Adds what a template of common.xml describes: <c>grid.Add("slot", "z=116")</c>.</summary>
    public Widget Add(string template, params ReadOnlySpan<string> values) => Canvas.Layouts.Add(this, template, values);
}
