namespace Gloamhold;

/// <summary>A workbench for the ten gear slots. The chosen one is shown large in the middle.</summary>
public abstract class SmithBench : Workroom
{
    const uint FirstSlotNameText = 1422;

    protected static readonly uint[] AllSlots = [.. Enumerable.Range(0, IPlayer.GearSlots).Select(static place => (uint)place)];

    readonly Slot[] _arrIcons = null!;
    readonly Widget _place = null!, _thing = null!, _light = null!, _tool = null!;

    protected uint ChosenSlot { get; private set; } = (uint)UIEquipmentType.eEquipWeapon;

    public bool CanImproveChosen => GetSlotState(ChosenSlot).Ready;

    /// <summary>True while the smith works. Until the work is done, the window shows the old state.</summary>
    protected bool IsWorking { get; private set; }

    /// <summary>What the smith says about the last work on the chosen slot; null for nothing.</summary>
    protected string? SmithsWords { get; private set; }

    protected Widget Light => _light;

    protected Widget ToolPicture => _tool;

    protected Widget ItemPicture => _thing;

    /// <summary>The gear that the hero wears in the chosen slot; null if it is empty.</summary>
    protected ItemData? WornItem => GetWornGear(ChosenSlot)?._itemData;

    public sealed override void Refresh()
    {
        if (IsWorking)
            return;
        foreach (var (place, slot) in _arrIcons.Index())
            Fill(slot, (uint)place);
        _place.Text = SlotName(ChosenSlot);
        (_thing.Icon, _thing.Alpha) = (WornItem?._icon ?? ItemSlots.PlaceholderIcon(ChosenSlot), WornItem is null ? ItemSlots.MissingAlpha : 1);
        ShowChosen();
    }

    /// <summary>Opens with a slot that the hero can improve, if there is one.</summary>
    public override void Show()
    {
        if (!CanImproveChosen && AllSlots.FirstOrDefault(place => GetSlotState(place).Ready, ChosenSlot) is var ready && ready != ChosenSlot)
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
            Windows.HintText(SmithsWords!);
        (IsWorking, SmithsWords, _tool.Active) = (false, null, false);
        Cancel("work");
    }

    protected override void OnLaidOut()
    {
        foreach (var (place, slot) in _arrIcons.Index())
            slot.Clicked = () => Choose((uint)place);
    }

    protected static string SlotName(uint place) => Records.Text(FirstSlotNameText + place);

    protected abstract void ShowChosen();

    /// <summary>Returns the level of a slot at this bench, and whether the hero can improve it now.</summary>
    protected abstract (uint Level, bool Ready) GetSlotState(uint place);

    protected void Choose(uint place)
    {
        if (!IsWorking)
            (ChosenSlot, SmithsWords) = (place, null);
    }

    /// <summary>Shows the smith at work for some seconds, and then the result.</summary>
    /// <param name="words">What the smith says at the end.</param>
    protected void ShowWork(float seconds, string words, Action finished)
    {
        (IsWorking, SmithsWords) = (true, words);
        Game.MoneySound.MuteThisFrame();
        Later("work", seconds, () =>
        {
            IsWorking = false;
            Refresh();
            finished();
        }, real: true);
    }

    /// <summary>Shows a price, and how much of the currency the hero has.</summary>
    protected static void ShowCost(Widget cost, uint id, long need)
    {
        long held = Hero.GetItemAmount(id);
        (cost["need"].Text, cost["have"].Text) = (GameApplication.GetDistinctTxt(need, held), GameApplication.GetDistinctTxt(held, need));
        cost["need"].RedIf(held < need);
    }

    protected static void ShowPower(long before) => Windows.Of<uiNotify>().ShowFightValueChange(before);

    void Fill(Slot slot, uint place)
    {
        var (level, ready) = GetSlotState(place);
        slot.Empty();
        if (GetWornGear(place) is { _itemData: { } data } item)
            (slot.Level, slot.Picture) = ((int)item.GetItemColorLev(), data._icon);
        else
            slot.Picture = ItemSlots.PlaceholderIcon(place);
        slot["Icon"].Alpha = GetWornGear(place)?._itemData is null ? ItemSlots.MissingAlpha : 1;
        slot.Count = level > 0 ? "+" + level : "";
        slot.Mark("select", place == ChosenSlot);
        slot.Mark("better", ready);
    }

    static Item? GetWornGear(uint place) => Hero.GetEquipPackage().GetItemByIdx((int)place);
}
