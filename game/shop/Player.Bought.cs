namespace Gloamhold;

// The store products that the hero has taken, and the VIP points for them.
public sealed partial class Player
{
    const int MaxRecordsPerProduct = 60; // more purchases than any limit counts, but a daily pack can't fill the save file

    [Saved("BuyRecord")] public readonly List<CBuyRecord> _ListBuyRecord = [];

    /// <summary>True if the hero has taken a product after a server time; with 0, if he ever has.</summary>
    public bool IsBuy(string product, uint beforceTime = 0) => GetLastBuyTime(product) > beforceTime;

    /// <summary>The product id of the pass that gives the rewards of films without the films.</summary>
    public const string FilmPass = "iap_skipvideoad";

    /// <summary>True if the hero gets the rewards of films without watching them.</summary>
    public bool IsBuyADVIP() => IsBuy(FilmPass);

    /// <summary>Returns the server time at which the hero last took a product; 0 for never.</summary>
    public uint GetLastBuyTime(string product) => Purchases(product).Select(static record => record._Time).DefaultIfEmpty().Max();

    /// <summary>Counts the purchases of a product in the last days, including today; with 0, all. Later days count too, because the clock may have been ahead.</summary>
    public uint GetBuyTimes(string product, uint lastdays)
    {
        uint today = Calendar.DayOf(GameApplication.Instance.GetServerTime());
        return (uint)Purchases(product).Count(record => lastdays == 0 || Math.Abs((long)Calendar.DayOf(record._Time) - today) < lastdays);
    }

    /// <summary>Counts the purchases of a product since its limit was last reset.</summary>
    uint GetBuyTimes(GiftBoxData box) => box.LimitPeriod is not { } period ? GetBuyTimes(box._sProductId, box._uResetDay)
        : (uint)Purchases(box._sProductId).Count(record => Calendar.GetPeriod(Calendar.DayOf(record._Time), period) == Calendar.GetPeriod(Today, period));

    /// <summary>Returns the value in dollars of all store products that the hero got in a span of time.</summary>
    /// <param name="until">The last second of the span.</param>
    public uint GetAllBuyAmout(uint uTime, uint until) => (uint)_ListBuyRecord
        .Where(record => record._Time >= uTime && record._Time <= until)
        .Sum(static record => record._fAmount);

    /// <summary>Returns the VIP points for all purchases. Each is converted by itself, because large ones bring more points for a dollar.</summary>
    public uint GetVipPoint() => (uint)_ListBuyRecord.Sum(static record => VipPointsFor((uint)record._fAmount));

    /// <summary>True if the hero has the points for a VIP level that he hasn't claimed.</summary>
    public bool NeedUpgradeVipLevel() => DataManager.Instance().GetVipLevel(_uVipPoint.data) > _uVipRewardLv.data;

    /// <summary>Gives the hero free VIP points.</summary>
    void AddVipPoint(uint uPoint)
    {
        _uVipPoint.data += uPoint;
        _uFreeGetVipPoint.data += uPoint;
        if (NeedUpgradeVipLevel())
            GameApplication.Instance.VipLevelReached?.Invoke();
    }

    /// <summary>Records that the hero got a store product, and gives him the VIP points for it.</summary>
    /// <param name="isGift">True for a gift. It brings VIP points too, but doesn't count as spent money.</param>
    void AddBuyRecord(uint dollars, string product, bool isGift = false)
    {
        uint now = GameApplication.Instance.GetServerTime(), points = VipPointsFor(dollars);
        _uVipPoint.data += points;
        _uCostGetVipPoint.data += points;
        if (!isGift)
            _uCost.data += dollars;
        if (dollars > 0)
        {
            CheckUnreceiveItem(); // needs the time of the previous purchase, which the next line overwrites
            _uLastIAPTime.data = now;
        }
        if (Purchases(product).Count() == MaxRecordsPerProduct)
            _ListBuyRecord.Remove(Purchases(product).First());
        _ListBuyRecord.Add(new() { _fAmount = dollars, _strProduct = product, _Time = now, _nResend = isGift ? 1 : 0 });
    }

    IEnumerable<CBuyRecord> Purchases(string product) => _ListBuyRecord.Where(record => record._strProduct == product);

    static uint VipPointsFor(uint dollars) => DataManager.Instance().GetGameConfig()._uVipPointRate * (uint)DataManager.GetRMBPrice(dollars);
}
