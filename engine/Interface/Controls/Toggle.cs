using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A button that is on or off.</summary>
public class Toggle(string name, Node parent) : Button(name, parent)
{
    /// <summary>True if the toggle is on. Setting the same value again does nothing.</summary>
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

    /// <summary>True if a click turns the toggle on and all other exclusive ones with the same parent off.</summary>
    public bool Exclusive { get; set; }

    /// <summary>True if a click opens something else and does not change the toggle.</summary>
    public bool LeadsElsewhere { get; set; }

    /// <summary>The name of the skin while the toggle is on; null keeps the normal one.</summary>
    public string? SkinOn { get; set; }

    /// <summary>Called after every change while the toggle is shown, also for changes by code.</summary>
    public Action<bool>? Changed { get; set; }

    protected override string? SkinNow => On ? SkinOn ?? Skin : Skin;

    protected internal override void OnClicked(Vector2 at)
    {
        if (Enabled && !LeadsElsewhere)
            On = Exclusive || !On;
        base.OnClicked(at);
    }

    /// <summary>Called after every change, to update the look.</summary>
    protected virtual void OnSwitched() { }

    void SwitchOthersOff()
    {
        foreach (var other in ParentWidget!.Children.ToArray())
            if (other is Toggle { Exclusive: true } toggle && toggle != this)
                toggle.On = false;
    }
}
