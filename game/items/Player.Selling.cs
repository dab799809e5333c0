using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What his things are worth, and how he gets rid of them.
public sealed partial class Player
{
    /// <summary>The currency and the amount that a stack sells for; an amount of 0 can't be sold.</summary>
    public (uint Id, long Amount) GetSellPrice(Item item) => item._itemData is not { } data ? default
        : data._uSellObsidian.data > 0 ? (Resource.Obsidian, _roleRight.Effect(data._uSellObsidian.data * item.GetOverlayCnt(), eAETSellObsidian))
        : (Resource.Gold, (long)data._uSellMoney.data * item.GetOverlayCnt());

    /// <summary>Sells what lies in a place of his bag. Jewels in it stay his, and strong gear leaves some dust. False if it is locked or worth nothing.</summary>
    public bool Sell(int place)
    {
        if (_itemPackage.GetItemByIdx(place) is not { _itemData: { } data } item || item._nEquitLock != 0 || GetSellPrice(item) is not { Amount: > 0 } price)
            return false;
        for (int socket = Item.Sockets - 1; socket >= 0; socket--)
            if (item._arrGem[socket] is not 0 and var jewel)
            {
                item._arrGem[socket] = 0;
                GetReward(jewel, 1, nameof(Sell), shows: false);
            }
        uint dust = data.getSoulOfDustID();
        var (least, most) = RecordCells.PairOr0(data._sellSoulOfDust);
        _itemPackage.RemoveItemBySlot((uint)place);
        if (data.isEquipment())
            Did(Deed.SoldGear);
        GetReward(price.Id, price.Amount, nameof(Sell), GainKind.Promised);
        if (dust != 0 && most > 0 && GameSwitch._bSwitchSoulOfDustGet)
            GetReward(dust, GameApplication.Instance.GetRandom().Whole((int)least, (int)most), nameof(Sell));
        return true;
    }
}
