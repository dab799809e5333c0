namespace Gloamhold;

// What he has bought in the stores, and the points that this has brought.
public sealed partial class Player
{
    const int Remembered = 60; // purchases of one product: they reach further back than any limit, and a daily pack doesn't fill his save

    [Saved("BuyRecord")] public readonly List<CBuyRecord> _ListBuyRecord = [];

    /// <summary>He has bought it after that time; with 0, ever.</summary>
    public bool IsBuy(string product, uint beforceTime = 0) => GetLastBuyTime(product) > beforceTime;

    /// <summary>The pass that spares him all films.</summary>
    public const string FilmPass = "iap_skipvideoad";

    /// <summary>He need not watch videos any more.</summary>
    public bool IsBuyADVIP() => IsBuy(FilmPass);

    /// <summary>When he last bought it; 0 for never.</summary>
    public uint GetLastBuyTime(string product) => Purchases(product).Select(static record => record._Time).DefaultIfEmpty().Max();

    /// <summary>How often he has bought it in so many days, today among them; with 0, ever. Days to come count too: a clock may have been ahead.</summary>
    public uint GetBuyTimes(string product, uint lastdays)
    {
        uint today = Calendar.DayOf(GameApplication.Instance.GetServerTime());
        return (uint)Purchases(product).Count(record => lastdays == 0 || Math.Abs((long)Calendar.DayOf(record._Time) - today) < lastdays);
    }

    /// <summary>How often he has had a pack since its limit last began anew.</summary>
    uint GetBuyTimes(GiftBoxData box) => box.Period is not { } period ? GetBuyTimes(box._sProductId, box._uResetDay)
        : (uint)Purchases(box._sProductId).Count(record => Calendar.Around(Calendar.DayOf(record._Time), period) == Calendar.Around(Today, period));

    /// <summary>What all is worth that he has had from the stores since that time, in dollars.</summary>
    /// <param name="until">The last second that counts.</param>
    public uint GetAllBuyAmout(uint uTime, uint until) => (uint)_ListBuyRecord
        .Where(record => record._Time >= uTime && record._Time <= until)
        .Sum(static record => record._fAmount);

    /// <summary>The points that all his purchases are worth: two small ones count less than a large one.</summary>
    public uint GetVipPoint() => (uint)_ListBuyRecord.Sum(static record => PointsFor((uint)record._fAmount));

    /// <summary>There is a level of service whose rewards he hasn't taken.</summary>
    public bool NeedUpgradeVipLevel() => DataManager.Instance().GetVipLevel(_uVipPoint.data) > _uVipRewardLv.data;

    /// <summary>Gives him points for the levels of service, for nothing.</summary>
    void AddVipPoint(uint uPoint)
    {
        _uVipPoint.data += uPoint;
        _uFreeGetVipPoint.data += uPoint;
        if (NeedUpgradeVipLevel())
            GameApplication.Instance.ServiceRose?.Invoke();
    }

    /// <summary>Notes that he has got something that is worth so many dollars.</summary>
    /// <param name="given">Somebody gave it to him: it brings points like any other, but he has spent nothing.</param>
    void AddBuyRecord(uint dollars, string product, bool given = false)
    {
        uint now = GameApplication.Instance.GetServerTime(), points = PointsFor(dollars);
        _uVipPoint.data += points;
        _uCostGetVipPoint.data += points;
        if (!given)
            _uCost.data += dollars;
        if (dollars > 0)
        {
            CheckUnreceiveItem(); // it knows only the last purchase
            _uLastIAPTime.data = now;
        }
        if (Purchases(product).Count() == Remembered)
            _ListBuyRecord.Remove(Purchases(product).First());
        _ListBuyRecord.Add(new() { _fAmount = dollars, _strProduct = product, _Time = now, _nResend = given ? 1 : 0 });
    }

    IEnumerable<CBuyRecord> Purchases(string product) => _ListBuyRecord.Where(record => record._strProduct == product);

    static uint PointsFor(uint dollars) => DataManager.Instance().GetGameConfig()._uVipPointRate * (uint)DataManager.GetRMBPrice(dollars);
}
