namespace Gloamhold;

// The service that he has paid for, and what he has spent on it.
public sealed partial class Player
{
    /// <summary>Until when he has each kind of better service; 0 for never.</summary>
    [Saved] public RandomData._UINT _uVIPExpiryDate, _uSuperVIPDate, _uCoinWeeklyCard, _dialyActiveTime;

    /// <summary>What is left today of the gems and draws that come with it, and when he last took the gift of the best one.</summary>
    [Saved] public RandomData._UINT _uVIPDayGem, _uVIPFreeSlotTimes, _uSuperVIPLastReward;

    /// <summary>The points that lift his level of service. Some were given to him, some came with what he spent.</summary>
    [Saved("vippoint")] public RandomData._UINT _uVipPoint;
    [Saved("fvippoint")] public RandomData._UINT _uFreeGetVipPoint;
    [Saved("cvippoint")] public RandomData._UINT _uCostGetVipPoint;

    /// <summary>The highest level of service whose rewards he has taken.</summary>
    public RandomData._UINT _uVipRewardLv;

    /// <summary>What he has paid in all, and since the gift for it began to count.</summary>
    [Saved] public RandomData._UINT _uCost, uCostAfterOpenVipGift;

    /// <summary>How many such gifts he has fetched.</summary>
    [Saved] public RandomData._UINT _uGetVipGiftNum;

    /// <summary>When he last bought something; 1 if that was in this run.</summary>
    [Saved("ROHD3")] public RandomData._UINT _uLastIAPTime;
    [Saved] public RandomData._UINT _uIAPInMap;

    /// <summary>He has paid for better service, for a time or for ever. Nobody knows that before the server has told the time.</summary>
    public bool IsVIP()
    {
        uint now = GameApplication.Instance.GetServerTime();
        return now != 0 && (_uVIPExpiryDate.data >= now || _roleRight.GetAddVauleByType(eAddonEffectType.eAETVIPForever) > 0);
    }

    /// <summary>Gives him what all levels of service bring whose rewards he has taken.</summary>
    void AddVipLevelRight()
    {
        var data = DataManager.Instance();
        for (uint level = 1; level <= Math.Min(_uVipRewardLv.data, data.GetVipMaxLevel()); level++)
            foreach (var (right, _) in data.GetVipLevelData(level)?._ListRight ?? [])
                _roleRight.AddRight(right, _eRightEvent.Ever);
    }
}
