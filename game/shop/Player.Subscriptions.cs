using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What better service brings him from day to day, and how it begins.
public sealed partial class Player
{
    const uint CardTitle = 1536, CardText = 1537;
    const uint LastDay = 1; // of a service: then it can be renewed

    /// <summary>His week cards, until they are paid.</summary>
    [Saved("weekcard")] public readonly List<CWeekCardStatus> _ListWeekCardTime = [];

    /// <summary>The day on which each service last brought what it brings every day.</summary>
    [Saved("served")] readonly Dictionary<uint, uint> _served = [];

    /// <summary>What his service still holds for him today.</summary>
    /// <param name="had">What he has taken of it, instead.</param>
    public List<CItemInfo> GetServiceGifts(bool had = false)
    {
        var data = DataManager.Instance();
        var gifts = new List<CItemInfo>();
        if (IsVIP() && (_uVIPDayGem.data == 0) == had)
            Add(data.GetVipGiftBox(), eAETVIPDoubleReward);
        if (IsSuperVIP() && (_uSuperVIPLastReward.data != 0) == had)
            Add(data.GetSuperVipGiftBox(), eAETSuperVIPDoubleReward);
        return Joined(gifts);

        void Add(GiftBoxData? box, eAddonEffectType doubles) => gifts.AddRange(box?.DailyGifts(_roleRight.GetAddVauleByType(doubles) > 0 ? 2 : 1) ?? []);
    }

    /// <summary>Takes that. False if there is nothing, or his bag is too full, which he is told.</summary>
    public bool TakeServiceGifts()
    {
        var gifts = GetServiceGifts();
        if (gifts.Count == 0 || Refuses(gifts))
            return false;
        _uVIPDayGem.data = 0;
        if (IsSuperVIP())
            _uSuperVIPLastReward.data = GameApplication.Instance.GetServerTime();
        TakePrizes(gifts, nameof(TakeServiceGifts));
        return true;
    }

    /// <summary>The days that a service still lasts, this one among them; 0 if he hasn't got it.</summary>
    public uint GetServiceDays(GiftBoxData service)
    {
        uint until = service.Service switch
        {
            "iap_vip" => _uVIPExpiryDate,
            "iap_ticket" => _uSuperVIPDate,
            "iap_coinweekly" => _uCoinWeeklyCard,
            "iap_dialy_active" => _dialyActiveTime,
            _ => 0,
        };
        return Lasts(until) ? (until - GameApplication.Instance.GetServerTime()) / Calendar.Day + 1 : 0;
    }

    /// <summary>He has this service for ever, and needs no more of it.</summary>
    public bool HasForGood(GiftBoxData service) => service.Service switch
    {
        "iap_vip" => IsForeverVip(),
        "iap_ticket" => IsForeverSuperVip(),
        _ => false,
    };

    /// <summary>Each of his services has gifts for every day. False if today has had them all.</summary>
    bool RenewServiceGifts()
    {
        uint today = Calendar.DayOf(GameApplication.Instance.GetServerTime());
        return Bring(IsVIP(), DataManager.Instance().GetVipGiftBox(), box => (_uVIPDayGem, _uVIPFreeSlotTimes) = (box._uVIPDayGEM, box._uVIPDayFREESlotTime))
            | Bring(IsSuperVIP(), DataManager.Instance().GetSuperVipGiftBox(), _ => _uSuperVIPLastReward.data = 0);

        bool Bring(bool has, GiftBoxData? service, Action<GiftBoxData> renew)
        {
            if (!has || service is null || _served.GetValueOrDefault(service._id) == today)
                return false;
            _served[service._id] = today;
            renew(service);
            return true;
        }
    }

    /// <summary>Lets a product's service begin, or last longer if he has it.</summary>
    void Prolong(GiftBoxData product)
    {
        if (product._uVIPDays.data == 0)
            return;
        CheckServices(); // then all that comes now is new
        switch (product.Service)
        {
            case "iap_vip":
                Add(ref _uVIPExpiryDate);
                break;
            case "iap_ticket":
                Add(ref _uSuperVIPDate);
                break;
            case "iap_coinweekly":
                Add(ref _uCoinWeeklyCard);
                break;
            case "iap_dialy_active":
                Add(ref _dialyActiveTime);
                break;
            case "iap_weekcard":
                _ListWeekCardTime.Add(new() { _uExpiryTime = GameApplication.Instance.GetServerTime() + product._uVIPDays * Calendar.Day - 1 });
                break;
        }
        BeginServices();

        void Add(ref RandomData._UINT until) =>
            until.data = (Lasts(until) ? until.data : GameApplication.Instance.GetServerTime()) + product._uVIPDays * Calendar.Day - 1;
    }

    /// <summary>What he has from now on brings its first day at once.</summary>
    void BeginServices()
    {
        if (RenewServiceGifts())
            WithAllowances(CheckServices);
        else
            CheckServices(); // today has had its share
    }

    /// <summary>All days of his week cards are paid with one letter, as soon as he is at home.</summary>
    void PayWeekCards()
    {
        if (_ListWeekCardTime.Count == 0 || DataManager.Instance().GetWeekCardBox() is not { } box)
            return;
        int days = _ListWeekCardTime.Sum(card => (int)card.Due(box._uVIPDays));
        _ListWeekCardTime.Clear();
        if (days == 0)
            return; // an older build has paid them all
        SendMail(_eLocalMailID.WeekCardReturn, CardTitle, CardText, box.DailyGifts(days));
        uiManager.Instance.HintText("951013");
    }
}
