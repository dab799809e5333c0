using static Gloamhold.eAddonEffectType;
using static Gloamhold.eShopType;

namespace Gloamhold;

// The merchant's shop, which has three shelves.
public sealed partial class Player
{
    /// <summary>How often the hero can still renew all shelves for free today.</summary>
    [Saved] public RandomData._INT _nFreeShopFreetime;

    [Saved("gemshop")] readonly Shop _gemShop = new(eShopTypeGem);
    [Saved("moneyshop")] readonly Shop _moneyShop = new(eShopTypeMoney);
    [Saved("equipshop")] readonly Shop _equipShop = new(eShopTypeGemEquip);

    bool _bAutoReflashShop; // true to renew the gold shelf at the next visit

    public Shop GetGemShop() => _gemShop;

    public Shop GetMoneyShop() => _moneyShop;

    public Shop GetEquipShop() => _equipShop;

    /// <summary>True if the player has seen the gem shelf since the game started.</summary>
    public bool HasSeenGemShop { get; set; }

    /// <summary>True if the player hasn't seen the gem shelf, and has a film and a free renewal left for it. The goods aren't checked: they may change on opening.</summary>
    public bool HasShopGift => !HasSeenGemShop && VideosForWares > 0 && _nFreeShopFreetime.data > 0;

    Shop[] Shelves => [_gemShop, _moneyShop, _equipShop];

    public void CheckShopReflash()
    {
        uint now = GameApplication.Instance.GetServerTime();
        foreach (var shop in Shelves)
        {
            shop.CorrectRefreshTime();
            if (now >= shop._nextFlashTime || shop == _moneyShop && _bAutoReflashShop)
            {
                shop.RefreshShop(GetMaxMapLev());
                DataManager.Instance().SaveUserData();
            }
        }
        _bAutoReflashShop = false;
    }

    /// <summary>How often the hero can still renew all shelves for gems today.</summary>
    public int RestocksLeft => _uRefreshTimes[(int)_eRefreshType.Shop0];

    /// <summary>The price for renewing all shelves, in gems.</summary>
    public static int RestockPrice => DataManager.Instance().GetGameConfig()._shopReflashCostGem.data;

    /// <summary>Renews all shelves for free. Returns false if that is no longer possible today.</summary>
    public bool RestockForFree()
    {
        if (_nFreeShopFreetime.data <= 0)
            return false;
        _nFreeShopFreetime.data--;
        RestockShops();
        return true;
    }

    /// <summary>Renews all shelves for gems, even if the hero has got a free renewal while the question was open.</summary>
    public void BuyRestock()
    {
        if (RestocksLeft <= 0 || !Pay(RestockPrice, nameof(BuyRestock)))
            return;
        _uRefreshTimes[(int)_eRefreshType.Shop0]--;
        RestockShops();
    }

    void RestockShops()
    {
        foreach (var shop in Shelves)
            shop.RefreshShop(GetMaxMapLev());
        Did(Deed.RefreshedShop);
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Returns the price for the chosen number of a ware, after all discounts.</summary>
    public long GetPrice(ShopWare ware)
    {
        float advantageFactor = ware.Row.priceType switch
        {
            Resource.Gems => _roleRight.Effect(1f, eAETReduceShopDomaindCost),
            Resource.Gold => _roleRight.Effect(1f, eAETReduceShopCoinsCost),
            _ => 1,
        };
        decimal priceFactor = Math.Max(0, (decimal)advantageFactor - (100 - ware.Percent) / 100m); // decimal, because float errors would round a price of 80 up to 81
        return (long)decimal.Ceiling(priceFactor * ware.Count * ware.Row.price.data);
    }

    /// <summary>Buys the chosen number of a ware. If that is impossible, tells the player why and returns false.</summary>
    public bool Buy(ShopWare ware)
    {
        var (item, count, price, currency) = (ware.Item, ware.Count, GetPrice(ware), ware.Row.priceType);
        bool inShop = Array.Exists(Shelves, shop => shop.Wares.Contains(ware));
        if (count == 0 || !inShop && !_cart.Wares.Contains(ware))
        {
            uiManager.Instance.HintText("@wareGone", bad: true); // new goods came while the question was open
            return false;
        }
        if (Lacks(currency, price) || !Trade(item, count, currency, price, () => ware.ReduceStock(count)))
            return false;
        Did(Deed.Bought);
        if (inShop)
            Did(Deed.BoughtInShop);
        return true;
    }

    /// <summary>Pays for an item and gives it to the hero. If that is impossible, tells the player why and returns false.</summary>
    /// <param name="onPaid">Called after the payment, to reduce the stock.</param>
    bool Trade(Item item, uint count, uint currency, long price, Action onPaid)
    {
        if (DataManager.Instance().HaveGetItem(item._idData)) // true for pets, rides, skins and frames that the hero has
        {
            uiManager.Instance.HintText("@onlyOnce", bad: true);
            return false;
        }
        if (Refuses(new CItemInfo(item._idData, (int)count)) || !Pay(currency, price, nameof(Buy)))
            return false;
        onPaid();
        if (item._itemData!.isEquipment())
            TakeGear(item, count, bought: false);
        else if (item._itemData is { IsOwnedOnce: true, _type: not eItemType.eItemTypeHeaderFrame }) // no window presents new frames, so they are shown like normal items
            TakeGift(new(item._idData, 1), nameof(Buy));
        else
            GetReward(item._idData, count, nameof(Buy), GainKind.Promised, shows: item._itemData._type != eItemType.eItemTypeRandomItem); // a random box shows its contents instead
        return true;
    }

    /// <summary>Gives the hero copies of the gear that he saw, with the same properties.</summary>
    void TakeGear(Item item, uint count, bool bought)
    {
        for (int i = 0; i < count; i++)
            _itemPackage.SetItem(_itemPackage.GetEmptySlotIdx(), item.Clone(this));
        if (item.GetItemColorLev() == Item.MaxProperties)
        {
            Count(Treasure.GoldGear, count, bought);
            if (!bought)
                AnnounceFeat("shopequip", ("what", item._idData), ("colorlev", item.GetItemColorLev()));
        }
        AddGameItemRecord(item._idData, count, bought);
        Did(Deed.GotItem, what: item._idData);
        if (!bought) // the contents of a store box are shown together
            GameApplication.Instance.Rewarded?.Invoke(item._idData, count);
    }
}
