using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// How services such as VIP begin, and their daily gifts.
public sealed partial class Player
{
    const uint WeekCardTitle = 1536, WeekCardText = 1537;
    const uint MaxDaysToRenew = 1; // days: a service can be renewed once it lasts no longer than this

    /// <summary>The hero's week cards whose gifts are not paid yet.</summary>
    [Saved("weekcard")] public readonly List<CWeekCardStatus> _ListWeekCardTime = [];

    /// <summary>The day on which each service last gave its daily gifts, by box id.</summary>
    [Saved("served")] readonly Dictionary<uint, uint> _served = [];

    /// <summary>Returns today's gifts of VIP and Super VIP that the hero hasn't taken yet.</summary>
    /// <param name="taken">True to return the gifts that he has taken instead.</param>
    public List<CItemInfo> GetServiceGifts(bool taken = false)
    {
        var data = DataManager.Instance();
        var gifts = new List<CItemInfo>();
        if (IsVIP() && (_uVIPDayGem.data == 0) == taken)
            Add(data.GetVipGiftBox(), eAETVIPDoubleReward);
        if (IsSuperVIP() && (_uSuperVIPLastReward.data != 0) == taken)
            Add(data.GetSuperVipGiftBox(), eAETSuperVIPDoubleReward);
        return MergeRewards(gifts);

        void Add(GiftBoxData? box, eAddonEffectType doubles) => gifts.AddRange(box?.DailyGifts(_roleRight.GetAddVauleByType(doubles) > 0 ? 2 : 1) ?? []);
    }

    /// <summary>Gives the hero today's gifts of VIP and Super VIP. Returns false if there are none or the bag is too full.</summary>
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

    /// <summary>Returns the days that a service still lasts, including today; 0 if the hero doesn't have it.</summary>
    public uint GetServiceDays(GiftBoxData service)
    {
        uint until = service.ServiceProductId switch
        {
            "iap_vip" => _uVIPExpiryDate,
            "iap_ticket" => _uSuperVIPDate,
            "iap_coinweekly" => _uCoinWeeklyCard,
            "iap_dialy_active" => _dialyActiveTime,
            _ => 0,
        };
        return IsStillRunning(until) ? (until - GameApplication.Instance.GetServerTime()) / Calendar.Day + 1 : 0;
    }

    public bool HasServiceForever(GiftBoxData service) => service.ServiceProductId switch
    {
        "iap_vip" => IsForeverVip(),
        "iap_ticket" => IsForeverSuperVip(),
        _ => false,
    };

    /// <summary>Provides today's gifts of VIP and Super VIP. Returns false if that has already happened today.</summary>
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

    /// <summary>Begins the service of a product, or extends it if the hero has it already.</summary>
    void ExtendService(GiftBoxData product)
    {
        if (product._uVIPDays.data == 0)
            return;
        CheckServices(); // ends expired services first, so that the new one is recognised as new
        switch (product.ServiceProductId)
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
            until.data = (IsStillRunning(until) ? until.data : GameApplication.Instance.GetServerTime()) + product._uVIPDays * Calendar.Day - 1;
    }

    /// <summary>Gives the hero the first daily gifts of a new service at once.</summary>
    void BeginServices()
    {
        if (RenewServiceGifts())
            GainWithAllowances(CheckServices);
        else
            CheckServices(); // today's allowances were given before
    }

    /// <summary>Pays all days of the hero's week cards with one mail.</summary>
    void PayWeekCards()
    {
        if (_ListWeekCardTime.Count == 0 || DataManager.Instance().GetWeekCardBox() is not { } box)
            return;
        int days = _ListWeekCardTime.Sum(card => (int)card.CountUnpaidDays(box._uVIPDays));
        _ListWeekCardTime.Clear();
        if (days == 0)
            return; // an old version of the game has paid them all
        SendMail(_eLocalMailID.WeekCardReturn, WeekCardTitle, WeekCardText, box.DailyGifts(days));
        uiManager.Instance.HintText("951013");
    }
}
