namespace Gloamhold;

/// <summary>A bench at the smithy on which one piece of gear lies. What the hero wears is around it; anything else comes from the storage by a tap on the piece.</summary>
public abstract class GearBench : Workroom
{
    const float FlashSeconds = .7f;

    protected readonly Slot[] _worn = null!;
    protected readonly Slot _slot = null!;
    protected readonly Widget _name = null!, _light = null!;

    /// <summary>The piece that lies here; null if he has none that fits.</summary>
    protected Item? Gear { get; private set; }

    /// <summary>What the "i" tells.</summary>
    protected abstract (string Title, string Text) Explanation { get; }

    /// <summary>What has to be done first, before anything else can lie here; null if nothing has.</summary>
    protected virtual string? Unfinished => null;

    /// <summary>Something can be done with that piece here.</summary>
    protected abstract bool Fits(Item gear);

    /// <summary>The piece that lies here when the window opens, out of those that fit.</summary>
    protected virtual Item? Favourite(IEnumerable<Item> fitting) => fitting.FirstOrDefault();

    /// <summary>What is told of a piece where the player chooses one; null for its power.</summary>
    protected virtual Func<Item, string>? About => null;

    /// <summary>Another piece lies here now.</summary>
    protected virtual void OnChosen() { }

    public void Choose(Item? gear)
    {
        if (Gear == gear)
            return;
        Gear = gear;
        OnChosen();
        Windows.Changed();
    }

    public override void Refresh()
    {
        if (Gear is null || !Has(Gear) || !Fits(Gear))
            Choose(Favourite(Owned()));
        foreach (var (place, slot) in _worn.Index())
        {
            var worn = Hero.GetEquipPackage().GetItemByIdx(place);
            slot.ShowWorn(Hero, place);
            slot.Mark("levlimit", "");
            slot.Mark("select", worn == Gear && Gear is not null);
            slot.Alpha = worn is { IsEmpty: false } && Fits(worn) ? 1 : .45f;
            slot.Clicked = () =>
            {
                if (worn is { IsEmpty: false } && Fits(worn) && IsFree())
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

    /// <summary>All gear that fits.</summary>
    protected IEnumerable<Item> Owned() => Hero.Gear.Where(Fits);

    /// <summary>Lets the light shine for a moment, and counts to the power that came of it.</summary>
    protected void Celebrate(string sound, long before)
    {
        Game.Sound.Interface.Play(sound);
        _light.Flash(FlashSeconds, alpha: 1);
        Windows.Of<uiNotify>().ShowFightValueChange(before);
    }

    /// <summary>It is still his. What he has sold leaves an empty place, in which anything may lie later.</summary>
    static bool Has(Item gear) => gear._itemData?.isEquipment() == true
        && (Hero.GetEquipPackage().PlaceOf(gear) >= 0 || Hero.GetItemPackage().PlaceOf(gear) >= 0 || Hero.GetTempPackage().PlaceOf(gear) >= 0);

    void PickGear()
    {
        if (IsFree())
            Windows.Of<uiSlotSelectFilter>().Pick(new("1099", "@nothingFits", Owned, Choose) { About = About });
    }

    /// <summary>Whether he can turn to something else now; if not, he is told why.</summary>
    protected bool IsFree()
    {
        if (Unfinished is { } first)
            Windows.HintText(first, bad: true);
        return Unfinished is null;
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain(Explanation.Title, Explanation.Text);
}
