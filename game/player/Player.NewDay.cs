using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// What happens at certain times: new days, meals and resets.
public sealed partial class Player
{
    const uint QuarterLength = Calendar.Day / QuartersPerDay, QuartersPerDay = 4, NoonQuarter = 2, BitsPerEntry = 32;
    const uint StreakGiftMarks = 1 << 24, StreakEndMarks = 2 << 24, ArtifactResetMarks = 3 << 24, EventBonusMarks = 4 << 24; // other marks are kept together with the quarters; their numbers begin here
    const uint MealTitle = 981005, MealText = 981006;
    const int DailyRefreshes = 20, DailyTokens = 5;
    const int OfferChance = 20, GemsPerPercent = 500; // the chance in percent that a day's first chest holds an offer, and the bought gems that add one percent

    /// <summary>The number of days on which the hero was played: in all, and in a row before today.</summary>
    [Saved] public RandomData._UINT _uLoginDays, _uContinuousLogin = 1u.Guarded();

    /// <summary>How often the hero can still pay for new goods in the shop and for turns of the wheel today, by <see cref="_eRefreshType"/>.</summary>
    [Saved("refreshTimes")] public readonly ArrayTemplate_INT _uRefreshTimes = ArrayTemplate_INT.Of(Enum.GetValues<_eRefreshType>().Length, DailyRefreshes);

    /// <summary>When the daily limits for films were last reset; 0 if they have to be.</summary>
    [Saved("lastRefTime")] public RandomData._UINT _lastRefreshTimeEventTime;

    /// <summary>
    /// Four bits for each day: the day has begun, the sign-in gift was taken, and each of the two meals was served.
    /// So the hero gets nothing twice if the clock is turned back, and loses no day if it was wrong for a while.
    /// </summary>
    [Saved("quarters")] readonly Dictionary<uint, uint> _quarters = [];

    /// <summary>Handles what is due by now: a new day, a meal, or the end of a subscription. Can be called at any time.</summary>
    public void UpdateTimeEvent()
    {
        uint now = GameApplication.Instance.GetServerTime();
        if (now == 0)
            return;
        CheckServices();
        ChooseCreateTime(now);
        if (GameApplication.Instance.Mode is not (FightMode.None or FightMode.Dungeon))
            return; // no new day begins during a fight
        uint gameTime = Calendar.ToGameTime(now), today = Calendar.DayOf(now), quarter = gameTime / QuarterLength;
        if (TryMark(today * QuartersPerDay))
            BeginDay(today);
        if (_lastRefreshTimeEventTime.data == 0)
            RenewVideos(gameTime);
        if (GameApplication.Instance.Mode != FightMode.None || DataManager.Instance().GetUserData()?._mapdata is { Length: > 0 })
            return; // the rest waits until the hero is at home
        RemoveExpiredItems(now);
        if (quarter % QuartersPerDay >= NoonQuarter && TryMark(quarter))
            ServeMeal();
        PayWeekCards();
        CheckUnreceiveItem();
        _exploreTask.CheckUpdate();
    }

    /// <summary>Returns the seconds until the next day; 0 if the server time is unknown.</summary>
    public static uint GetNextDayTimeSec() => GameApplication.Instance.GetServerTime() is not 0 and var now ? Calendar.StartOf(Calendar.DayOf(now) + 1) - now : 0;

    /// <summary>Returns the server time at which the current "day", "week" or "month" began; 0 if the time is unknown.</summary>
    public static uint GetNewFreshTime(string strType) =>
        GameApplication.Instance.GetServerTime() is not 0 and var now ? Calendar.StartOf(Calendar.GetPeriod(Calendar.DayOf(now), strType).First) : 0;

    /// <summary>Returns the last second of the current "day", "week" or "month" in server time; 0 if the time is unknown.</summary>
    public static uint GetEndTime(string strType) =>
        GameApplication.Instance.GetServerTime() is not 0 and var now ? Calendar.StartOf(Calendar.GetPeriod(Calendar.DayOf(now), strType).Next) - 1 : 0;

    /// <summary>Returns the server time of the next meal. Meals are served at noon and at six in the evening, by the game's own clock.</summary>
    internal static uint NextMeal(uint now)
    {
        uint gameTime = Calendar.ToGameTime(now), quarter = gameTime / QuarterLength + 1;
        while (quarter % QuartersPerDay < NoonQuarter)
            quarter++;
        return now + quarter * QuarterLength - gameTime;
    }

    bool TryMark(uint mark)
    {
        bool first = !IsMarked(mark);
        _quarters[mark / BitsPerEntry] = _quarters.GetValueOrDefault(mark / BitsPerEntry) | 1u << (int)(mark % BitsPerEntry);
        return first;
    }

    bool IsMarked(uint mark) => (_quarters.GetValueOrDefault(mark / BitsPerEntry) >> (int)(mark % BitsPerEntry) & 1) != 0;

    void BeginDay(uint today)
    {
        uint daysInRow = 0;
        while (IsMarked((today - daysInRow - 1) * QuartersPerDay))
            daysInRow++;
        _uContinuousLogin.data = daysInRow;
        _uLoginDays.data++;
        RenewAllowances();
        RenewServiceGifts();
        ResizeOffers();
        if (GameApplication.Instance.GetRandom().Whole(0, 100) <= GetPurse(Resource.Gems)!.Bought / GemsPerPercent + OfferChance || Calendar.WeekdayOf(today) >= Calendar.Saturday)
            _uLimitOffsaleFlag.data = 1;
        _dialyTask.RefreshTask();
        Did(Deed.CameToday);
        DataManager.Instance().SaveUserData();
        GameApplication.Instance.Network?.OnNewDay();
        uiManager.Instance.Changed();
    }

    /// <summary>Resets everything that has a daily limit.</summary>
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
        _lastRefreshTimeEventTime.data = 0; // the limits for films are reset right after this
        _purses[Resource.PvpTokens].Held = Math.Max(GetPVPToken(), DailyTokens + (long)_roleRight.GetAddVauleByType(eAETAddPvpTicket));
        _uTowerPVELev.data = 0;
        _mineChallenge.data = DailyMineChallenges;
        _mineChallengeBuyTimes.data = _worldMineChallengeBuyTimes.data = _worldMineChallengeUsed.data = 0;
    }

    /// <summary>Runs an action that may raise the hero's daily allowances, and gives him the difference for today at once.</summary>
    void GainWithAllowances(Action gain)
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

    void RenewVideos(uint gameTime)
    {
        _lastRefreshTimeEventTime.data = gameTime;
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

    /// <summary>Serves a meal: one portion of energy comes by mail, another one hangs on the notice board until the next meal.</summary>
    void ServeMeal()
    {
        uint energy = _uCanGet12HourEnergy.data = DataManager.Instance().GetGameConfig()._u12HoursEnergyReward.data;
        SendMail(_eLocalMailID.Energy, MealTitle, MealText, new CItemInfo(Resource.Energy, (int)energy + (int)_roleRight.GetAddVauleByType(eAETAddEngry)));
    }
}
