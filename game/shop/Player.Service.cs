using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// VIP and the other services of the store, and the hero's VIP points.
public sealed partial class Player
{
    /// <summary>The server times at which VIP, Super VIP, the bonus on gold and the double chests for daily tasks end; 0 if the hero never had them.</summary>
    [Saved] public RandomData._UINT _uVIPExpiryDate, _uSuperVIPDate, _uCoinWeeklyCard, _dialyActiveTime;

    /// <summary>The gems and free wheel turns from VIP that the hero hasn't taken today, and the server time at which the hero took today's Super VIP gifts; 0 if he hasn't yet.</summary>
    [Saved] public RandomData._UINT _uVIPDayGem, _uVIPFreeSlotTimes, _uSuperVIPLastReward;

    /// <summary>The hero's VIP points: all of them, the free ones, and those that came with store products.</summary>
    [Saved("vippoint")] public RandomData._UINT _uVipPoint;
    [Saved("fvippoint")] public RandomData._UINT _uFreeGetVipPoint;
    [Saved("cvippoint")] public RandomData._UINT _uCostGetVipPoint;

    /// <summary>The highest VIP level whose rewards the hero has claimed.</summary>
    [Saved("viprwlv")] public RandomData._UINT _uVipRewardLv;

    /// <summary>The value of all store products that the hero has taken, in dollars. Gifts don't count.</summary>
    [Saved] public RandomData._UINT _uCost;

    /// <summary>The number of VIP gifts that the hero has taken.</summary>
    [Saved] public RandomData._UINT _uGetVipGiftNum;

    /// <summary>The server time at which the hero last got a store product that isn't free.</summary>
    [Saved("ROHD3")] public RandomData._UINT _uLastIAPTime;

    /// <summary>The end times of services that began while the clock was ahead, by box id. They count again once the clock gets there.</summary>
    [Saved("servicelater")] readonly Dictionary<uint, uint> _serviceLater = [];

    bool _isVIP, _isSuperVIP; // whether the hero has the advantages of the service now

    /// <summary>True if the hero has the service, for a time or forever. False as long as the server time is unknown.</summary>
    public bool IsVIP() => IsStillRunning(_uVIPExpiryDate) || IsForeverVip();

    /// <inheritdoc cref="IsVIP"/>
    public bool IsSuperVIP() => IsStillRunning(_uSuperVIPDate) || IsForeverSuperVip();

    public bool IsVipOrSuperVip() => IsVIP() || IsSuperVIP();

    public bool IsForeverVip() => GameApplication.Instance.GetServerTime() != 0 && _roleRight.GetAddVauleByType(eAETVIPForever) > 0;

    public bool IsForeverSuperVip() => GameApplication.Instance.GetServerTime() != 0 && _roleRight.GetAddVauleByType(eAETSuperVIP) > 0;

    /// <summary>True while the hero finds more gold, thanks to a store product.</summary>
    public bool IsBuyCoinWeeklyCard() => GameApplication.Instance.GetServerTime() is not 0 and var now && now < _uCoinWeeklyCard;

    /// <summary>True while the chests for daily tasks pay double, thanks to a store product.</summary>
    public bool IsDialyActive() => GameApplication.Instance.GetServerTime() is not 0 and var now && now < _dialyActiveTime;

    static bool IsStillRunning(uint until) => GameApplication.Instance.GetServerTime() is not 0 and var now && now <= until;

    /// <summary>Gives the hero the advantages of VIP and Super VIP when they begin, and removes them when they end.</summary>
    void CheckServices()
    {
        CorrectServiceEnd("iap_vip", ref _uVIPExpiryDate);
        CorrectServiceEnd("iap_ticket", ref _uSuperVIPDate);
        CorrectServiceEnd("iap_coinweekly", ref _uCoinWeeklyCard);
        CorrectServiceEnd("iap_dialy_active", ref _dialyActiveTime);
        Switch(IsVIP(), ref _isVIP, DataManager.Instance().GetVipGiftBox());
        Switch(IsSuperVIP(), ref _isSuperVIP, DataManager.Instance().GetSuperVipGiftBox());

        void Switch(bool has, ref bool had, GiftBoxData? box)
        {
            if (has == had)
                return;
            had = has;
            foreach (uint right in box?._arrRights ?? [])
                if (has)
                    _roleRight.AddRight(right, _eRightEvent.Temple); // not saved: each start of the game checks the services again
                else
                    _roleRight.DelRight(right);
            SetAttrNeedCalculate();
        }
    }

    /// <summary>Corrects the end of a service that began while the clock was ahead: it then lasts its full time from now on.</summary>
    void CorrectServiceEnd(string product, ref RandomData._UINT until)
    {
        if (until.data == 0 || GameApplication.Instance.GetServerTime() is not (not 0 and var now)
            || DataManager.Instance()._arrGiftBoxData.Where(box => box.ServiceProductId == product).MaxBy(box => GetLastBuyTime(box._sProductId)) is not { } box)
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
