using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What the clock brings him.
public sealed partial class Player
{
    const uint Quarter = Calendar.Day / Quarters, Quarters = 4, Noon = 2, Bits = 32;
    const uint RowGifts = 1 << 24, RowsEnd = 2 << 24, ArtifactResets = 3 << 24, Soups = 4 << 24; // from here on other days, weeks and minutes are marked in the same way
    const uint MealTitle = 981005, MealText = 981006;
    const int Redraws = 20, DailyTokens = 5;
    const int DiscountLuck = 20, GemsForLuck = 500; // percent, and what lifts it by one

    /// <summary>On how many days he has been here; in a row too.</summary>
    [Saved] public RandomData._UINT _uLoginDays, _uContinuousLogin = 1u.Guarded();

    /// <summary>How often he can still pay for other prizes of the wheel and other goods today.</summary>
    [Saved("refreshTimes")] public readonly ArrayTemplate_INT _uRefreshTimes = ArrayTemplate_INT.Of(Enum.GetValues<_eRefreshType>().Length, Redraws);

    /// <summary>When the films were last counted anew.</summary>
    [Saved("lastRefTime")] public RandomData._UINT _lastRefreshTimeEventTime;

    /// <summary>
    /// The quarters of days that have brought him something, a bit for each: the first one stands for the day itself, the others for their meals.
    /// So nothing comes twice, however often somebody turns a clock, and no day is lost to one that went wrong for a while.
    /// </summary>
    [Saved("quarters")] readonly Dictionary<uint, uint> _quarters = [];

    /// <summary>Looks what the clock has brought: a new day, a meal, or the end of a service. Call it as often as you like.</summary>
    public void UpdateTimeEvent()
    {
        uint now = GameApplication.Instance.GetServerTime();
        if (now == 0)
            return;
        CheckServices();
        CheckStart(now);
        if (GameApplication.Instance.Mode is not (FightMode.None or FightMode.Dungeon))
            return; // a fight ends on the day on which it began
        uint own = Calendar.OwnTime(now), today = Calendar.DayOf(now), quarter = own / Quarter;
        if (IsFirst(today * Quarters))
            BeginDay(today);
        if (_lastRefreshTimeEventTime.data == 0)
            RenewVideos(own);
        if (GameApplication.Instance.Mode != FightMode.None || DataManager.Instance().GetUserData()?._mapdata is { Length: > 0 })
            return; // all else waits at home
        ClearPerished(now);
        if (quarter % Quarters >= Noon && IsFirst(quarter))
            ServeMeal();
        PayWeekCards();
        CheckUnreceiveItem();
        _exploreTask.CheckUpdate();
    }

    /// <summary>Seconds until the next day; 0 while nobody knows the time.</summary>
    public static uint GetNextDayTimeSec() => GameApplication.Instance.GetServerTime() is not 0 and var now ? Calendar.StartOf(Calendar.DayOf(now) + 1) - now : 0;

    /// <summary>When this "day", "week" or "month" began, by the server's clock; 0 while nobody knows the time.</summary>
    public static uint GetNewFreshTime(string strType) =>
        GameApplication.Instance.GetServerTime() is not 0 and var now ? Calendar.StartOf(Calendar.Around(Calendar.DayOf(now), strType).First) : 0;

    /// <summary>The last second of this "day", "week" or "month"; 0 while nobody knows the time.</summary>
    public static uint GetEndTime(string strType) =>
        GameApplication.Instance.GetServerTime() is not 0 and var now ? Calendar.StartOf(Calendar.Around(Calendar.DayOf(now), strType).Next) - 1 : 0;

    /// <summary>When the first meal after a moment is served, by the server's clock: from noon on each quarter of a day begins with one.</summary>
    internal static uint NextMeal(uint now)
    {
        uint own = Calendar.OwnTime(now), quarter = own / Quarter + 1;
        while (quarter % Quarters < Noon)
            quarter++;
        return now + quarter * Quarter - own;
    }

    bool IsFirst(uint quarter)
    {
        bool first = !Had(quarter);
        _quarters[quarter / Bits] = _quarters.GetValueOrDefault(quarter / Bits) | 1u << (int)(quarter % Bits);
        return first;
    }

    bool Had(uint quarter) => (_quarters.GetValueOrDefault(quarter / Bits) >> (int)(quarter % Bits) & 1) != 0;

    void BeginDay(uint today)
    {
        uint inRow = 0;
        while (Had((today - inRow - 1) * Quarters))
            inRow++;
        _uContinuousLogin.data = inRow;
        _uLoginDays.data++;
        RenewAllowances();
        RenewServiceGifts();
        ResizeOffers();
        if (GameApplication.Instance.GetRandom().Whole(0, 100) <= GetPurse(Resource.Gems)!.Bought / GemsForLuck + DiscountLuck || Calendar.WeekdayOf(today) >= Calendar.Saturday)
            _uLimitOffsaleFlag.data = 1;
        _dialyTask.RefreshTask();
        Did(Deed.CameToday);
        DataManager.Instance().SaveUserData();
        GameApplication.Instance.Network?.HearOfNewDay();
        uiManager.Instance.Changed();
    }

    /// <summary>All that can be done so often a day can be done again.</summary>
    internal void RenewAllowances()
    {
        _nFreeShopFreetime.data = (int)_roleRight.GetAddVauleByType(eAETFreeFreshShop);
        _uFreeSlotTimes.data = (uint)Math.Max(0, _roleRight.GetAddVauleByType(eAETFreeFreshSlot));
        for (int kind = 0; kind < _uRefreshTimes.Length; kind++)
            _uRefreshTimes[kind] = GameSwitch._uMaxRefreshTimes;
        _uBuyGemEnergyTimes.data = _uRewardADTimes.data = 0;
        _curSkipAdTimes.data = 0;
        _uLastExpAdTimes.data = _uLastFoodAdTimes.data = _uLastCoinAdTimes.data = 0;
        _lastArtifactFreeTime.data = _lastArtifactHalfTime.data = _uPVPGetRewardTime.data = 0;
        _lastRefreshTimeEventTime.data = 0; // the films are counted anew right after this
        _purses[Resource.PvpTokens].Held = Math.Max(GetPVPToken(), DailyTokens + (long)_roleRight.GetAddVauleByType(eAETAddPvpTicket));
        _uTowerPVELev.data = 0;
        _mineChallenge.data = DailyMineChallenges;
        _mineChallengeBuyTimes.data = _worldMineChallengeBuyTimes.data = _worldMineChallengeUsed.data = 0;
    }

    /// <summary>New rights can raise what he has free every day: today he gets the difference at once.</summary>
    void WithAllowances(Action gain)
    {
        var (refreshes, turns, tickets) = Allowances();
        gain();
        var now = Allowances();
        _nFreeShopFreetime.data += now.Refreshes - refreshes;
        _uFreeSlotTimes.data += (uint)Math.Max(0, now.Turns - turns);
        AddPVPToken(now.Tickets - tickets);

        (int Refreshes, int Turns, int Tickets) Allowances() =>
            ((int)_roleRight.GetAddVauleByType(eAETFreeFreshShop), (int)_roleRight.GetAddVauleByType(eAETFreeFreshSlot), (int)_roleRight.GetAddVauleByType(eAETAddPvpTicket));
    }

    void RenewVideos(uint own)
    {
        _lastRefreshTimeEventTime.data = own;
        _adSlotTimes.data = GameSwitch._adSlotTimes;
        _nShopRefreshVideoNum.data = GameSwitch._nShopVideoNum;
        _nShopGetItemNum.data = GameSwitch._nGetShopItemNum;
        _nPetChipVideoNum.data = 0;
        _nMonstCardVideoNum.data = GameSwitch._nMonsterCardVideoNum;
        _nPrizeVideoNum.data = GameSwitch._nPrizeVideoNum;
        _nDeadReviveVideoNum.data = GameSwitch._nDeadVideoNum;
        _nSlotRefreshTime.data = GameSwitch._nSlotRefreshTime;
        _nRaidTimeVideoNum.data = GameSwitch._nRaidTimeNum;
        _nCallSlotVideoTime.data = GameSwitch._nCallSlotVideoTime;
        _nCallSlotTime.data = GameSwitch._nCallSlotTime;
        _nArtifactSlotTime.data = GameSwitch._nArtifactSlotTime;
    }

    /// <summary>At noon and in the evening the town cooks for him: one helping comes by letter, and one hangs on the board until the next meal.</summary>
    void ServeMeal()
    {
        uint energy = _uCanGet12HourEnergy.data = DataManager.Instance().GetGameConfig()._u12HoursEnergyReward.data;
        SendMail(_eLocalMailID.Energy, MealTitle, MealText, new CItemInfo(Resource.Energy, (int)energy + (int)_roleRight.GetAddVauleByType(eAETAddEngry)));
    }
}
