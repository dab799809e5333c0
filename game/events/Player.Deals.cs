namespace Gloamhold;

// The offers of events: for gold or gems on a market, or for items that monsters drop.
public sealed partial class Player
{
    const int MaxDealRecords = 200; // more offers than the current events can have
    const int MaxExpiredItems = 100;

    [Saved("DropExchageRecord")] public readonly List<CDropExChangeRecord> _ListDropExchageRecord = [];

    /// <summary>The items that expired last.</summary>
    [Saved("withered")] readonly List<ExpiredItem> _withered = [];

    /// <summary>Returns how often the hero can still take an offer; 0 if he has all of it already, such as a pet.</summary>
    public int GetDealsLeft(EventDeal deal) =>
        deal.Goods.All(static gift => DataManager.Instance().HaveGetItem(gift._uItemID)) ? 0 : Math.Max(0, deal.Times - (RecordOf(deal)?._nNum ?? 0));

    /// <summary>True if the offer is open to the hero, and he can pay it.</summary>
    public bool CanTrade(EventDeal deal) => IsRunning(deal.Event) && IsAvailable(deal) && GetItemAmount(deal.Price._uItemID) >= deal.Price._nItemNum;

    /// <summary>Takes an offer for its price. If that is impossible, returns false and changes nothing.</summary>
    public bool Trade(EventDeal deal)
    {
        if (!IsRunning(deal.Event))
        {
            uiManager.Instance.HintText("@feastOver", bad: true); // the event ended while the window was open
            return false;
        }
        if (!IsAvailable(deal) || Refuses(deal.Goods) || !Pay(deal.Price._uItemID, deal.Price._nItemNum, nameof(Trade)))
            return false;
        var record = RecordOf(deal);
        if (record is null)
            _ListDropExchageRecord.Add(record = new() { _uEventID = deal.Event._uID, _nIndex = deal.Index, _Time = GameApplication.Instance.GetServerTime() });
        record._nNum++;
        _ListDropExchageRecord.RemoveRange(0, Math.Max(0, _ListDropExchageRecord.Count - MaxDealRecords));
        TakeGifts(deal.Goods, nameof(Trade));
        return true;
    }

    /// <summary>Removes expired items. If the clock is set back, the hero gets them again, so a wrong clock costs him nothing.</summary>
    void RemoveExpiredItems(uint now)
    {
        foreach (var package in (ReadOnlySpan<ItemPackage>)[_itemPackage, _tempPackage])
        {
            foreach (var item in package.Items)
                if (item._uDisappearTime != 0 && item._uDisappearTime <= now)
                    _withered.Add(new(item._idData, item._uOverlayCnt, item._uDisappearTime));
            package.ClearnTimeOverItem();
        }
        for (int i = _withered.Count - 1; i >= 0 && now > 0; i--)
            if (_withered[i] is var thing && now < thing.Time && SlotsFor(thing.Id, thing.Count) <= _itemPackage.GetEmptySlotAmount())
            {
                _withered.RemoveAt(i);
                GiveFind(thing.Id, thing.Count, thing.Time);
            }
        _withered.RemoveRange(0, Math.Max(0, _withered.Count - MaxExpiredItems));
    }

    bool IsAvailable(EventDeal deal) => GetDealsLeft(deal) > 0 && deal.Price._uItemID != 0;

    /// <summary>Returns the record of an offer; null if the hero hasn't taken it. An event that returns with the same id begins anew.</summary>
    CDropExChangeRecord? RecordOf(EventDeal deal) => _ListDropExchageRecord.Find(record =>
        (record._uEventID, record._nIndex) == (deal.Event._uID, deal.Index) && record._Time >= deal.Event._uStartTime);
}
