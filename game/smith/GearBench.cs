namespace Gloamhold;

/// <summary>A workbench for a single piece of gear. What the hero wears is shown around it; a click on the piece offers all the others.</summary>
public abstract class GearBench : Workroom
{
    const float FlashSeconds = .7f;

    protected readonly Slot[] _worn = null!;
    protected readonly Slot _slot = null!;
    protected readonly Widget _name = null!, _light = null!;

    /// <summary>The gear on the bench; null if the hero has none that fits.</summary>
    protected Item? Gear { get; private set; }

    protected abstract (string Title, string Text) Explanation { get; }

    /// <summary>The text id of what the player has to do before he can choose other gear; null if there is nothing.</summary>
    protected virtual string? WhyNotSwitch => null;

    protected abstract bool CanWorkOn(Item gear);

    protected virtual Item? GetDefaultGear(IEnumerable<Item> fitting) => fitting.FirstOrDefault();

    /// <summary>Returns the text for a piece in the list of gear to choose from; null to show its power.</summary>
    protected virtual Func<Item, string>? Describe => null;

    protected virtual void OnGearChosen() { }

    public void Choose(Item? gear)
    {
        if (Gear == gear)
            return;
        Gear = gear;
        OnGearChosen();
        Windows.Changed();
    }

    public override void Refresh()
    {
        if (Gear is null || !IsOwned(Gear) || !CanWorkOn(Gear))
            Choose(GetDefaultGear(GetFittingGear()));
        foreach (var (place, slot) in _worn.Index())
        {
            var worn = Hero.GetEquipPackage().GetItemByIdx(place);
            slot.ShowWorn(Hero, place);
            slot.Mark("levlimit", "");
            slot.Mark("select", worn == Gear && Gear is not null);
            slot.Alpha = worn is { IsEmpty: false } && CanWorkOn(worn) ? 1 : .45f;
            slot.Clicked = () =>
            {
                if (worn is { IsEmpty: false } && CanWorkOn(worn) && CanSwitch())
                    Choose(worn);
            };
        }
        _slot.Show(Gear, Hero);
        _slot.Mark("levlimit", "");
        _slot.Mark("add", Gear is null);
        _slot.Mark("better", false);
        _slot.Clicked = PickGear;
        _name.ShowName(Gear, none: Records.Text(1099));
    }

    protected IEnumerable<Item> GetFittingGear() => Hero.ReachableGear.Where(CanWorkOn);

    protected void ShowSuccess(string sound, long before)
    {
        Game.Sound.Interface.Play(sound);
        _light.Flash(FlashSeconds, alpha: 1);
        Windows.Of<uiNotify>().ShowFightValueChange(before);
    }

    /// <summary>True if the hero still has this gear. The object of sold gear stays in its slot, empty or with another item.</summary>
    static bool IsOwned(Item gear) => gear._itemData?.isEquipment() == true
        && (Hero.GetEquipPackage().SlotOf(gear) >= 0 || Hero.GetItemPackage().SlotOf(gear) >= 0 || Hero.GetTempPackage().SlotOf(gear) >= 0);

    void PickGear()
    {
        if (CanSwitch())
            Windows.Of<uiSlotSelectFilter>().ShowChoice(new("1099", "@nothingFits", GetFittingGear, Choose) { Describe = Describe });
    }

    /// <summary>True if the player can choose other gear now. If not, he is told why.</summary>
    protected bool CanSwitch()
    {
        if (WhyNotSwitch is { } reason)
            Windows.HintText(reason, bad: true);
        return WhyNotSwitch is null;
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain(Explanation.Title, Explanation.Text);
}
