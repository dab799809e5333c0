using static Gloamhold.eAddonEffectType;
using static Gloamhold.eShopType;

namespace Gloamhold;

// What he buys from the merchant, who keeps three shelves for him.
public sealed partial class Player
{
    /// <summary>Times that he may have all shelves filled anew today for nothing.</summary>
    [Saved] public RandomData._INT _nFreeShopFreetime;

    [Saved("gemshop")] readonly Shop _gemShop = new(eShopTypeGem);
    [Saved("moneyshop")] readonly Shop _moneyShop = new(eShopTypeMoney);
    [Saved("equipshop")] readonly Shop _equipShop = new(eShopTypeGemEquip);

    bool _bAutoReflashShop; // the shelf for coins has new goods when he next looks

    public Shop GetGemShop() => _gemShop;

    public Shop GetMoneyShop() => _moneyShop;

    public Shop GetEquipShop() => _equipShop;

    /// <summary>He has looked at the shelf for gems since the game began.</summary>
    public bool HasSeenGemShop { get; set; }

    /// <summary>Something on that shelf is free for a film, and if he likes none of it, so are other goods. What lies there now doesn't count: new ones may come when he looks.</summary>
    public bool HasShopGift => !HasSeenGemShop && VideosForWares > 0 && _nFreeShopFreetime.data > 0;

    Shop[] Shelves => [_gemShop, _moneyShop, _equipShop];

    /// <summary>Lets new goods come where they are due.</summary>
    public void CheckShopReflash()
    {
        uint now = GameApplication.Instance.GetServerTime();
        foreach (var shop in Shelves)
        {
            shop.HeedClock();
            if (now >= shop._nextFlashTime || shop == _moneyShop && _bAutoReflashShop)
            {
                shop.RefreshShop(GetMaxMapLev());
                DataManager.Instance().SaveUserData();
            }
        }
        _bAutoReflashShop = false;
    }

    /// <summary>How often he can still buy that all shelves are filled anew today.</summary>
    public int RestocksLeft => _uRefreshTimes[(int)_eRefreshType.Shop0];

    /// <summary>The gems for that.</summary>
    public static int RestockPrice => DataManager.Instance().GetGameConfig()._shopReflashCostGem.data;

    /// <summary>Has all shelves filled anew, for one of the free times that he has today. False if there is none left.</summary>
    public bool RestockForFree()
    {
        if (_nFreeShopFreetime.data <= 0)
            return false;
        _nFreeShopFreetime.data--;
        RestockShops();
        return true;
    }

    /// <summary>The same for gems. It takes none of the free times, which may have come while he was asked.</summary>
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

    /// <summary>What he pays for as many of a ware as he wants.</summary>
    public long GetPrice(ShopWare ware)
    {
        float right = ware.Row.priceType switch
        {
            Resource.Gems => _roleRight.Effect(1f, eAETReduceShopDomaindCost),
            Resource.Gold => _roleRight.Effect(1f, eAETReduceShopCoinsCost),
            _ => 1,
        };
        decimal part = Math.Max(0, (decimal)right - (100 - ware.Percent) / 100m); // a float would make 81 of 80
        return (long)decimal.Ceiling(part * ware.Count * ware.Row.price.data);
    }

    /// <summary>Buys as many of a ware as he wants. If that can't be he is told why, and nothing changes.</summary>
    public bool Buy(ShopWare ware)
    {
        var (item, count, price, currency) = (ware.Item, ware.Count, GetPrice(ware), ware.Row.priceType);
        bool inShop = Array.Exists(Shelves, shop => shop.Wares.Contains(ware));
        if (count == 0 || !inShop && !_cart.Wares.Contains(ware))
        {
            uiManager.Instance.HintText("@wareGone", bad: true); // new goods came while he was asked
            return false;
        }
        if (Lacks(currency, price) || !Trade(item, count, currency, price, () => ware.Take(count)))
            return false;
        Did(Deed.Bought);
        if (inShop)
            Did(Deed.BoughtInShop);
        return true;
    }

    /// <summary>Pays for a thing that lies somewhere, and takes it. If he can't, he is told why, and nothing changes.</summary>
    /// <param name="taken">It is paid: there is one less.</param>
    bool Trade(Item item, uint count, uint currency, long price, Action taken)
    {
        if (DataManager.Instance().HaveGetItem(item._idData)) // a second one is of no use
        {
            uiManager.Instance.HintText("@onlyOnce", bad: true);
            return false;
        }
        if (Refuses(new CItemInfo(item._idData, (int)count)) || !Pay(currency, price, nameof(Buy)))
            return false;
        taken();
        if (item._itemData!.isEquipment())
            TakeGear(item, count, bought: false);
        else if (item._itemData is { Joins: true, _type: not eItemType.eItemTypeHeaderFrame }) // a frame has no welcome of its own
            TakeGift(new(item._idData, 1), nameof(Buy));
        else
            GetReward(item._idData, count, nameof(Buy), GainKind.Promised, shows: item._itemData._type != eItemType.eItemTypeRandomItem); // what is in a surprise is seen
        return true;
    }

    /// <summary>He gets the very piece that he saw, with all its properties.</summary>
    void TakeGear(Item item, uint count, bool bought)
    {
        for (int i = 0; i < count; i++)
            _itemPackage.SetItem(_itemPackage.GetEmptySlotIdx(), item.Clone(this));
        if (item.GetItemColorLev() == Item.Properties)
        {
            Count(Treasure.GoldGear, count, bought);
            if (!bought)
                Boast("shopequip", ("what", item._idData), ("colorlev", item.GetItemColorLev()));
        }
        AddGameItemRecord(item._idData, count, bought);
        Did(Deed.Got, what: item._idData);
        if (!bought) // what comes in a box is shown together
            GameApplication.Instance.Rewarded?.Invoke(item._idData, count);
    }
}
