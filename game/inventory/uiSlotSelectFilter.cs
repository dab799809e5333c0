/*
 * Offers the items of an ItemChoice in a panel that slides up, and hands the chosen one to the
 * choice's callback. ShowChoice stores the choice and opens the window; Refresh asks it for its
 * items again each time, decides whether the slot filter is needed, and fills _shownItems, from
 * which the cells are drawn. ShowGearFor is a ready-made choice for one gear slot. The item
 * details use IsListed, Allows and Choose to confirm an item from there.
 */
using System.Numerics;

namespace Gloamhold;

/// <summary>A list that rises from the bottom, from which the player chooses an item.</summary>
[Window(eUIGameWndType.eDialogSlotSelectFilterType)]
public sealed class uiSlotSelectFilter : uiGameWnd
{
    const float RiseSeconds = .16f, RiseDistance = 420, FrameHeight = 92, RowHeight = 120, MinHeight = 300, MaxHeight = 880;
    const int MaxUnfiltered = 8; // items; a longer list can be filtered by gear slot
    const float ListTop = -56, FilterHeight = 64;

    readonly Widget _panel = null!, _title = null!, _none = null!, _filter = null!;
    readonly Button[] _places = null!;
    readonly ListView _things = null!;

    /// <summary>
    /// An empty choice, so that the window has something valid to show before ShowChoice is called.
    /// </summary>
    ItemChoice _choice = new("", "", static () => [], static _ => { });
    Item[] _shownItems = [];
    int _filteredSlot = -1; // -1 for all
    Vector3 _openPosition;

    public override int Floor => 2;

    public override bool Pops => false;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => Windows.Of<uiSlotSelectFilter>().ShowChoice(new("1099", "@nothingFits", static () => Hero.GetEquipPackage().Items.Where(static item => !item.IsEmpty), static _ => { })
        {
            // Falls from 700 for slot 0 over 400 and 100 to -200 for slot 3, so the sample shows
            // gains as well as losses.
            GetPowerGain = static item => 700 - 300 * (int)item._itemData!._subType,
        })),
        ("none", static () => Windows.Of<uiSlotSelectFilter>().ShowGearFor((int)UIEquipmentType.eEquipWeapon)),
    ];

    public void ShowChoice(ItemChoice choice)
    {
        (_choice, _filteredSlot) = (choice, -1);
        _things.ScrollPosition = 0;
        // Counts the items before filtering, so a filter doesn't shrink the panel. One item needs
        // 92 + 120 = 212 and gets 300, three get 452, and seven need 932 but get 880.
        _panel.Height = Math.Clamp(FrameHeight + RowHeight * choice.GetItems().Count(), MinHeight, MaxHeight);
        Windows.Show(this);
    }

    /// <summary>Offers all gear that the hero could wear in a slot, the best first. Gear that needs a higher level comes last.</summary>
    public void ShowGearFor(int slot)
    {
        // From 1422 on, the texts name the gear slots.
        ShowChoice(new((1422 + slot).ToString(), "@nothingToWear", Fitting, static item => Hero.Wear(item)) { GetPowerGain = Hero.PowerGainOf, CanChoose = CanWear });

        // Runs again with each refresh, so gear that has come or gone is noticed. True sorts above
        // false in descending order, which puts wearable gear first.
        IEnumerable<Item> Fitting() => Hero.ReachableItems.Where(item => item._itemData!.isEquipment() && item._itemData._subType == slot)
            .OrderByDescending(CanWear).ThenByDescending(Hero.PowerGainOf);
    }

    /// <summary>
    /// Looks only at the items left after filtering, as of the last refresh.
    /// </summary>
    public bool IsListed(Item? thing) => _shownItems.Contains(thing);

    /// <summary>
    /// A choice without CanChoose yields null, which is not false, so each item is allowed.
    /// </summary>
    public bool Allows(Item thing) => _choice.CanChoose?.Invoke(thing) != false;

    public void Choose(Item thing)
    {
        // Closes first, so the callback runs when the list is out of the way.
        Close();
        _choice.Chosen(thing);
    }

    public override void Show()
    {
        base.Show();
        // Starts 420 below the resting place and glides up. The target is the position stored at
        // layout, so opening again in mid-movement can't shift the panel for good.
        _panel.Position = _openPosition with { Y = _openPosition.Y - RiseDistance };
        _panel.MoveTo(_openPosition, RiseSeconds).Ease(Ease.OutSine).Real();
    }

    public override void Refresh()
    {
        _title.Say(_choice.Title);
        _none.Say(_choice.EmptyText);
        // Taken once, because the choice may work out its items anew each time they are listed.
        Item[] things = [.. _choice.GetItems()];
        _none.Active = things.Length == 0;
        bool[] hasGearFor = [.. _places.Select((_, slot) => things.Any(item => item._itemData!.isEquipment() && item._itemData._subType == slot))];
        // Needs at least 9 items, with gear for at least two slots; otherwise filtering would gain
        // nothing.
        _filter.Active = things.Length > MaxUnfiltered && hasGearFor.Count(static here => here) > 1;
        // Goes back to all items if the filter row is hidden or the filtered slot has no gear
        // left. This must precede the buttons, which mark the filtered slot.
        if (!_filter.Active || _filteredSlot >= 0 && !hasGearFor[_filteredSlot])
            _filteredSlot = -1;
        foreach (var (slot, button) in _places.Index())
            (button.Enabled, button.Skin) = (hasGearFor[slot], slot == _filteredSlot ? "sq-gold" : "sq-slate");
        // The filter row takes its height from the list: with it, the top moves from -56 to -120
        // and the height offset from -92 to -156.
        float filter = _filter.Active ? FilterHeight : 0;
        (_things.Height, _things.Position) = (new(-FrameHeight - filter, Share: 1), _things.Position with { Y = ListTop - filter });
        _shownItems = [.. things.Where(item => _filteredSlot < 0 || item._itemData!._subType == _filteredSlot)];
        // Set after _shownItems, which the cell filler indexes without a check.
        _things.Count = _shownItems.Length;
    }

    protected override void OnLaidOut()
    {
        _openPosition = _panel.Position;
        _things.FillCell = (index, cell) => Fill(cell, _shownItems[index]);
        foreach (var (slot, button) in _places.Index())
        {
            button["icon"].Icon = ItemSlots.PlaceholderIcon((uint)slot);
            // A second click on the same slot removes the filter. Either way the list starts at
            // its top again.
            button.Clicked = () => (_filteredSlot, _things.ScrollPosition) = (_filteredSlot == slot ? -1 : slot, 0);
        }
    }

    static bool CanWear(Item gear) => gear._itemData!._uUseLimitLevel <= Hero.GetLevel();

    void Fill(Widget cell, Item item)
    {
        bool worn = Hero.GetEquipPackage().SlotOf(item) >= 0;
        var slot = (Slot)cell["slot"];
        slot.Show(item, Hero, worn);
        slot.Mark("better", false);
        cell["name"].ShowName(item);
        // Without a description from the choice, the item's own fight value is shown.
        cell["about"].Text = _choice.Describe?.Invoke(item) ?? $"<icon=swords> {GameApplication.GetWholeTxt(IPlayer.CalaculateFightValue(item._itemAttr, bEquipment: true))}";
        cell.ShowGain(_choice.GetPowerGain?.Invoke(item) ?? 0);
        ((Button)cell["take"]).Enabled = Allows(item);
        ((Button)cell["take"]).Clicked = () => Choose(item);
    }
}
