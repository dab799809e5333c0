namespace Gloamhold;

/// <summary>A bench on which the smith works on the ten places for gear: one of them lies in the light.</summary>
public abstract class SmithBench : Workroom
{
    const uint FirstName = 1422; // text

    protected static readonly uint[] Places = [.. Enumerable.Range(0, IPlayer.Slots).Select(static place => (uint)place)];

    readonly Slot[] _arrIcons = null!;
    readonly Widget _place = null!, _thing = null!, _light = null!, _tool = null!;

    /// <summary>The place that lies in the light.</summary>
    protected uint Chosen { get; private set; } = (uint)UIEquipmentType.eEquipWeapon;

    /// <summary>The next step of that place costs him nothing but what he has.</summary>
    public bool IsReady => StateOf(Chosen).Ready;

    /// <summary>The smith is at it: until his work is seen, the window shows what was before.</summary>
    protected bool IsWorking { get; private set; }

    /// <summary>What he said about the last thing that he did to the chosen place.</summary>
    protected string? Verdict { get; private set; }

    protected Widget Light => _light;

    /// <summary>What he works with; it is put away when he is left alone.</summary>
    protected Widget Tool => _tool;

    protected Widget Thing => _thing;

    /// <summary>What he wears in the chosen place.</summary>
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

    /// <summary>If nothing can be done to what lies in the light, something else lies there when he comes.</summary>
    public override void Show()
    {
        if (!IsReady && Places.FirstOrDefault(place => StateOf(place).Ready, Chosen) is var ready && ready != Chosen)
        {
            Choose(ready);
            Refresh();
        }
        base.Show();
    }

    /// <summary>What is done is done: whoever leaves before he has seen it still hears how it went.</summary>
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

    /// <summary>Shows all about the chosen place.</summary>
    protected abstract void ShowChosen();

    /// <summary>How far a place has come here, and whether it can go on now.</summary>
    protected abstract (uint Level, bool Ready) StateOf(uint place);

    protected void Choose(uint place)
    {
        if (!IsWorking)
            (Chosen, Verdict) = (place, null);
    }

    /// <summary>What was done is seen only after so many seconds, when the smith has worked on it.</summary>
    /// <param name="verdict">What he says then.</param>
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

    /// <summary>How much of something is asked for, and what he has of it.</summary>
    protected static void ShowCost(Widget cost, uint id, long need)
    {
        long held = Hero.GetItemAmount(id);
        (cost["need"].Text, cost["have"].Text) = (GameApplication.GetKMBTxt(need), GameApplication.GetKMBTxt(held));
        cost["need"].Warn(held < need);
    }

    /// <summary>Tells how much stronger it has made him.</summary>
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
