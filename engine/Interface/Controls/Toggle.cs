using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A button that is on or off.</summary>
public class Toggle(string name, Node parent) : Button(name, parent)
{
    /// <summary>Whoever sets it to what it already is changes and reports nothing.</summary>
    public bool On
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value && Exclusive)
                SwitchOthersOff();
            OnSwitched();
            if (Shown)
                Changed?.Invoke(value);
        }
    }

    /// <summary>Only one of the exclusive toggles beside each other is on: a click switches it on, and the others off.</summary>
    public bool Exclusive { get; set; }

    /// <summary>A click leads elsewhere, and switches nothing here.</summary>
    public bool Leads { get; set; }

    /// <summary>The skin while it is on, if that is another.</summary>
    public string? SkinOn { get; set; }

    /// <summary>Told of every change while it is shown, also of one that code made.</summary>
    public Action<bool>? Changed { get; set; }

    protected override string? SkinNow => On ? SkinOn ?? Skin : Skin;

    protected internal override void OnClicked(Vector2 at)
    {
        if (Enabled && !Leads)
            On = Exclusive || !On;
        base.OnClicked(at);
    }

    /// <summary>It shall look as it is now.</summary>
    protected virtual void OnSwitched() { }

    void SwitchOthersOff()
    {
        foreach (var other in Above!.Children.ToArray())
            if (other is Toggle { Exclusive: true } toggle && toggle != this)
                toggle.On = false;
    }
}
