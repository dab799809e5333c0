namespace Gloamhold;

/// <summary>A row of the event calendar: an event on certain days of the week or of the year. If the row names no days, the event never ends.</summary>
public sealed class CalendarRow(CsvRow row)
{
    const uint IdsPerEvent = 100_000; // the last five digits of an event's id are the number of its first day
    const int MaxTiers = 8, HundredPercent = 100;
    const int MaxDeals = 8, FirstDealColumn = 37;
    const int LowestPrice = 60, PriceStep = 10, PriceSteps = 7; // percent of the usual price; it changes every day
    const uint HoursPerDay = 24;

    public readonly eEventType _kind = (eEventType)row.Uint(1);

    readonly uint _id = row.Uint(0);
    readonly uint _name = row.Uint(2);
    readonly uint[] _weekdays = row.Uints(3);
    readonly uint _from = row.Uint(4), _until = row.Uint(5); // month and day, such as 1224
    readonly uint _fromLayer = row.Uint(6), _toLayer = row.Uint(7);
    readonly int _exp = row.Int(8), _loot = row.Int(9); // added to the usual factor of 1
    readonly float _price = row.Float(10) / HundredPercent;
    readonly uint _dropTable = row.Uint(11), _normal = row.Uint(12), _elite = row.Uint(13), _boss = row.Uint(14); // extra loot, and its chances in ten-thousandths
    readonly int _times = row.Int(15); // the factor for the contents of the store boxes
    readonly uint[] _boxes = row.Uints(16);
    readonly (int Need, List<CItemInfo> Gifts)[] _tiers =
    [
        .. Enumerable.Range(0, MaxTiers).Select(tier => (row.Int(17 + 2 * tier), RecordCells.ItemsOrNone(row[18 + 2 * tier])))
            .Where(static tier => tier.Item2.Count > 0),
    ];
    readonly uint _about = row.Uint(33);
    readonly string _model = row.Text(34);
    readonly uint _hours = row.Uint(35), _minutes = row.Uint(36); // hours from one bonus or filling of red packets to the next, and minutes that a bonus lasts
    readonly (CItemInfo Goods, CItemInfo Price, int Times)[] _deals =
    [
        .. Enumerable.Range(0, MaxDeals).Select(deal => FirstDealColumn + 3 * deal).Where(column => row[column] is not ("" or "0"))
            .Select(column => (RecordCells.ItemsOrNone(row[column])[0], RecordCells.ItemsOrNone(row[column + 1])[0], row.Int(column + 2))),
    ];

    readonly float _lastTierDollars = row.Float(FirstDealColumn + 3 * MaxDeals); // what the hero has to take from the store in a day before he sees the last tier, in dollars

    public static bool Load(List<CalendarRow> list) => Records.Load("@event", list, row => new(row));

    /// <summary>Returns the event if it runs on a day, otherwise null. Each time it has a new id, so that its rewards can be had again.</summary>
    public CEventData? EventOn(uint day)
    {
        if (!IncludesDay(day))
            return null;
        var data = CreateEvent(day);
        data._ListIAPItemID.AddRange(_boxes);
        var drop = data._DropItemInfo;
        (drop._uDropTableID.data, drop._uNormalDropRate.data, drop._uElitDropRate.data, drop._uBossDropRate.data) = (_dropTable, _normal, _elite, _boss);
        if (_kind == eEventType.eEventShop)
            data._ListShop.AddRange(_deals.Select((deal, place) => CreateShopItem(deal.Goods, deal.Price, place, day)));
        else
            AddOffers(data);
        if (_kind == eEventType.eEventRedPack)
            data._redPackData = CreateRedPacks();
        if (data.IsRace)
            data._eventAmout.AddRange(DataManager.Instance().PrizesAsText(_kind));
        foreach (var (need, gifts) in _tiers)
        {
            var reward = new CEventReward { fAmout = ((float)need).Guarded() };
            reward._ListItemInfo.AddRange(gifts);
            data._ListEventReward.Add(reward);
        }
        if (data._ListEventReward.LastOrDefault() is { } last)
            last.fAmoutTotal.data = _lastTierDollars;
        return data;
    }

    CEventData CreateEvent(uint day)
    {
        bool ends = _weekdays.Length > 0 || _from != 0;
        uint first = day, next = day + 1;
        while (ends && first > 0 && IncludesDay(first - 1)) // a clock that has lost its time says 1970, which begins with day 0
            first--;
        while (ends && IncludesDay(next))
            next++;
        return new()
        {
            _uID = _id * IdsPerEvent + (ends ? first : 0),
            _eEventType = _kind,
            _uTitleID1 = _name,
            _uTitleID2 = _about,
            _strICON = _model,
            IsFromCalendar = true,
            _uOpenLevel = _fromLayer,
            _uEndLevel = _toLayer,
            _uStartTime = ends ? Calendar.StartOf(first) : 0,
            _uEndTime = ends ? Calendar.StartOf(next) - 1 : uint.MaxValue,
            _activeRecharge = _price.Guarded(),
            _layerOffset = _kind == eEventType.eEventNewYear,
            _nMutliExp = (_exp * HundredPercent + 1).Guarded(), // 101 doubles the experience, because 100 changes nothing
            _nMulitDropItem = ((_loot + 1) * HundredPercent).Guarded(), // 200 doubles the loot
            _nStoreMutli = _times.Guarded(),
            _nMultiIntervalTime = ((int)(_hours * Calendar.Hour)).Guarded(),
            _nMultiGetTime = ((int)(_minutes * Calendar.Minute)).Guarded(),
        };
    }

    /// <summary>Creates the red packets. Each tier is a draw with a weight and what can be in it.</summary>
    CRedPackData CreateRedPacks()
    {
        var packets = new CRedPackData();
        for (uint hour = 0; hour < HoursPerDay; hour += Math.Max(1, _hours))
            packets._Clocks.Add(hour);
        var draws = _tiers.Select(static (tier, order) => new CRedPackData.CRedPackLayer.CRedPackOrder((uint)order, (uint)tier.Need, [.. tier.Gifts]));
        packets._Layers.Add(new(_fromLayer, _toLayer, [.. draws]));
        return packets;
    }

    /// <summary>Adds the offers for dropped items. These items expire with the event.</summary>
    void AddOffers(CEventData data)
    {
        if (_deals.Length > 0)
            data._DropItemInfo._uDisappearTime.data = data._uEndTime + 1;
        foreach (var (goods, price, times) in _deals)
        {
            var offer = new CEventDropItemReward { _nExChangeNum = times.Guarded(), _RequireItemInfo = price };
            offer._ListItemInfo.Add(goods);
            data._ListDropEventReward.Add(offer);
        }
    }

    static CEventShop CreateShopItem(CItemInfo goods, CItemInfo price, int dealIndex, uint day)
    {
        int now = PriceOn(dealIndex, day), before = PriceOn(dealIndex, day - 1);
        return new()
        {
            _ItemInfo = goods,
            _uPrice = price._nItemNum.Guarded(),
            _ePriceType = ((uint)(price._uItemID == Resource.Gems ? eCostCurrency.eCCDomaind : eCostCurrency.eCCMoney)).Guarded(),
            _nCurPricePer = now.Guarded(),
            _bDown = now < before || now == before && now < HundredPercent,
        };
    }

    /// <summary>Returns an offer's price on a day in percent, the same for every hero.</summary>
    static int PriceOn(int dealIndex, uint day)
    {
        uint hash = (day * MaxDeals + (uint)dealIndex) * 2654435761;
        hash = (hash ^ hash >> 15) * 2246822519;
        return LowestPrice + PriceStep * (int)((hash ^ hash >> 13) % PriceSteps);
    }

    bool IncludesDay(uint day)
    {
        if (_weekdays.Length > 0 && !_weekdays.Contains(Calendar.WeekdayOf(day)))
            return false;
        var date = Calendar.DateOf(day);
        uint today = (uint)(date.Month * 100 + date.Day);
        return _from == 0 || (_from <= _until ? _from <= today && today <= _until : _from <= today || today <= _until); // the dates may span the new year
    }
}
