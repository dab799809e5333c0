namespace Gloamhold.Engine;

/// <summary>Shows an item with its colour level, frame, count and marks. These are children from the layout template "slot"; the game decides what they mean.</summary>
public sealed class Slot(string name, Node parent) : Button(name, parent)
{
    const int EmptyLevel = 7;

    /// <summary>The colour level of the item, 0 to 6; 7 is an empty slot.</summary>
    public int Level
    {
        get;
        set => this["color"].Skin = "color" + (field = value);
    } = EmptyLevel;

    public string? Picture
    {
        get => this["Icon"].Icon;
        set => this["Icon"].Icon = value;
    }

    /// <summary>The frame around the item, 1 to 6; 0 is none.</summary>
    public int Frame
    {
        get;
        set => this["equipframe"].Skin = "step" + (field = value);
    }

    /// <summary>The text at the lower right, such as the number of items or the upgrade level.</summary>
    public string Count
    {
        get => this["Text"].Text;
        set => this["Text"].Text = value;
    }

    /// <summary>True for a disabled slot with an item. An empty slot never turns grey.</summary>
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

    /// <summary>Shows a socket with the gem of this colour, or an empty one.</summary>
    public void Socket(int number, string? gem = null)
    {
        var socket = this["embed" + number];
        socket.Active = true;
        foreach (var child in socket.Children)
            child.Active = child.Name == gem;
    }

    public void Empty()
    {
        foreach (var child in Children)
            child.Active = child.Name is "color" or "Icon" or "equipframe" or "Text";
        (Level, Picture, Frame, Count) = (EmptyLevel, null, 0, "");
    }
}
