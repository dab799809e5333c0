namespace Gloamhold.Engine;

/// <summary>
/// A place for an item: its colour level, picture, frame, count and marks. What they mean is the game's affair.
/// The layout's template "slot" holds its parts; any of them can be found by its name too.
/// </summary>
public sealed class Slot(string name, Node parent) : Button(name, parent)
{
    const int EmptyLevel = 7;

    /// <summary>From 0 to 6; 7 is empty.</summary>
    public int Level
    {
        get;
        set => this["color"].Skin = "color" + (field = value);
    } = EmptyLevel;

    /// <summary>The item's icon.</summary>
    public string? Picture
    {
        get => this["Icon"].Icon;
        set => this["Icon"].Icon = value;
    }

    /// <summary>From 0, none, to 6.</summary>
    public int Frame
    {
        get;
        set => this["equipframe"].Skin = "step" + (field = value);
    }

    /// <summary>Lower right: how many, or how far upgraded.</summary>
    public string Count
    {
        get => this["Text"].Text;
        set => this["Text"].Text = value;
    }

    /// <summary>A free place looks the same, whether one can press it or not.</summary>
    protected override bool Greyed => base.Greyed && Level != EmptyLevel;

    /// <summary>Shows or hides a mark, such as "new", "better", "lock" or "select".</summary>
    public void Mark(string name, bool on = true) => this[name].Active = on;

    /// <summary>Shows a mark with a text, such as "equitlev" or "levlimit"; no text hides it.</summary>
    public void Mark(string name, string text)
    {
        var mark = this[name];
        mark.Active = text.Length > 0;
        (mark.Children[0] as Widget)!.Text = text;
    }

    /// <summary>Shows a socket; with a gem's colour, the gem in it.</summary>
    public void Socket(int number, string? gem = null)
    {
        var socket = this["embed" + number];
        socket.Active = true;
        foreach (var child in socket.Children)
            child.Active = child.Name == gem;
    }

    /// <summary>Takes the item and all marks away.</summary>
    public void Empty()
    {
        foreach (var child in Children)
            child.Active = child.Name is "color" or "Icon" or "equipframe" or "Text";
        (Level, Picture, Frame, Count) = (EmptyLevel, null, 0, "");
    }
}
