/*
 * Shows a single item with its text, attributes, power and price, and offers to use, sell or lock
 * it. ShowItemInfo sets the item and opens the window, and Refresh draws it again from the item's
 * present state. What is allowed depends on where the item lies: Place and Worn search for it at
 * each read, so they stay right after it has moved. Things found in neither place can just be
 * looked at.
 */
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A thing in all its details, beside what the hero wears in its place, and what he can do with it.</summary>
[Window(eUIGameWndType.eDialogItemDescInfoType)]
public sealed class uiItemDescInfo : uiGameWnd
{
    const float Tall = 640, Low = 420;
    const uint Better = 0x7DF06A, Worse = 0xFF7A6A;

    readonly Slot _slot = null!;
    readonly Widget _card = null!, _name = null!, _kind = null!, _powerLine = null!, _power = null!, _gain = null!, _up = null!, _down = null!, _right = null!, _desc = null!, _price = null!, _buttons = null!;
    readonly ListView _attrs = null!;
    readonly Button _use = null!, _sell = null!, _lock = null!;

    /// <summary>
    /// A reference to the live item, not a copy, so its data can vanish while the card is open;
    /// Refresh and the use button check for that.
    /// </summary>
    Item? _item;

    public override int Floor => 5;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("worn", static () => Windows.ShowItemDescInfo(Hero.GetEquipPackage().GetItemByIdx((int)UIEquipmentType.eEquipWeapon) ?? new())),
        ("bag", static () => Windows.ShowItemDescInfo(Hero.GetItemPackage().Items.First(static item => !item.IsEmpty))),
    ];

    /// <summary>Where it lies in his bag; -1 if it lies elsewhere, and can only be looked at.</summary>
    int Place => Hero.GetItemPackage().PlaceOf(_item);

    /// <summary>The place where he wears it; -1 if he doesn't.</summary>
    int Worn => Hero.GetEquipPackage().PlaceOf(_item);

    public void ShowItemInfo(Item item)
    {
        _item = item;
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_item is not { _itemData: { } data } item)
        {
            // Put off with a delay of 0 instead of closing in the middle of a refresh.
            Later("gone", 0, Close, real: true); // it was used up or sold elsewhere
            return;
        }
        bool gear = data.isEquipment(), mine = Place >= 0;
        _slot.Show(item);
        _name.Text = data.getPreTitleAndName();
        _name.TextColour = Item.GetItemColorLevColor(item.GetItemColorLev());
        _kind.Text = data.getTypeName();
        _desc.Text = data.getDesc();
        _right.Text = item._uRightId != 0 && Data.GetRightData(item._uRightId) is { } right ? Records.Text(right._descID) : "";
        _card.Height = gear ? Tall : Low;
        ShowPower(item, gear);
        // Only gear from the bag is compared. Its _subType doubles as the index of the place where
        // it would be worn.
        var worn = gear && mine ? Hero.GetEquipPackage().GetItemByIdx((int)data._subType) : null;
        _attrs.Active = gear;
        if (gear)
            _attrs.Show(item._itemAttr, worn?._itemData is null ? null : worn._itemAttr);
        ShowActions(item, data, mine);
    }

    /// <summary>
    /// Compares the power of the item with what is worn in its place: 1200 against 1000 shows the
    /// up mark and 200 in the better colour. If the item isn't in the bag or the place is empty, it
    /// is compared with itself, so the difference is 0 and no mark or gain appears.
    /// </summary>
    void ShowPower(Item item, bool gear)
    {
        _powerLine.Active = gear;
        if (!gear)
            return;
        long power = IPlayer.CalaculateFightValue(item._itemAttr, true);
        long worn = Place >= 0 && Hero.GetEquipPackage().GetItemByIdx((int)item._itemData!._subType) is { _itemData: not null } other ? IPlayer.CalaculateFightValue(other._itemAttr, true) : power;
        _power.Text = GameApplication.GetKMBTxt(power);
        (_up.Active, _down.Active, _gain.Active) = (power > worn, power < worn, power != worn);
        _gain.Text = GameApplication.GetKMBTxt(Math.Abs(power - worn));
        _gain.TextColour = Colour.Of(power > worn ? Better : Worse);
    }

    void ShowActions(Item item, ItemData data, bool mine)
    {
        var (currency, least, most) = Hero.GetSellPrice(item);
        _buttons.Active = mine || Worn >= 0;
        _lock.Active = mine && data.isEquipment();
        _lock.Skin = item._nEquitLock != 0 ? "sq-gold" : "sq-slate";
        _use.Active = data.isEquipment() || data.isGem() || data._effectType != eItemEffectType.eItemEffectTypeNone;
        // The order matters: worn gear is also equipment, so being worn must be asked first.
        _use["label"].Say(Worn >= 0 ? "1221004" : data.isEquipment() ? "1221007" : data.isGem() ? "1221009" : "1221010");
        // The level limit holds for putting gear on only; a worn piece and other things can be
        // used at any level.
        _use.Enabled = Worn >= 0 || !data.isEquipment() || Hero.GetLevel() >= data._uUseLimitLevel;
        _sell.Active = mine && most > 0;
        _sell.Enabled = item._nEquitLock == 0;
        // A single number if both ends of the price are the same, otherwise the range.
        _price["txt"].Text = least == most ? GameApplication.GetKMBTxt(most) : $"{least}–{most}";
        (_price.Children[0] as Widget)!.Icon = Data.GetItemData(currency)?._icon;
    }

    void OnClickUse()
    {
        // Worn gear isn't in the bag, so this has to come before the check below, which would turn
        // it away. It leads to the choice of gear for that place.
        if (Worn is >= 0 and var worn)
        {
            Close();
            Windows.Of<uiSlotSelectFilter>().PickGear(worn);
            return;
        }
        if (_item is not { _itemData: { } data } item || Place is var place && place < 0)
            return;
        if (data.isGem())
        {
            // A jewel isn't used up here; the fusing window takes over with its kind.
            Close();
            Windows.Of<uiGemFuse>().SetGem(data);
            return;
        }
        if (!data.isEquipment())
        {
            if (data._effectType == eItemEffectType.eItemEffectTypeChest || data._exchangeID != 0)
                Close(); // what it opens, or becomes, is shown below this card
            // Goes by item id and time of expiry, not by the place of this card's item.
            Hero.GetItemPackage().UseItem(Hero, data._id, item._uDisappearTime);
            Data.SaveUserData();
            return;
        }
        // The card stays open if the hero can't wear it.
        if (Hero.Wear(item))
            Close();
    }

    void OnClickSell() => SaleQuestions.Ask(Hero, [_item!], Sell);

    void Sell(Item[] agreed)
    {
        // Place is read only now, after the question was answered, so it is where the item lies at
        // this moment. If nothing was agreed on or the sale fails, the card stays.
        if (agreed.Length == 0 || !Hero.Sell(Place))
            return;
        Game.Sound.Interface.Play("getcoin");
        Close();
    }

    void OnClickLock()
    {
        // Flips between 0 and 1. A locked item can't be sold, and saving at once keeps the lock.
        _item!._nEquitLock ^= 1;
        Data.SaveUserData();
    }
}
