using static Gloamhold.eGiftBoxType;
using static Gloamhold.eStoreType;

namespace Gloamhold;

// The products on the shelves of the store, and the VIP gifts.
public sealed partial class Player
{
    /// <summary>Returns the products on a shelf, first those that the hero can have now. On the first page, those that he can't get again are left out.</summary>
    public IEnumerable<GiftBoxData> GetStoreBoxes(eStoreType page, eGiftPackeType shelf) =>
        from box in DataManager.Instance()._arrGiftBoxData
        where box._isEnable && box._uGiftType == page && box._uSubGiftType == shelf && box._type != eGiftBoxExplorer && GetMaxMapLev() <= box._uLimitLevHigh
            && (box._type == eGiftBoxPet || IsOffered(box))
        let state = GetStoreState(box)
        where state.State != StoreState.AlreadyOwned || page != eStoreNormal
        orderby state, box._uOrder
        select box;

    /// <summary>Returns the limited offers that run now and that the hero can still take, with their end times.</summary>
    public IEnumerable<(GiftBoxData Box, uint Ends)> GetStoreOffers() =>
        from box in DataManager.Instance()._arrGiftBoxData
        where box._uGiftType == eStoreLimit && GetOfferEnd(box) >= GameApplication.Instance.GetServerTime() && GetBuysLeft(box) != 0 && IsOffered(box)
        select (box, GetOfferEnd(box)!.Value);

    /// <summary>Returns whether the hero can have a product, with the days to wait or the layer to reach.</summary>
    public (StoreState State, uint Number) GetStoreState(GiftBoxData box) =>
        box._type == eGiftBoxPet && !IsOffered(box) || HasServiceForever(box) ? (StoreState.AlreadyOwned, 0u)
        : GetMaxMapLev() < box._uLimitLevLow ? (StoreState.NeedsDepth, box._uLimitLevLow)
        : GetServiceDays(box) is > MaxDaysToRenew and var days ? (StoreState.Later, days)
        : GetBuysLeft(box) == 0 ? GetDaysToNext(box) is > 0 and var wait ? (StoreState.Later, wait) : (StoreState.AlreadyOwned, 0u)
        : (StoreState.Available, 0u);

    /// <summary>Returns a store pack that the hero can have now and that contains a wanted item; null if there is none.</summary>
    public GiftBoxData? GetPackWith(Predicate<uint> wanted) => DataManager.Instance()._arrGiftBoxData.Find(box =>
        box._uGiftType == eStoreNormal && box.ContentItems.Any(gift => wanted(gift._uItemID)) && WhyNotBuy(box) is null);

    /// <summary>True if a shelf has a product that the hero can have now.</summary>
    public bool HasPack(eGiftPackeType shelf) => GetStoreBoxes(eStoreNormal, shelf).Any(box => WhyNotBuy(box) is null);

    /// <summary>Returns the VIP points that come with a product.</summary>
    public static uint GetPoints(GiftBoxData box) => VipPointsFor(box._uDollarCost);

    /// <summary>True if the hero can have a free pack now, on a certain shelf or, with null, on any.</summary>
    public bool HasFreePack(eGiftPackeType? shelf = null) =>
        DataManager.Instance()._arrGiftBoxData.Exists(box => box._uDollarCost == 0 && (shelf is null || box._uSubGiftType == shelf) && WhyNotBuy(box) is null);

    /// <summary>True if the hero can claim something in the store: a free pack, daily gifts, or rewards of a fund or of VIP.</summary>
    public bool HasStoreGift() => HasFreePack() || GetServiceGifts().Count > 0
        || HaveEventRewardToGet(eEventType.eEventNewPlayer) || HaveEventRewardToGet(eEventType.eEventLifeLong)
        || NextVipLevel is not null || HasVipGift;

    /// <summary>Returns the VIP gifts from which the hero chooses the next one. The last level repeats forever.</summary>
    public List<CReChangePacket> GetVipGifts() =>
        DataManager.Instance()._ListReChangeData.FindAll(pack => pack._nLevel == Math.Min(_uGetVipGiftNum.data + 1, LastVipGift));

    public bool HasVipGift => GetVipGiftProgress() is var (has, of) && has >= of;

    /// <summary>Returns the points left for VIP gifts, and the price of the next gift. The points may be enough for several.</summary>
    public (uint Has, uint Of) GetVipGiftProgress()
    {
        long before = 0;
        for (uint gift = 1; gift <= _uGetVipGiftNum.data; gift++)
            before += Price(gift);
        return ((uint)Math.Max(0, _uCostGetVipPoint.data - before), Price(_uGetVipGiftNum.data + 1));

        uint Price(uint gift) => VipPointsFor((uint)DataManager.Instance()._ListReChangeData.Find(pack => pack._nLevel == Math.Min(gift, LastVipGift))!._nAmout.data);
    }

    /// <summary>Gives the hero a VIP gift. Returns false if he lacks the points or room in the bag.</summary>
    public bool TakeVipGift(CReChangePacket pack)
    {
        if (!HasVipGift || !GetVipGifts().Contains(pack) || Refuses(pack._ListItem))
            return false;
        _uGetVipGiftNum.data++;
        TakePrizes(pack._ListItem, nameof(TakeVipGift));
        return true;
    }

    static int LastVipGift => DataManager.Instance()._ListReChangeData.Max(static pack => pack._nLevel);

    /// <summary>Returns the days until the hero can have a used-up product again; 0 if it comes only once or its season is over by then.</summary>
    uint GetDaysToNext(GiftBoxData box)
    {
        if (box._uResetDay == 0)
            return 0;
        uint firstCountedDay = Purchases(box._sProductId).Select(static record => Calendar.DayOf(record._Time)).OrderDescending().Take((int)box._uLimitBuyTimes).Last();
        uint days = box.LimitPeriod is { } period ? Calendar.GetPeriod(Today, period).Next - Today : (uint)Math.Clamp((long)firstCountedDay + box._uResetDay - Today, 1, box._uResetDay);
        return (uint)Enumerable.Range((int)days, (int)Calendar.Week).FirstOrDefault(day => IsInSeason(box, Today + (uint)day)); // some products are sold on one day of the week only
    }
}
