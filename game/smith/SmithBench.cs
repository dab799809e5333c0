namespace Gloamhold;

/// <summary>A workbench for the ten gear slots. The chosen one is shown large in the middle.</summary>
public abstract class SmithBench : Workroom
{
    const uint FirstName = 1422;

    protected static readonly uint[] Places = [.. Enumerable.Range(0, IPlayer.Slots).Select(static place => (uint)place)];

    readonly Slot[] _arrIcons = null!;
    readonly Widget _place = null!, _thing = null!, _light = null!, _tool = null!;

    protected uint Chosen { get; private set; } = (uint)UIEquipmentType.eEquipWeapon;

    /// <summary>True if the hero can improve the chosen slot now.</summary>
    public bool IsReady => StateOf(Chosen).Ready;

    /// <summary>True while the smith works. Until the work is done, the window shows the old state.</summary>
    protected bool IsWorking { get; private set; }

    /// <summary>What the smith says about the last work on the chosen slot; null for nothing.</summary>
    protected string? Verdict { get; private set; }

    protected Widget Light => _light;

    /// <summary>The smith's tool, visible during the work.</summary>
    protected Widget Tool => _tool;

    protected Widget Thing => _thing;

    /// <summary>The gear that the hero wears in the chosen slot; null if it is empty.</summary>
    protected ItemData? Worn => Gear(Chosen)?._itemData;

    public sealed override void Refresh()
    {
        if (IsWorking)
            return;
        foreach (var (place, slot) in _arrIcons.Index())
            Fill(slot, (uint)place);
        _place.Text = NameOf(Chosen);
        (_thing.Icon, _thing.Alpha) = (Worn?._icon ?? ItemSlots.Outline(Chosen), Worn is null ? ItemSlots.Faint : 1);
        ShowChosen();
    }

    /// <summary>Opens with a slot that the hero can improve, if there is one.</summary>
    public override void Show()
    {
        if (!IsReady && Places.FirstOrDefault(place => StateOf(place).Ready, Chosen) is var ready && ready != Chosen)
        {
            Choose(ready);
            Refresh();
        }
        base.Show();
    }

    /// <summary>Closes the window. If the smith is still at work, the result is shown as a message, because it already counts.</summary>
    public override void Hide()
    {
        base.Hide();
        if (IsWorking)
            Windows.HintText(Verdict!);
        (IsWorking, Verdict, _tool.Active) = (false, null, false);
        Cancel("work");
    }

    protected override void OnLaidOut()
    {
        foreach (var (place, slot) in _arrIcons.Index())
            slot.Clicked = () => Choose((uint)place);
    }

    protected static string NameOf(uint place) => Records.Text(FirstName + place);

    /// <summary>Shows the details of the chosen slot.</summary>
    protected abstract void ShowChosen();

    /// <summary>Returns the level of a slot at this bench, and whether the hero can improve it now.</summary>
    protected abstract (uint Level, bool Ready) StateOf(uint place);

    protected void Choose(uint place)
    {
        if (!IsWorking)
            (Chosen, Verdict) = (place, null);
    }

    /// <summary>Shows the smith at work for some seconds, and then the result.</summary>
    /// <param name="verdict">What the smith says at the end.</param>
    protected void Work(float seconds, string verdict, Action seen)
    {
        (IsWorking, Verdict) = (true, verdict);
        Game.MoneySound.Cover();
        Later("work", seconds, () =>
        {
            IsWorking = false;
            Refresh();
            seen();
        }, real: true);
    }

    /// <summary>Shows a price, and how much of the currency the hero has.</summary>
    protected static void ShowCost(Widget cost, uint id, long need)
    {
        long held = Hero.GetItemAmount(id);
        (cost["need"].Text, cost["have"].Text) = (GameApplication.GetKMBTxt(need), GameApplication.GetKMBTxt(held));
        cost["need"].Warn(held < need);
    }

    protected static void ShowPower(long before) => Windows.Of<uiNotify>().ShowFightValueChange(before);

    void Fill(Slot slot, uint place)
    {
        var (level, ready) = StateOf(place);
        slot.Empty();
        if (Gear(place) is { _itemData: { } data } item)
            (slot.Level, slot.Picture) = ((int)item.GetItemColorLev(), data._icon);
        else
            slot.Picture = ItemSlots.Outline(place);
        slot["Icon"].Alpha = Gear(place)?._itemData is null ? ItemSlots.Faint : 1;
        slot.Count = level > 0 ? "+" + level : "";
        slot.Mark("select", place == Chosen);
        slot.Mark("better", ready);
    }

    static Item? Gear(uint place) => Hero.GetEquipPackage().GetItemByIdx((int)place);
}
