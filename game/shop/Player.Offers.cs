using static Gloamhold.eGiftBoxType;

namespace Gloamhold;

// Store products: their contents, why the hero can't have one, and how he gets it. They cost no money.
public sealed partial class Player
{
    /// <summary>The limited offers that have begun for the hero, including past ones.</summary>
    [Saved("limitboxinfo")] public readonly List<CLimitTimeBoxInfo> _dicLimitBoxInfo = [];

    /// <summary>Returns everything that comes with a product now, the gems first.</summary>
    /// <param name="picks">The index of the chosen item in each group, if the buyer can choose; 0 if missing.</param>
    public List<CItemInfo> GetGifts(GiftBoxData box, params int[] picks)
    {
        int times = DataManager.Instance().GetStoreMulti(box._id);
        long gems = box._uVIPGEM.data + (long)box._uGiftBoxGem.data * times + GetFirstGems(box);
        var things = box._uVIPDays.data == 0 ? box.ContentItems : []; // the items of a service come day by day
        var chosen = box._listCustomGift.Select((group, i) => group._listCustom[Math.Clamp(picks.ElementAtOrDefault(i), 0, group._listCustom.Count - 1)]);
        return MergeRewards(things.Concat(chosen).Select(gift => new CItemInfo(gift._uItemID, IsNeverMultiplied(gift) ? gift._nItemNum : gift._nItemNum * times))
            .Prepend(new(Resource.Gems, (int)gems)).Where(static gift => gift._nItemNum > 0));

        // True for rewards that an event doesn't multiply: one is enough, or the count is an id.
        static bool IsNeverMultiplied(CItemInfo gift) => IsCountAnId(gift._uItemID) || DataManager.Instance().GetItemData(gift._uItemID) is { } thing && (thing.IsOwnedOnce || thing.isEquipment());
    }

    /// <summary>Returns the extra gems for the first purchase of a product; 0 for a later one.</summary>
    public uint GetFirstGems(GiftBoxData box) => IsBuy(box._sProductId, GameSwitch._firstBuyResetTime) ? 0 : box._firstGem.data;

    /// <summary>Returns how often the hero can still take a product before its limit is reset; null if it has no limit.</summary>
    public uint? GetBuysLeft(GiftBoxData box) => box._uLimitBuyTimes == 0 ? null : (uint)Math.Max(0, box._uLimitBuyTimes - (long)GetBuyTimes(box));

    /// <summary>Returns the message that says why the hero can't have a product now; null if he can.</summary>
    public string? WhyNotBuy(GiftBoxData box, params int[] picks)
    {
        var texts = GameApplication.Instance.Texts;
        return !GameSwitch._bSwitchPay || !box._isEnable ? texts["1271"]
            : GameApplication.Instance.GetServerTime() == 0 ? texts["@storeAsleep"]
            : GetMaxMapLev() < box._uLimitLevLow ? texts.Format("1451", box._uLimitLevLow)
            : HasServiceForever(box) ? texts["@onlyOnce"]
            : GetServiceDays(box) > MaxDaysToRenew ? texts["@laterAgain"]
            : GetBuysLeft(box) == 0 ? texts[GetDaysToNext(box) == 0 ? "@onlyOnce" : "@laterAgain"]
            : !IsOffered(box) ? texts["@offerOver"]
            : FreeSlotsFor(GetGifts(box, picks)) is var slots && slots > _itemPackage.GetEmptySlotAmount() ? texts.Format("1241", slots)
            : null;
    }

    /// <summary>Gives the hero a product and returns its contents. If he can't have it, changes nothing and returns null.</summary>
    public List<CItemInfo>? Buy(GiftBoxData box, params int[] picks)
    {
        if (WhyNotBuy(box, picks) is not null)
            return null;
        var gifts = GetGifts(box, picks);
        AddBuyRecord(box._uDollarCost, box._sProductId);
        ExtendService(box);
        _exploreTask.OnBuyFinish(box._sProductId);
        foreach (var gift in gifts)
            if (box.GetGear(gift._uItemID) is { } gear)
                TakeGear(gear, (uint)gift._nItemNum, bought: true);
            else
                TakeGift(gift, nameof(Buy), box._uDollarCost == 0 ? GainKind.Promised : GainKind.Bought);
        Did(Deed.TookPack);
        DataManager.Instance().SaveUserData();
        return gifts;
    }

    /// <summary>Gives the hero a product as a present. Items without room in the bag come later.</summary>
    void TakePresent(GiftBoxData box)
    {
        var gifts = GetGifts(box);
        AddBuyRecord(box._uDollarCost, box._sProductId, isGift: true);
        ExtendService(box);
        _exploreTask.OnBuyFinish(box._sProductId);
        TakeGifts(gifts, nameof(TakePresent));
    }

    /// <summary>Returns the next box for new heroes; null if there is none. Each requires the one before.</summary>
    public GiftBoxData? GetNewPlayerGiftBox() => DataManager.Instance()._arrGiftBoxData
        .Where(box => box._type == eGiftBoxSuit && GetMaxMapLev() >= box._uLimitLevLow && GetBuysLeft(box) != 0 && IsOffered(box)).MaxBy(static box => box._uPriority);

    /// <summary>Begins a limited offer, at its fixed times if it has some, else now. Its time begins again if it runs already.</summary>
    public void AddLimitGiftBox(GiftBoxData box)
    {
        uint now = GameApplication.Instance.GetServerTime();
        _dicLimitBoxInfo.RemoveAll(info => info._uID == box._id && info.HasBegunBy(now));
        var (start, end) = HasFixedTimes(box) ? (box._uStartTime, box._uEndTime) : (now, now + box._uExistTime);
        _dicLimitBoxInfo.Add(new() { _uID = box._id, _uStartTime = start, _uEndTime = end });
        DataManager.Instance().SaveUserData();
    }

    static bool HasFixedTimes(GiftBoxData box) => box._uStartTime != 0 && box._uEndTime != 0;

    /// <summary>Adds up rewards with the same id, except those whose count is an id itself.</summary>
    internal static List<CItemInfo> MergeRewards(IEnumerable<CItemInfo> gifts)
    {
        var all = gifts.ToLookup(static gift => IsCountAnId(gift._uItemID));
        return
        [
            .. all[false].GroupBy(static gift => gift._uItemID).Select(static same => new CItemInfo(same.Key, (int)Math.Min(int.MaxValue, same.Sum(static gift => (long)gift._nItemNum)))),
            .. all[true],
        ];
    }

    /// <summary>True if a product is offered to the hero today.</summary>
    bool IsOffered(GiftBoxData box)
    {
        uint now = GameApplication.Instance.GetServerTime();
        bool runs = box._uExistTime != 0 && GetRunningTimes(box) is not null; // a running offer stays when the hero gets deeper
        if (!runs && !IsInSeason(box, Calendar.DayOf(now)) || !HasRightSize(box) || _uCost < box._uCostTotal || HasFixedTimes(box) && (now < box._uStartTime || now > box._uEndTime))
            return false;
        return box._type switch
        {
            eGiftBoxOffsale when box._uExistTime != 0 => runs,
            eGiftBoxPet => !box.ContentItems.Any(egg => DataManager.Instance().GetItemData(egg._uItemID) is { } thing && thing.isPetEgg() && HasPetType(thing._effectData0)),
            // The hero gets one box of each price tier, and only after the box before it.
            eGiftBoxSuit => !DataManager.Instance()._arrGiftBoxData.Exists(other => other._type == box._type && other._uSuperCost == box._uSuperCost && IsBuy(other._sProductId))
                && (box._uSubType == 0 || DataManager.Instance().GetGiftBox(box._uSubType) is { } before
                    && _ListBuyRecord.Exists(record => record._strProduct.StartsWith(before._sProductId, StringComparison.Ordinal))),
            eGiftBoxExplorer => _exploreTask.OfferedPack == box._sProductId,
            _ => true,
        };
    }

    bool IsInSeason(GiftBoxData box, uint date)
    {
        long day = Calendar.DateOf(date).DayOfYear - (long)box._uYeardayStart;
        return GetMaxMapLev() <= box._uLimitLevHigh && (box._uLimitWeekday == 0 || box._uLimitWeekday == Calendar.WeekdayOf(date) + 1)
            && (box._uYeardayStart == 0 || box._uYeardayKeepDays == 0 || 0 <= day && day < box._uYeardayKeepDays);
    }
}
