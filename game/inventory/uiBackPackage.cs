/*
 * Shows the items within the hero's reach in a grid, with a filter by kind, the room left and the
 * hero's money. Refresh tidies the packages, then rebuilds _shownItems and _slotCount; the cell
 * filler set in OnLaidOut reads both, so it relies on Refresh having run. Cells beyond the items
 * are free slots, and those beyond _slotCount are slots for sale.
 */
namespace Gloamhold;

/// <summary>The hero's bag, and at home the storage too.</summary>
[Window(eUIGameWndType.eDialogBackPackageType)]
public sealed class uiBackPackage : HeroPage
{
    readonly ListView _grid = null!;
    readonly Toggle[] _kinds = null!;
    readonly Widget _gold = null!, _gems = null!, _obsidian = null!, _room = null!, _none = null!;
    readonly Button _more = null!, _byColour = null!;

    readonly List<Item> _shownItems = [];
    int _slotCount; // the number of slots that the hero has

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("full", () =>
        {
            SampleHero.FillBag(Hero, Data);
            foreach (var item in Hero.ReachableItems.Take(7))
                item.IsNew = true;
            Windows.Show(this);
        }),
    ];

    /// <summary>Opens the slots that the hero has earned by his depth, so that he needn't buy them.</summary>
    public override void Show()
    {
        // One step of slots opens per round, each with its own hint, until none is left that the
        // hero has reached.
        while (Hero.OpenReachedSlots(bag: true))
            Windows.HintText("8079");
        base.Show();
    }

    public override void Refresh()
    {
        if (Game.IsInGame)
            Hero.GetItemPackage().Cleanup(bItempackage: true);
        else
            Hero.TidyStorage();
        int kind = Array.FindIndex(_kinds, static kind => kind.On); // 0 shows all items, 1 gear, 2 the others
        _shownItems.Clear();
        // If no toggle is on, the index is -1, which counts as no filter just like 0.
        _shownItems.AddRange(Hero.ReachableItems.Where(item => kind < 1 || item._itemData!.isEquipment() == (kind == 1)));
        _byColour.Enabled = Hero.ReachableItems.Any(static item => item._itemData!.isEquipment());
        int room = (int)(Hero.GetPackageSize() + (Game.IsInGame ? 0 : Hero.GetStorePackageSize()));
        _more.OfferMoreSlots(bag: true);
        // If there are more items than room, say 62 for 60 slots, 62 cells still show them, and
        // the slots for sale start after those.
        _slotCount = Math.Max(_shownItems.Count, room);
        // Reads _more.Active, which OfferMoreSlots has just set, so that call must stay above.
        _grid.Count = kind < 1 ? _slotCount + (_more.Active ? (int)Player.SlotsPerStep : 0) : _shownItems.Count; // free slots are only shown without a filter
        _none.Active = _grid.Count == 0;
        _room.Text = $"{Hero.ReachableItems.Count()}/{room}";
        _room.RedIf(Hero.ReachableItems.Count() >= room);
        _gold.Text = GameApplication.GetKMBTxt(Hero.GetMoney());
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _obsidian.Text = GameApplication.GetKMBTxt(Hero.GetObsidian());
    }

    public override void Hide()
    {
        base.Hide();
        Hero.GetItemPackage().SetSeen();
    }

    protected override void OnLaidOut()
    {
        _grid.FillCell = (index, cell) =>
        {
            var slot = (Slot)cell;
            slot.Show(_shownItems.ElementAtOrDefault(index));
            slot.Mark("new", _shownItems.ElementAtOrDefault(index)?.IsNew == true);
            if (index >= _slotCount)
                slot.OfferSlot(bag: true);
            // Has to come last, because OfferSlot sets the click handler that decides this.
            slot.Enabled = slot.Clicked is not null;
        };
        // Switched on before the handlers are attached, so that the layout itself doesn't report a
        // change.
        _kinds[0].On = true;
        foreach (var kind in _kinds)
            kind.Changed = static _ => Windows.Changed();
    }
}
