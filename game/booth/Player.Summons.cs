using static Gloamhold.eEventType;

namespace Gloamhold;

// Summons for soul beads, the chests that they fill, and the soul shop.
public sealed partial class Player
{
    /// <summary>The summons left today, and those left for watching a film.</summary>
    [Saved("callst")] public RandomData._INT _nCallSlotTime;
    [Saved("adcallslot")] public RandomData._INT _nCallSlotVideoTime;

    /// <summary>The number of summons in all, of summons that count for the next chests, and of opened chests.</summary>
    [Saved("callTimes")] public RandomData._UINT _callTimes;
    [Saved("callTimesLeft")] public RandomData._UINT _callTimesLeft;
    [Saved("callBox")] public RandomData._UINT _callBoxTimes;

    /// <summary>How often the hero has bought each limited item in the soul shop, by item id.</summary>
    [Saved("callshop")] public readonly Dictionary<uint, uint> _arrCallShopItem = [];

    public bool CanSummon => GameSwitch._bSwitchCallSlot && GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._UnLockCall.data;

    /// <summary>The number of summons left today for watching a film.</summary>
    public int VideosForSummons => GameSwitch._nCallSlotVideoTime > 0 ? _nCallSlotVideoTime.data : 0;

    /// <summary>The index of the next chest to open.</summary>
    public int NextCallBox => (int)(_callBoxTimes.data % (uint)Math.Max(1, DataManager.Instance()._arrCallBoxData.Count));

    /// <summary>True if the player has opened the summoning page since the game started, and so has seen that films pay for summons.</summary>
    public bool HasSeenSummons { get; set; }

    /// <summary>True if a chest can be opened, or a film pays for a summon and the player has not seen that yet.</summary>
    public bool HasSummonGift => CanOpenCallBox(NextCallBox) || CanSummon && VideosForSummons > 0 && !HasSeenSummons;

    /// <summary>The number of summons until a guaranteed soul gem, that one included; 0 if none is guaranteed.</summary>
    public int SummonsToSoulGem => GameSwitch._nCallSlotMustGet is > 0 and var every ? every - (int)(_callTimes.data % (uint)every) : 0;

    /// <summary>Returns the price of one or ten summons in soul beads.</summary>
    public static int GetSummonPrice(int times)
    {
        var config = DataManager.Instance().GetGameConfig();
        return DataManager.Instance().GetEventPrice(eEventCallSlot, (times == 1 ? config._OneCallBead : config._TenCallBead).data);
    }

    /// <summary>Returns the text id of the reason why the hero can't summon now; null if he can.</summary>
    public string? WhyNotSummon(int times) =>
        WhyNotSummonFree(times) ?? (_nCallSlotTime.data < times ? "1693" : GetSoulBead() < GetSummonPrice(times) ? MissingMessage(Resource.SoulBeads) : null);

    /// <summary>Summons once or ten times. Returns null and changes nothing if the hero can't.</summary>
    public List<Item>? Summon(int times)
    {
        if (times is not (1 or 10) || WhyNotSummon(times) is not null || !Pay(Resource.SoulBeads, GetSummonPrice(times), nameof(Summon)))
            return null;
        return DrawSummons(times);
    }

    /// <summary>Summons once, after the player has watched a film for it.</summary>
    public List<Item>? SummonForVideo()
    {
        if (VideosForSummons <= 0 || WhyNotSummonFree(1) is not null)
            return null;
        _nCallSlotVideoTime.data--;
        return DrawSummons(1);
    }

    /// <summary>Returns the text id of the reason why even a free summon is impossible; null if there is none.</summary>
    public string? WhyNotSummonFree(int times) => !GameSwitch._bSwitchCallSlot || !DataManager.Instance()._arrCallData.Exists(static row => row._right > 0) ? "1271"
        : _itemPackage.GetEmptySlotAmount() < times ? "1064"
        : null;

    List<Item> DrawSummons(int times)
    {
        var summoned = new List<Item>();
        for (int i = 0; i < times; i++)
        {
            bool isGuaranteed = SummonsToSoulGem == 1 && _callTimesLeft.data >= 1; // not right after the last chest has used up all counted summons
            var row = isGuaranteed ? null : WeightedChoice.Draw(DataManager.Instance()._arrCallData, static row => row._right);
            summoned.Add(TakePrize(row?._itemID ?? Resource.SoulGems, row?._count ?? 1, nameof(Summon)));
            _callTimes.data++;
            _callTimesLeft.data++;
        }
        _nCallSlotTime.data -= times;
        Did(Deed.Summoned);
        return summoned;
    }

    /// <summary>True if this chest is next and enough summons count for it. The id of a chest is the number of summons that it needs.</summary>
    public bool CanOpenCallBox(int box) => box == NextCallBox && DataManager.Instance().GetCallBoxData(box) is { } data && _callTimesLeft.data >= data.id;

    /// <summary>Opens the next chest; after the last one the first follows again. Returns null and changes nothing if it is locked or the bag has no room.</summary>
    public List<CItemInfo>? OpenCallBox(int box)
    {
        if (!CanOpenCallBox(box))
            return null;
        var data = DataManager.Instance().GetCallBoxData(box)!;
        List<CItemInfo> gifts = [.. data._items.Where(static gift => gift._uItemID != 0)];
        if (Refuses(gifts))
            return null;
        if (box == DataManager.Instance()._arrCallBoxData.Count - 1)
            _callTimesLeft.data -= data.id;
        _callBoxTimes.data++;
        TakeGifts(gifts, nameof(OpenCallBox));
        return gifts;
    }

    public IEnumerable<CallShopData> GetSoulShopWares() => DataManager.Instance()._arrCallShopData.Where(IsForSale);

    /// <summary>Returns how often the hero can still buy a limited item.</summary>
    public long GetSoulShopWaresLeft(CallShopData ware) => ware._buyTimes - (long)_arrCallShopItem.GetValueOrDefault(ware._itemID);

    /// <summary>Buys an item in the soul shop. Returns false if that is impossible.</summary>
    public bool BuyCallWare(CallShopData ware)
    {
        var goods = new CItemInfo(ware._itemID, ware._count);
        if (!IsForSale(ware) || Refuses(goods) || !Pay(ware._idExchange, ware._countExchange.data, nameof(BuyCallWare)))
            return false;
        if (ware._buyTimes > 0)
            _arrCallShopItem[ware._itemID] = _arrCallShopItem.GetValueOrDefault(ware._itemID) + 1;
        TakeGift(goods, nameof(BuyCallWare));
        return true;
    }

    /// <summary>True if an item is on sale at the hero's depth and not sold out, its currency exists, and he doesn't already have the pet, ride or skin that it gives.</summary>
    bool IsForSale(CallShopData ware) => ware._minMapLv <= GetMaxMapLev() && GetMaxMapLev() <= ware._maxMapLv
        && (ware._buyTimes == 0 || GetSoulShopWaresLeft(ware) > 0)
        && GetPurse(ware._idExchange) is not null && !DataManager.Instance().HaveGetItem(ware._itemID);
}
