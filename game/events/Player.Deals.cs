namespace Gloamhold;

// What events give him for something else: for what monsters leave while they go on, or on a market.
public sealed partial class Player
{
    const int DealsKept = 200; // more than any event that goes on can have
    const int WitheredKept = 100;

    [Saved("DropExchageRecord")] public readonly List<CDropExChangeRecord> _ListDropExchageRecord = [];

    /// <summary>The last things that have perished.</summary>
    [Saved("withered")] readonly List<Withered> _withered = [];

    /// <summary>How often he can still have it. A pet that lives with him already isn't given again.</summary>
    public int GetDealsLeft(EventDeal deal) =>
        deal.Gives.All(static gift => DataManager.Instance().HaveGetItem(gift._uItemID)) ? 0 : Math.Max(0, deal.Times - (RecordOf(deal)?._nNum ?? 0));

    /// <summary>It is there for him, and he has what it takes.</summary>
    public bool CanTrade(EventDeal deal) => IsOn(deal.Event) && IsThere(deal) && GetItemAmount(deal.Takes._uItemID) >= deal.Takes._nItemNum;

    /// <summary>Gives what it takes, and gets what it gives. If that can't be he is told why, and nothing changes.</summary>
    public bool Trade(EventDeal deal)
    {
        if (!IsOn(deal.Event))
        {
            uiManager.Instance.HintText("@feastOver", bad: true); // it ended while he looked at it
            return false;
        }
        if (!IsThere(deal) || Refuses(deal.Gives) || !Pay(deal.Takes._uItemID, deal.Takes._nItemNum, nameof(Trade)))
            return false;
        var record = RecordOf(deal);
        if (record is null)
            _ListDropExchageRecord.Add(record = new() { _uEventID = deal.Event._uID, _nIndex = deal.Index, _Time = GameApplication.Instance.GetServerTime() });
        record._nNum++;
        _ListDropExchageRecord.RemoveRange(0, Math.Max(0, _ListDropExchageRecord.Count - DealsKept));
        TakeGifts(deal.Gives, nameof(Trade));
        return true;
    }

    /// <summary>Removes what has perished. A clock that was wrong for a while takes nothing away: it is back when its time is.</summary>
    void ClearPerished(uint now)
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
                Find(thing.Id, thing.Count, thing.Time);
            }
        _withered.RemoveRange(0, Math.Max(0, _withered.Count - WitheredKept));
    }

    bool IsThere(EventDeal deal) => GetDealsLeft(deal) > 0 && deal.Takes._uItemID != 0;

    /// <summary>An event that comes again under the same number begins anew.</summary>
    CDropExChangeRecord? RecordOf(EventDeal deal) => _ListDropExchageRecord.Find(record =>
        (record._uEventID, record._nIndex) == (deal.Event._uID, deal.Index) && record._Time >= deal.Event._uStartTime);
}
