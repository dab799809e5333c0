/*
 * Shows one item on a card, beside the worn gear of the same slot if there is some, and offers the
 * actions that suit where the item is. ShowItemInfo sets the item and its owner; Refresh then
 * works out buttons, cards and heights from the present state. PackageSlot, WornSlot and
 * OpenChoice are looked up anew on each use, so the item may move or vanish while the window is
 * open. ShowActions and OnClickUse test the same cases in the same order and must be changed
 * together, or the label won't match what a click does.
 */
namespace Gloamhold;

/// <summary>The details of an item, and what the player can do with it. Gear is shown beside what the hero wears in its slot.</summary>
[Window(eUIGameWndType.eDialogItemDescInfoType)]
public sealed class uiItemDescInfo : uiGameWnd
{
    const float SingleCardWidth = 440, PairedCardWidth = 348, PairedCardOffset = 176;
    const float ButtonHeight = 90, TwoButtonsHeight = 160;

    readonly Widget _worn = null!, _card = null!, _sale = null!, _sellText = null!, _price = null!;
    readonly Button _use = null!, _sell = null!, _off = null!, _lock = null!;

    Item? _item;
    IPlayer? _owner;

    public override int Floor => 5;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("worn", static () =>
        {
            var blade = Hero.GetEquipPackage().GetItemByIdx((int)UIEquipmentType.eEquipWeapon)!;
            (blade._uGemSlotCnt, blade._arrGem[0], blade._arrGem[1]) = (2, 301073, 301034);
            // The jewels were written straight into the fields, so the attributes must be worked
            // out again before they are shown.
            blade.ReCalaculateAttr(Hero);
            Windows.ShowItemDescInfo(blade);
        }),
        ("bag", static () => Windows.ShowItemDescInfo(Hero.GetItemPackage().Items.First(static item => !item.IsEmpty))),
        ("jewels", static () => Windows.ShowItemDescInfo(Hero.GetReward(301073, 5, "sample", shows: false)!)),
        ("promise", static () => Windows.ShowItemDescInfo(Item.CreatePreview(111012))),
        ("ware", static () => Windows.ShowOffered(Item.CreateForSale(101101))),
        ("suit", static () =>
        {
            var piece = Data._arrItemData.First(static item => item._idSuit == 4 && item._subType == (uint)UIEquipmentType.eEquipWeapon);
            Windows.ShowItemDescInfo(Hero.GetReward(piece._id, 1, "sample", shows: false)!);
        }),
    ];

    /// <summary>The item's slot in the hero's package; -1 if it isn't there, so that it can only be viewed.</summary>
    int PackageSlot => Hero.GetItemPackage().SlotOf(_item);

    /// <summary>The gear slot in which the hero wears the item; -1 if he doesn't.</summary>
    int WornSlot => Hero.GetEquipPackage().SlotOf(_item);

    /// <summary>The open list from which the player is choosing this item; null if there is none. The item can then only be chosen.</summary>
    uiSlotSelectFilter? OpenChoice => Windows.IsOpen<uiSlotSelectFilter>() && Windows.Of<uiSlotSelectFilter>() is var list && list.IsListed(_item) ? list : null;

    /// <param name="owner">The hero who has the item; null if nobody does yet.</param>
    public void ShowItemInfo(Item item, IPlayer? owner)
    {
        (_item, _owner) = (item, item.IsPreview ? null : owner);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        // Matches only an item that still has its data; no item at all and one that has lost its
        // data both lead to closing.
        if (_item is not { _itemData: { } data } item)
        {
            Later("gone", 0, Close, real: true); // the item was used up or sold elsewhere
            return;
        }
        // Must run before the heights are worked out, since they depend on which buttons it
        // activates.
        ShowActions(item, data);
        // Drops the pending timer before a new one is set. While the item expires or cools down,
        // the window is updated every half second.
        Cancel("clock");
        if (item._uDisappearTime != 0 || Hero.GetItemCoolTime(data) > 0)
            Later("clock", .5f, Windows.Changed, real: true);
        bool second = _sale.Active || _off.Active;
        // Use together with selling or taking off needs 160, a single one of them 90, and none 0.
        float buttonsHeight = _use.Active && second ? TwoButtonsHeight : _use.Active || second ? ButtonHeight : 0;
        // Compares only gear that isn't worn itself, and only if its slot holds an item with data.
        var worn = data.isEquipment() && WornSlot < 0 && Hero.GetEquipPackage().GetItemByIdx((int)data._subType) is { _itemData: not null } other ? other : null;
        _worn.Active = worn is not null;
        _card.Position = _card.Position with { X = worn is null ? 0 : PairedCardOffset };
        _card.Width = worn is null ? SingleCardWidth : PairedCardWidth;
        int lines = _card.FillCard(item, _owner, worn, isAlternative: _owner is null || _owner == Hero);
        if (worn is not null)
            lines = Math.Max(lines, _worn.FillCard(worn, Hero, item));
        // Both cards get the larger line count, so they end at the same height.
        _card.SetCardHeight(lines, buttonsHeight);
        _worn.SetCardHeight(lines, buttonsHeight);
    }

    void ShowActions(Item item, ItemData data)
    {
        // While the player chooses from a list, the button only confirms the choice, and selling
        // and taking off are hidden.
        if (OpenChoice is { } choice)
        {
            (_use.Active, _use.Enabled, _off.Active, _sale.Active) = (true, choice.Allows(item), false, false);
            _use["label"].Say("1221008");
            return;
        }
        bool mine = PackageSlot >= 0, worn = WornSlot >= 0;
        // Outside the package the price is the default, so most is 0 and the sale is hidden below.
        var (currency, least, most) = mine ? Hero.GetSellPrice(item) : default;
        _lock.Skin = item._nEquitLock != 0 ? "sq-gold" : "sq-slate";
        // For worn gear, use means swapping, so it needs other reachable gear for the same slot.
        // Otherwise the item must be in the package and be gear, merge or fuse, be used together,
        // or have an effect that isn't wasted at home.
        _use.Active = worn ? Hero.ReachableItems.Any(other => other._itemData!.isEquipment() && other._itemData._subType == data._subType)
            : mine && (data.isEquipment() || data.CanMergeOrFuse || data.IsUsedTogether || data._effectType != eItemEffectType.eItemEffectTypeNone && !Player.IsWastedAtHome(data));
        // The first match wins, so a jewel that can be fused is labelled for fusing and not as a
        // plain jewel.
        _use["label"].Say(worn ? "1221004" : data.isEquipment() ? "1221007" : Fusion.Of(data).Length > 0 ? "@fuse" : data.isGem() ? "1221009" : "1221010");
        // The level only holds back gear that is not yet worn; other items ignore it here.
        _use.Enabled = worn || !data.isEquipment() || Hero.GetLevel() >= data._uUseLimitLevel;
        // Overwrites the label and the state set above, so it must follow them. With 2.3 seconds
        // left it shows 3 and disables the button.
        if (Hero.GetItemCoolTime(data) is > 0 and var seconds)
            (_use["label"].Text, _use.Enabled) = ($"<icon=clock> {MathF.Ceiling(seconds)}", false);
        _off.Active = worn;
        _sale.Active = most > 0 && !data.TurnsIntoOther; // the player must not sell it by accident before he knows what is in it
        _sellText.Text = Game.Texts["1221006"] + (item.GetOverlayCnt() > 1 ? $" ×{GameApplication.GetKMBTxt(item.GetOverlayCnt())}" : ""); // the whole stack is sold
        _sell.Enabled = item._nEquitLock == 0;
        _price["txt"].Text = SaleSums.FormatRange(least, most);
        _price["icon"].Icon = Data.GetItemData(currency)?._icon;
    }

    void OnClickUse()
    {
        if (OpenChoice is { } choice)
        {
            // The list was already captured in a local, so closing first doesn't lose it.
            Close();
            choice.Choose(_item!);
            return;
        }
        // A click on worn gear opens the list of gear for that slot, so that another piece can be
        // chosen.
        if (WornSlot is >= 0 and var worn)
        {
            Close();
            Windows.Of<uiSlotSelectFilter>().ShowGearFor(worn);
            return;
        }
        // From here on the item must still have its data and lie in the package; otherwise the
        // click does nothing.
        if (_item is not { _itemData: { } data } item || PackageSlot is var place && place < 0)
            return;
        if (data.isGem())
        {
            Close();
            Windows.Of<uiGemFuse>().SetGem(data);
            return;
        }
        if (!data.isEquipment())
        {
            if (data._effectType == eItemEffectType.eItemEffectTypeChest || data.TurnsIntoOther)
                Close(); // the window with its contents opens below this one
            // Returns the id of a text that says why the item can't be used, or null on success.
            // Apart from the cases above, the window stays open, so the item can be used again.
            if (Hero.UseReachable(data._id, item._uDisappearTime) is { } refusal)
                Windows.HintText(refusal, bad: true);
            return;
        }
        // Only gear gets here. If the hero can't put it on, the window stays open.
        if (Hero.Wear(item))
            Close();
    }

    void OnClickUnmount()
    {
        if (Hero.TakeOffGear(WornSlot))
            Close();
    }

    void OnClickSell() => SaleQuestions.Ask(Hero, [_item!], Sell);

    void Sell(Item[] agreed)
    {
        // An empty array means that the player refused. The slot is looked up now, after the
        // answers, and not when he clicked.
        if (agreed.Length == 0 || !Hero.Sell(PackageSlot))
            return;
        Game.Sound.Interface.Play("getcoin");
        Close();
    }

    void OnClickLock()
    {
        // Flips the lock between 0 and 1 and saves at once.
        _item!._nEquitLock ^= 1;
        Data.SaveUserData();
    }
}
