using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// The service that he has paid for, and what he has spent on it.
public sealed partial class Player
{
    /// <summary>Until when he has each kind of better service; 0 for never.</summary>
    [Saved] public RandomData._UINT _uVIPExpiryDate, _uSuperVIPDate, _uCoinWeeklyCard, _dialyActiveTime;

    /// <summary>What is left today of the gems and draws that come with it, and when he took the gifts of the best one: 0 while today's still wait.</summary>
    [Saved] public RandomData._UINT _uVIPDayGem, _uVIPFreeSlotTimes, _uSuperVIPLastReward;

    /// <summary>The points that lift his level of service. Some were given to him, some came with what he spent.</summary>
    [Saved("vippoint")] public RandomData._UINT _uVipPoint;
    [Saved("fvippoint")] public RandomData._UINT _uFreeGetVipPoint;
    [Saved("cvippoint")] public RandomData._UINT _uCostGetVipPoint;

    /// <summary>The highest level of service whose rewards he has taken.</summary>
    [Saved("viprwlv")] public RandomData._UINT _uVipRewardLv;

    /// <summary>What he has paid in all.</summary>
    [Saved] public RandomData._UINT _uCost;

    /// <summary>How many such gifts he has fetched.</summary>
    [Saved] public RandomData._UINT _uGetVipGiftNum;

    /// <summary>When he last bought something.</summary>
    [Saved("ROHD3")] public RandomData._UINT _uLastIAPTime;

    /// <summary>Until when services last that began by a clock that was ahead, by their boxes. If it gets there again, they go on.</summary>
    [Saved("servicelater")] readonly Dictionary<uint, uint> _serviceLater = [];

    bool _isVIP, _isSuperVIP; // he has the rights that come with them

    /// <summary>He has paid for better service, for a time or for ever. Nobody knows that before the server has told the time.</summary>
    public bool IsVIP() => Lasts(_uVIPExpiryDate) || IsForeverVip();

    /// <inheritdoc cref="IsVIP"/>
    public bool IsSuperVIP() => Lasts(_uSuperVIPDate) || IsForeverSuperVip();

    public bool IsVipOrSuperVip() => IsVIP() || IsSuperVIP();

    public bool IsForeverVip() => GameApplication.Instance.GetServerTime() != 0 && _roleRight.GetAddVauleByType(eAETVIPForever) > 0;

    public bool IsForeverSuperVip() => GameApplication.Instance.GetServerTime() != 0 && _roleRight.GetAddVauleByType(eAETSuperVIP) > 0;

    /// <summary>His card for more gold holds.</summary>
    public bool IsBuyCoinWeeklyCard() => GameApplication.Instance.GetServerTime() is not 0 and var now && now < _uCoinWeeklyCard;

    /// <summary>The chests of his daily tasks pay twice.</summary>
    public bool IsDialyActive() => GameApplication.Instance.GetServerTime() is not 0 and var now && now < _dialyActiveTime;

    static bool Lasts(uint until) => GameApplication.Instance.GetServerTime() is not 0 and var now && now <= until;

    /// <summary>Gives him the rights of his service when it begins, and takes them back when it is over.</summary>
    void CheckServices()
    {
        HeedClock("iap_vip", ref _uVIPExpiryDate);
        HeedClock("iap_ticket", ref _uSuperVIPDate);
        HeedClock("iap_coinweekly", ref _uCoinWeeklyCard);
        HeedClock("iap_dialy_active", ref _dialyActiveTime);
        Switch(IsVIP(), ref _isVIP, DataManager.Instance().GetVipGiftBox());
        Switch(IsSuperVIP(), ref _isSuperVIP, DataManager.Instance().GetSuperVipGiftBox());

        void Switch(bool has, ref bool had, GiftBoxData? box)
        {
            if (has == had)
                return;
            had = has;
            foreach (uint right in box?._arrRights ?? [])
                if (has)
                    _roleRight.AddRight(right, _eRightEvent.Temple); // the next start looks again
                else
                    _roleRight.DelRight(right);
            SetAttrNeedCalculate();
        }
    }

    /// <summary>No service lasts longer than its days, and the one on which it was renewed. What does began by another clock: he has it from now on.</summary>
    void HeedClock(string product, ref RandomData._UINT until)
    {
        if (until.data == 0 || GameApplication.Instance.GetServerTime() is not (not 0 and var now)
            || DataManager.Instance()._arrGiftBoxData.Where(box => box.Service == product).MaxBy(box => GetLastBuyTime(box._sProductId)) is not { } box)
            return;
        uint longest = now + (box._uVIPDays + 1) * Calendar.Day;
        if (until.data > longest)
            (_serviceLater[box._id], until.data) = (until.data, now + box._uVIPDays * Calendar.Day - 1);
        else if (_serviceLater.TryGetValue(box._id, out uint later) && later <= longest)
        {
            until.data = Math.Max(until.data, later);
            _serviceLater.Remove(box._id);
        }
    }
}
