namespace Gloamhold;

// What he may do each day, and how much of it he has done today. Player.NewDay.cs counts it anew.
public sealed partial class Player
{
    const int Redraws = 20, BitsOfHalf = 16;
    const uint HalfOfBits = ushort.MaxValue;

    /// <summary>On how many days he has been here; in a row too.</summary>
    [Saved] public RandomData._UINT _uLoginDays, _uContinuousLogin = 1u.Guarded();

    /// <summary>How many of the gifts for days that he came he has had.</summary>
    [Saved] public RandomData._UINT _uLoginDaysRewardDays;

    /// <summary>When the offers of this day, week and month began.</summary>
    [Saved("DayTimes")] public RandomData._UINT _uDayRefreshTime;
    [Saved("WeekTimes")] public RandomData._UINT _uWeekRefreshTime;
    [Saved("MonthTimes")] public RandomData._UINT _uMonthRefreshTime;

    /// <summary>1 if the next chest may come with an offer.</summary>
    [Saved] public RandomData._UINT _uLimitOffsaleFlag;

    /// <summary>How often he has bought energy today.</summary>
    [Saved] public RandomData._UINT _uBuyGemEnergyTimes;

    /// <summary>Draws and new goods that he still has today: free ones, and those that cost something.</summary>
    [Saved] public RandomData._UINT _uFreeSlotTimes;
    [Saved] public RandomData._INT _nFreeShopFreetime;
    [Saved("refreshTimes")] public readonly ArrayTemplate_INT _uRefreshTimes = ArrayTemplate_INT.Of(Enum.GetValues<_eRefreshType>().Length, Redraws);
    [Saved("callst")] public RandomData._INT _nCallSlotTime;
    [Saved("artifactst")] public RandomData._INT _nArtifactSlotTime = GameSwitch._nArtifactSlotTime.Guarded();

    /// <summary>Draws that he has made: from the lottery for gems, and of artifacts, with today's free one and that for half the price; 0 while they wait.</summary>
    [Saved] public RandomData._UINT _uGemSlotTimes;
    [Saved("artifactTimes")] public RandomData._UINT _artifactTimes;
    [Saved("artifactFree")] public RandomData._UINT _lastArtifactFreeTime;
    [Saved("artifactHalf")] public RandomData._UINT _lastArtifactHalfTime;

    /// <summary>Summons in all, those that count for the next chests, and the chests that he has opened.</summary>
    [Saved("callTimes")] public RandomData._UINT _callTimes;
    [Saved("callTimesLeft")] public RandomData._UINT _callTimesLeft;
    [Saved("callBox")] public RandomData._UINT _callBoxTimes;

    /// <summary>What he has taken from the shop of the summons, and how often.</summary>
    [Saved("callshop")] public readonly Dictionary<uint, uint> _arrCallShopItem = [];

    /// <summary>Videos watched today for gems and for energy, in one half of the number each.</summary>
    [Saved] public RandomData._UINT _uRewardADTimes;

    /// <summary>Videos that he can still watch today, by what they bring, and those that he has skipped.</summary>
    [Saved("shopad")] public RandomData._INT _nShopRefreshVideoNum;
    [Saved("sgitemad")] public RandomData._INT _nShopGetItemNum;
    [Saved("cardad")] public RandomData._INT _nMonstCardVideoNum;
    [Saved("prizead")] public RandomData._INT _nPrizeVideoNum;
    [Saved("deadad")] public RandomData._INT _nDeadReviveVideoNum;
    [Saved("raidtimead")] public RandomData._INT _nRaidTimeVideoNum;
    [Saved("slotref")] public RandomData._INT _nSlotRefreshTime;
    [Saved("adSlot")] public RandomData._INT _adSlotTimes;
    [Saved("adcallslot")] public RandomData._INT _nCallSlotVideoTime;
    [Saved("skipad")] public RandomData._INT _curSkipAdTimes;

    /// <summary>Videos that he has watched today for pet shards.</summary>
    [Saved("petchipad")] public RandomData._INT _nPetChipVideoNum;

    /// <summary>When those were last counted anew.</summary>
    [Saved("lastRefTime")] public RandomData._UINT _lastRefreshTimeEventTime;

    /// <summary>Videos that multiplied a reward today.</summary>
    [Saved("ADEXP")] public RandomData._UINT _uLastExpAdTimes;
    [Saved("ADFOOD")] public RandomData._UINT _uLastFoodAdTimes;
    [Saved("ADCOIN")] public RandomData._UINT _uLastCoinAdTimes;

    /// <summary>Turns of the wheel that cost him nothing today.</summary>
    public uint GetTotalFreeSlotTime() => _uFreeSlotTimes.data + _uVIPFreeSlotTimes.data;

    /// <summary>Videos that he has watched today for gems, or for energy.</summary>
    public uint GetRewardADTimes(bool gem) => gem ? _uRewardADTimes.data & HalfOfBits : _uRewardADTimes.data >> BitsOfHalf;

    /// <summary>Rewards him for a video that he has watched. False if there were enough of them today.</summary>
    public bool OnVideoReward(bool gem)
    {
        var config = DataManager.Instance().GetGameConfig();
        if (GetRewardADTimes(gem) >= (gem ? config._uADRewardPerDayMax : config._uADEgrgynRewardPerDayMax).data)
            return false;
        _uRewardADTimes.data += gem ? 1 : 1u << BitsOfHalf;
        GetReward(gem ? Resource.Gems : Resource.Energy, gem ? config._uAdRewardGem.data : config._uVideoADRewardEnergy.data, nameof(OnVideoReward), GainKind.Promised);
        uiManager.Instance.HintText(gem ? "1052" : "1137");
        return true;
    }
}
