using static Gloamhold.eGiftBoxType;
using static Gloamhold.eStoreType;

namespace Gloamhold;

// The store as he finds it: what stands on its shelves, and the gifts for whoever comes often.
public sealed partial class Player
{
    /// <summary>What stands on a shelf for him, first what he can have. What comes only once is gone when he has it; his pets stay in sight.</summary>
    public IEnumerable<GiftBoxData> GetStoreBoxes(eStoreType page, eGiftPackeType shelf) =>
        from box in DataManager.Instance()._arrGiftBoxData
        where box._isEnable && box._uGiftType == page && box._uSubGiftType == shelf && box._type != eGiftBoxExplorer && GetMaxMapLev() <= box._uLimitLevHigh
            && (box._type == eGiftBoxPet || IsOffered(box))
        let state = GetStoreState(box)
        where state.State != StoreState.Had || page != eStoreNormal
        orderby state, box._uOrder
        select box;

    /// <summary>The offers that end soon, as far as he hasn't taken them: those that he has come upon, and whatever has a date.</summary>
    public IEnumerable<(GiftBoxData Box, uint Ends)> GetStoreOffers() =>
        from box in DataManager.Instance()._arrGiftBoxData
        where box._uGiftType == eStoreLimit && EndOf(box) >= GameApplication.Instance.GetServerTime() && GetBuysLeft(box) != 0 && IsOffered(box)
        select (box, EndOf(box)!.Value);

    /// <summary>Whether he can have it, or the days until there is more, or the layer that he must have seen.</summary>
    public (StoreState State, uint Number) GetStoreState(GiftBoxData box) =>
        box._type == eGiftBoxPet && !IsOffered(box) || HasForGood(box) ? (StoreState.Had, 0u)
        : GetMaxMapLev() < box._uLimitLevLow ? (StoreState.Deeper, box._uLimitLevLow)
        : GetServiceDays(box) is > LastDay and var days ? (StoreState.Later, days)
        : GetBuysLeft(box) == 0 ? GetDaysToNext(box) is > 0 and var wait ? (StoreState.Later, wait) : (StoreState.Had, 0u)
        : (StoreState.Here, 0u);

    /// <summary>A pack of the store that he can have now and that holds something of what he looks for; null if there is none.</summary>
    public GiftBoxData? GetPackWith(Predicate<uint> wanted) => DataManager.Instance()._arrGiftBoxData.Find(box =>
        box._uGiftType == eStoreNormal && box.Things.Any(gift => wanted(gift._uItemID)) && WhyNotBuy(box) is null);

    /// <summary>On a shelf lies something that he can have now.</summary>
    public bool HasPack(eGiftPackeType shelf) => GetStoreBoxes(eStoreNormal, shelf).Any(box => WhyNotBuy(box) is null);

    /// <summary>The VIP points that a product brings.</summary>
    public static uint GetPoints(GiftBoxData box) => PointsFor(box._uDollarCost);

    /// <summary>One of the packs of a shelf, or of all of them, is a present, and he can have it now.</summary>
    public bool HasFreePack(eGiftPackeType? shelf = null) =>
        DataManager.Instance()._arrGiftBoxData.Exists(box => box._uDollarCost == 0 && (shelf is null || box._uSubGiftType == shelf) && WhyNotBuy(box) is null);

    /// <summary>Something waits in the store that nobody should miss.</summary>
    public bool HasStoreGift() => HasFreePack() || GetServiceGifts().Count > 0
        || HaveEventRewardToGet(eEventType.eEventNewPlayer) || HaveEventRewardToGet(eEventType.eEventLifeLong)
        || NextVipLevel is not null || HasVipGift;

    /// <summary>The gifts for regulars of which he chooses the next one. After the last ones these come again and again.</summary>
    public List<CReChangePacket> GetVipGifts() =>
        DataManager.Instance()._ListReChangeData.FindAll(pack => pack._nLevel == Math.Min(_uGetVipGiftNum.data + 1, LastVipGift));

    /// <summary>He has the points for the next one.</summary>
    public bool HasVipGift => GetVipGiftWay() is var (has, of) && has >= of;

    /// <summary>The points from the store that no gift has taken yet, and how many the next one takes. They can be enough for several.</summary>
    public (uint Has, uint Of) GetVipGiftWay()
    {
        long before = 0;
        for (uint gift = 1; gift <= _uGetVipGiftNum.data; gift++)
            before += Price(gift);
        return ((uint)Math.Max(0, _uCostGetVipPoint.data - before), Price(_uGetVipGiftNum.data + 1));

        uint Price(uint gift) => PointsFor((uint)DataManager.Instance()._ListReChangeData.Find(pack => pack._nLevel == Math.Min(gift, LastVipGift))!._nAmout.data);
    }

    /// <summary>Takes the one that he has chosen. False if he lacks points, or room for it, which he is told.</summary>
    public bool TakeVipGift(CReChangePacket pack)
    {
        if (!HasVipGift || !GetVipGifts().Contains(pack) || Refuses(pack._ListItem))
            return false;
        _uGetVipGiftNum.data++;
        TakePrizes(pack._ListItem, nameof(TakeVipGift));
        return true;
    }

    static int LastVipGift => DataManager.Instance()._ListReChangeData.Max(static pack => pack._nLevel);

    /// <summary>The days until there is one again of what he has bought up; 0 if it comes only once, or its season is over by then.</summary>
    uint GetDaysToNext(GiftBoxData box)
    {
        if (box._uResetDay == 0)
            return 0;
        uint first = Purchases(box._sProductId).Select(static record => Calendar.DayOf(record._Time)).OrderDescending().Take((int)box._uLimitBuyTimes).Last();
        uint days = box.Period is { } period ? Calendar.Around(Today, period).Next - Today : (uint)Math.Clamp((long)first + box._uResetDay - Today, 1, box._uResetDay);
        return (uint)Enumerable.Range((int)days, (int)Calendar.Week).FirstOrDefault(day => IsInSeason(box, Today + (uint)day)); // some come only on one day of the week
    }
}
