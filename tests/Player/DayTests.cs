namespace Gloamhold.Tests;

/// <summary>What each new day brings to the hero, even if the clock was wrong.</summary>
[Collection("game")]
public sealed class DayTests : IDisposable
{
    const uint Wednesday = 20_040; // days since 1970; in November 2024
    const int Year = 365;

    readonly RealGame _game = new();
    readonly Player _hero = new();

    public DayTests()
    {
        _game.Data.Hero = _hero;
        _hero.Create(null);
    }

    public void Dispose() => _game.Dispose();

    // Each move is a day and an hour, such as 1.9. It brings a new day (d), a meal (m), both or nothing.
    [Theory]
    [InlineData("0.9 0.12 0.13 0.18 0.23", "d m - m -")]
    [InlineData("0.11 0.19 0.20", "d m -")] // the meal at noon was missed
    [InlineData("0.15 1.9 1.12", "dm d m")]
    [InlineData("0.15 1.15 0.15 1.15 0.19 1.19", "dm dm - - m m")] // the clock goes back and forth
    [InlineData("0.9 365.9 0.10 1.9 2.9 365.10 366.9", "d d - d d - d")] // a clock that was wrong for a moment costs no day
    public void Each_day_and_each_meal_comes_once(string moves, string brings)
    {
        var told = new List<string>();
        int days = 0;
        _hero.DeedDone += (deed, _, _) => days += deed == Deed.CameToday ? 1 : 0;
        foreach (string move in moves.Split(' '))
        {
            (int daysBefore, long mealsBefore) = (days, CountInMails(Resource.Energy));
            string[] parts = move.Split('.');
            for (int look = 0; look < 3; look++)
                SetClock(int.Parse(parts[0]), int.Parse(parts[1]));
            told.Add((days > daysBefore ? "d" : "") + (CountInMails(Resource.Energy) > mealsBefore ? "m" : "") is { Length: > 0 } brought ? brought : "-");
        }
        Assert.Equal(brings, string.Join(' ', told));
        Assert.Equal((uint)days, _hero._uLoginDays.data);
    }

    [Fact]
    public void A_new_day_renews_the_heros_daily_limits_and_takes_nothing_from_him()
    {
        SetClock(0, 9);
        SetClock(1, 9);
        UseAllowances();
        (long gems, long gold, long tokens) = (_hero.GetGem(), _hero.GetMoney(), _hero.GetPVPToken());
        SetClock(1, 23);
        SetClock(0, 9);
        Assert.Equal((3u, 2, 2u), (_hero._uBuyGemEnergyTimes.data, _hero._uRefreshTimes[0], _hero._uTowerPVELev.data));
        SetClock(2, 9);
        Assert.Equal((0u, 20, 0u, 2u), (_hero._uBuyGemEnergyTimes.data, _hero._uRefreshTimes[0], _hero._uTowerPVELev.data, _hero._uContinuousLogin.data));
        Assert.Equal((gems, gold, tokens), (_hero.GetGem(), _hero.GetMoney(), _hero.GetPVPToken()));
        _hero.AddPVPToken(-tokens);
        SetClock(4, 9);
        Assert.Equal((5L, 0u), (_hero.GetPVPToken(), _hero._uContinuousLogin.data));

        UseAllowances();
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        _game.Data.Hero = again;
        again.UpdateTimeEvent();
        Assert.Equal((3u, 4u), (again._uBuyGemEnergyTimes.data, again._uLoginDays.data)); // a restart is no new day

        void UseAllowances() => (_hero._uBuyGemEnergyTimes.data, _hero._uRefreshTimes[0], _hero._uTowerPVELev.data) = (3, 2, 2);
    }

    [Fact]
    public void The_heros_daily_allowances_are_renewed_each_morning()
    {
        string[] daily =
        [
            "_mineChallenge", "_mineChallengeBuyTimes", "_worldMineChallengeBuyTimes", "_worldMineChallengeUsed",
            "_uBuyGemEnergyTimes", "_uRewardADTimes", "skipad", "refreshTimes", "_uTowerPVELev", "dialytask",
        ];
        _hero.SetMaxMapLev(100);
        SetClock(0, 9);
        string morning = DescribeAllowances();
        _hero._mineChallenge.data = _hero._mineChallengeBuyTimes.data = _hero._worldMineChallengeBuyTimes.data = 7;
        _hero._worldMineChallengeUsed.data = _hero._curSkipAdTimes.data = _hero._uRefreshTimes[0] = 7;
        _hero._uBuyGemEnergyTimes.data = _hero._uRewardADTimes.data = _hero._uTowerPVELev.data = 7;
        foreach (var deed in Enum.GetValues<Deed>().Where(static deed => deed != Deed.CameToday))
            _hero.Did(deed);
        Assert.NotEqual(morning, DescribeAllowances());
        SetClock(1, 9);
        Assert.Equal(morning, DescribeAllowances());

        string DescribeAllowances() => string.Join('\n', daily.Select(key => $"{key}: {Json.ParseObject(_hero.PackToJsonData(bSynch: false))["extdata"]![key]?.ToJsonString()}"));
    }

    [Fact]
    public void After_a_clock_was_ahead_the_shop_gets_new_goods_in_time()
    {
        SetClock(Year, 9);
        _hero.CheckShopReflash();
        SetClock(0, 9);
        _hero.CheckShopReflash();
        var before = _hero.GetMoneyShop().Wares[0];
        SetClock(0, 10);
        _hero.CheckShopReflash();
        Assert.NotSame(before, _hero.GetMoneyShop().Wares[0]);
    }

    [Fact]
    public void A_new_day_waits_for_the_end_of_a_duel_and_its_meals_wait_until_the_hero_is_home()
    {
        _hero.UpdateTimeEvent();
        foreach (var (mode, days, meals) in ((FightMode, uint, long)[])[(FightMode.Duel, 0, 0), (FightMode.Dungeon, 1, 0), (FightMode.None, 1, 6)])
        {
            _game.Game.Mode = mode;
            SetClock(0, 15);
            Assert.Equal((days, meals), (_hero._uLoginDays.data, CountInMails(Resource.Energy)));
        }
    }

    [Theory] // day 0 is Wednesday, the 13th of November 2024
    [InlineData("day", 0, 0, 1)]
    [InlineData("week", 0, -2, 5)]
    [InlineData("week", 4, -2, 5)] // a Sunday
    [InlineData("month", 4, -12, 18)]
    public void A_period_has_a_first_and_a_last_second(string period, int day, int first, int next)
    {
        SetClock(day, 0);
        Assert.Equal(Calendar.Day, Player.GetNextDayTimeSec());
        SetClock(day, 10);
        Assert.Equal((Midnight(first), Midnight(next) - 1), (Player.GetNewFreshTime(period), Player.GetEndTime(period)));

        static uint Midnight(int day) => Calendar.StartOf((uint)(Wednesday + day));
    }

    [Fact]
    public void Videos_pay_so_often_a_day_for_gems_and_for_energy_apart()
    {
        _game.Game.Windows.Show<uiNotify>();
        SetClock(0, 9);
        int most = (int)_game.Data.GetGameConfig()._uADRewardPerDayMax.data;
        Assert.Equal((most, 0), (Watched(gem: true), Watched(gem: true)));
        int energy = Watched(gem: false);
        SetClock(1, 9);
        Assert.Equal((most, energy), (Watched(gem: true), Watched(gem: false)));

        int Watched(bool gem)
        {
            int times = 0;
            while (_hero.OnVideoReward(gem))
                times++;
            return times;
        }
    }

    [Fact]
    public void Gifts_of_a_mail_are_taken_once_and_wait_until_there_is_room()
    {
        _game.Game.Windows.Show<uiNotify>();
        SetClock(0, 12);
        SetClock(0, 18); // the first meal was not taken, so it is added to the second
        _hero.SendMail(_eLocalMailID.WeekCardReturn, title: 1536, content: 1537, new CItemInfo(111001, 2));
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        var (meals, gear) = (again.GetMailByID((uint)_eLocalMailID.Energy)!, again.GetMailByID((uint)_eLocalMailID.WeekCardReturn)!);
        long energy = again.GetEnergy();
        Assert.True(again.ReceiveItems(meals));
        Assert.False(again.ReceiveItems(meals));
        Assert.Equal(energy + 12, again.GetEnergy());

        while (again.GetItemPackage().GetEmptySlotAmount() > 1)
            again.GetItemPackage().CreateNewItem(102001, 1, out _);
        Assert.False(again.ReceiveItems(gear));
        Assert.Equal([gear], again.WaitingMails);
        again.GetItemPackage().RemoveItemBySlot((uint)Array.FindLastIndex([.. again.GetItemPackage().Items], static item => item._idData == 102001));
        Assert.True(again.ReceiveItems(gear));
        Assert.Equal(2, again.GetItemAmount(111001));
    }

    [Fact]
    public void A_week_card_pays_all_of_its_days_with_one_letter()
    {
        var box = _game.Data.GetWeekCardBox()!;
        SetClock(0, 9);
        long gems = _hero.GetGem();
        Assert.NotNull(_hero.Buy(box));
        Assert.Equal(gems + box._uVIPGEM.data, _hero.GetGem());
        SetClock(0, 10);
        Assert.Equal(7, Days());
        SetClock(3, 9);
        Assert.Equal((7, 0), (Days(), _hero._ListWeekCardTime.Count));

        uint expires = _game.Game.GetServerTime() + 4 * Calendar.Day - 1;
        _hero._ListWeekCardTime.Add(new() { _uExpiryTime = expires, _uLastGetTime = expires + 1 - 3 * Calendar.Day }); // an older build has paid four of the card's days
        SetClock(Year, 9); // the hero was away, but gets all days
        Assert.Equal(10, Days());

        long Days() => CountInMails(Resource.Gems) / box._uVIPDayGEM.data;
    }

    [Fact]
    public void Service_brings_its_rights_and_daily_gifts_as_long_as_it_lasts()
    {
        var box = _game.Data.GetVipGiftBox()!;
        _hero.SetMaxMapLev(10);
        SetClock(0, 9);
        Assert.Equal((false, 0), (_hero.IsVIP(), Refreshes()));
        Assert.NotNull(_hero.Buy(box));
        Assert.Equal((true, 2), (_hero.IsVIP(), Refreshes()));
        long gems = _hero.GetGem();
        Assert.True(_hero.TakeServiceGifts());
        Assert.False(_hero.TakeServiceGifts());
        SetClock(1, 9);
        SetClock(0, 9);
        Assert.True(_hero.TakeServiceGifts());
        Assert.False(_hero.TakeServiceGifts());
        Assert.Equal((gems + 2 * box._uVIPDayGEM.data, 2), (_hero.GetGem(), _hero._nFreeShopFreetime.data));
        Assert.Null(_hero.Buy(box));
        SetClock(30, 8);
        Assert.NotNull(_hero.Buy(box)); // the second month is added to the last day of the first
        Assert.Equal(31u, _hero.GetServiceDays(box));
        SetClock(59, 9);
        Assert.Equal((true, 2), (_hero.IsVIP(), Refreshes()));
        SetClock(60, 9);
        Assert.Equal((false, 0), (_hero.IsVIP(), Refreshes()));
        SetClock(59, 9);
        Assert.Equal((true, 2), (_hero.IsVIP(), Refreshes()));

        int Refreshes() => (int)_hero.GetRoleRight().GetAddVauleByType(eAddonEffectType.eAETFreeFreshShop);
    }

    [Fact]
    public void A_service_that_began_by_a_wrong_clock_has_its_days_by_the_right_one()
    {
        var box = _game.Data.GetVipGiftBox()!;
        _hero.SetMaxMapLev(10);
        SetClock(Year, 9);
        Assert.NotNull(_hero.Buy(box));
        foreach (var (day, left) in ((int, uint)[])[(0, 30), (10, 20), (-Year, 30), (11, 19), (31, 0)])
        {
            SetClock(day, 9);
            Assert.Equal((day, left), (day, _hero.GetServiceDays(box)));
        }
    }

    [Theory, InlineData("iap_vip"), InlineData("iap_ticket")]
    public void A_service_that_is_renewed_on_its_last_day_brings_that_day_once(string product)
    {
        var box = _game.Data.GetGiftBoxByProductID(product)!;
        _hero.SetMaxMapLev(200);
        SetClock(0, 9);
        Assert.NotNull(_hero.Buy(box));
        SetClock(30, 8);
        Assert.True(_hero.TakeServiceGifts());
        _hero._nFreeShopFreetime.data = 0;
        _hero._uFreeSlotTimes.data = _hero._uVIPFreeSlotTimes.data = 0;
        SetClock(30, 10);
        Assert.False(_hero.IsVipOrSuperVip());
        Assert.NotNull(_hero.Buy(box));
        Assert.Equal((true, 0, 0u, 0), (_hero.IsVipOrSuperVip(), _hero._nFreeShopFreetime.data, _hero.GetTotalFreeSlotTime(), _hero.GetServiceGifts().Count));
        SetClock(31, 8);
        Assert.True(_hero._nFreeShopFreetime.data > 0 && _hero.TakeServiceGifts());
    }

    [Fact]
    public void Something_goes_on_every_day_of_the_year_and_says_what()
    {
        _hero.SetMaxMapLev(11); // above this layer there are no events
        for (int day = 0; day < Year; day++)
        {
            SetClock(day, 9);
            var events = _game.Data.GetCurEvents().ToArray();
            Assert.NotEmpty(events);
            Assert.All(events, data => Assert.NotEqual(0u, data._uTitleID1));
        }
        _game.Game.SetServerTime(2 * Calendar.Day); // the clock of a device that has lost its time
        Assert.NotEmpty(_game.Data.GetCurEvents());
        SetClock(3, 9);
        uint saturday = _game.Data.GetCurEvent(eEventType.eEventAllDayMulti)!._uID;
        SetClock(11, 9); // a weekend is a single event, and the next weekend another one
        uint later = _game.Data.GetCurEvent(eEventType.eEventAllDayMulti)!._uID;
        SetClock(10, 9);
        Assert.Equal(later, _game.Data.GetCurEvent(eEventType.eEventAllDayMulti)!._uID);
        Assert.NotEqual(saturday, later);
    }

    [Fact]
    public void The_heros_first_day_ends_at_midnight_however_late_he_was_created()
    {
        SetClock(0, 23);
        _hero._createTime.data = _game.Game.GetServerTime();
        Assert.Equal(0u, _hero.GetCreateDurationDays());
        SetClock(1, 0);
        Assert.Equal(1u, _hero.GetCreateDurationDays());
        SetClock(2, 0);
        Assert.Equal(2u, _hero.GetCreateDurationDays());
    }

    void SetClock(int day, int hour)
    {
        _game.Game.SetServerTime(Calendar.StartOf((uint)(Wednesday + day)) + (uint)hour * 3600);
        _hero.UpdateTimeEvent();
    }

    long CountInMails(uint id) => _hero.WaitingMails.SelectMany(static mail => mail._ListReward).Where(gift => gift._uItemID == id).Sum(static gift => gift._nItemNum);
}
