namespace Gloamhold.Engine;

/// <summary>
/// A box on the canvas that can show a skin, an icon and a text, and react to the pointer. As a node it has a path, components and tweens.
/// Its layout is in Widget.Place.cs, its text in Widget.Text.cs, pointer events are in Widget.Touch.cs, and drawing is in Widget.Draw.cs.
/// </summary>
public partial class Widget : Node, IHasAlpha
{
    public Widget(string name, Node parent) : base(name, parent)
    {
        Canvas = parent is Widget above ? above.Canvas : this as Canvas ?? throw new ArgumentException($"The widget \"{name}\" has to stand on a canvas.");
    }

    public Canvas Canvas { get; }

    /// <summary>The parent widget; null for the canvas.</summary>
    public Widget? ParentWidget => Parent as Widget;

    /// <summary>The name of the picture that is stretched over the widget.</summary>
    public string? Skin { get; set; }

    /// <summary>The name of the picture in the widget's middle.</summary>
    public string? Icon { get; set; }

    /// <summary>The colour by which the skin and the icon are multiplied.</summary>
    public Colour Tint { get; set; } = Colour.White;

    /// <summary>The opacity from 0 to 1. The children fade with the widget.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>True to draw the widget and its children without colour.</summary>
    public bool Grey { get; set; }

    /// <summary>The colour scheme of all panels, cards and tabs in the widget; the default keeps that of the parent.</summary>
    public Mood Mood { get; set; }

    /// <summary>The part of the skin that shows, from the left, 0 to 1; used for bars.</summary>
    public virtual float Fill { get; set; } = 1;

    /// <summary>The part of a cool-down that is left, 0 to 1, shown as a dark pie that shrinks clockwise. Below 0 there is none.</summary>
    public float CoolDownLeft { get; set; } = -1;

    /// <summary>The name of the skin that gives the dark pie its shape.</summary>
    public string CoolDownSkin { get; set; } = "cool";

    /// <summary>True to draw the widget as light that is added to what is behind it.</summary>
    public bool Glows { get; set; }

    /// <summary>True to cut off the children at the edge of the widget.</summary>
    public bool ClipsChildren { get; set; }

    /// <summary>True for a picture without gaps that fills the canvas: what is behind it is not drawn.</summary>
    public bool CoversCanvas { get; set; }

    public new Widget this[string path] => base[path] as Widget ?? throw new InvalidCastException($"\"{path}\" below \"{Path}\" is no widget.");

    /// <summary>Returns the widget at a path, which must be of this type.</summary>
    public T Get<T>(string path) where T : Widget => base[path] as T ?? throw new InvalidCastException($"\"{path}\" below \"{Path}\" is no {typeof(T).Name}.");

    public void Clear()
    {
        foreach (var child in Children.ToArray()) // a copy: the list changes, and a child that is already being destroyed stays in it
            child.DestroyNow();
    }

    /// <summary>Adds a widget made from a template of common.xml: <c>grid.Add("slot", "z=116")</c>.</summary>
    public Widget Add(string template, params ReadOnlySpan<string> values) => Canvas.Layouts.Add(this, template, values);
}
