using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>Days and weeks of the whole game with its server, also when the clock of the machine is wrong.</summary>
[Collection("game")]
public sealed class ClockTests : WorldTests
{
    static readonly DateTimeOffset _thursday = new(2026, 10, 1, 2, 0, 0, TimeSpan.Zero); // ten in the morning in the game's time zone

    readonly int _oldClockOffset = Calendar.ClockOffset;
    Player _hero;

    public ClockTests() : base(_thursday)
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
        _hero.ExtendItempackage(bItempackage: true, CommonDefine._packageSize); // so that the bag is never full
        PlayUntil(() => _hero._createTime.data != 0); // the login is done, and from now on the server rarely sends the time
    }

    uint Now => (uint)_now.ToUnixTimeSeconds();

    public override void Dispose()
    {
        base.Dispose();
        Calendar.ClockOffset = _oldClockOffset;
    }

    /// <summary>Each stop is a day and an hour. All that comes once a day must come on each visited day, but not again when the clock returns to it.</summary>
    [Theory]
    [InlineData("0.10 0.23 1.0 1.9")]
    [InlineData("0.10 400.10 0.11 1.11 400.12 2.10")] // a clock far ahead
    [InlineData("0.10 -700.10 0.11 1.11 -700.12 2.10")] // a clock far behind
    [InlineData("0.10 1.10 0.10 1.10 2.10 1.11 0.11 1.12 2.12")] // a clock that jumps to and fro
    [InlineData("2.23 4.1 2.22 4.2 11.9 4.3")] // across the end of a week
    public void Each_day_brings_its_gifts_once(string stops)
    {
        _hero._artifactTimes.data = 1; // the very first draw doesn't use up the free one of the day
        var seen = new Dictionary<int, string>();
        foreach (string stop in stops.Split(' '))
        {
            string[] parts = stop.Split('.');
            int day = int.Parse(parts[0]);
            SetTime(_thursday.AddDays(day).AddHours(int.Parse(parts[1]) - 10));
            string had = TakeDailyGifts();
            if (seen.TryAdd(day, had))
                Assert.StartsWith("signed, paid, drawn, gift, 5 duels", had);
            else
                Assert.Equal("", had);
        }
        Assert.Contains(seen.Values, static had => had.EndsWith("3 fights", StringComparison.Ordinal));
    }

    /// <summary>Lives through the same two weeks twice. Packs of the store, red packets and soup must come only the first time.</summary>
    [Fact]
    public void A_fortnight_that_comes_again_brings_nothing()
    {
        int had = Live();
        Assert.True(had > 30 && _hero.GetItemPackage().GetEmptySlotAmount() > 5, $"{had}");
        Assert.Equal(0, Live());

        int Live()
        {
            int had = 0;
            for (int evening = 0; evening < 28; evening++)
            {
                SetTime(_thursday.AddDays(evening / 2f));
                had += ((string[])["free_daily", "iap_materialboxstep1", "iap_gems_5dollar", "iap_vip"]).Count(product => _hero.Buy(_game.Data.GetGiftBoxByProductID(product)!) is not null);
                if (_game.Data.GetCurEvent(eEventType.eEventRedPack) is { } packets)
                    had += Enumerable.Range(0, RedPacks.Count).Count(packet => _hero.OpenRedPack(packets, packet));
                if (_game.Data.GetCurEvent(eEventType.eEventMulti) is { } soup && _hero.FetchBonus(soup))
                    had++;
            }
            return had;
        }
    }

    [Fact]
    public void Open_windows_show_the_new_day_at_midnight()
    {
        SetTime(_thursday);
        TakeDailyGifts();
        _game.Network!.RequestMonsterAttackInfo();
        PlayUntil(() => _game.Data._monsterAttack is not null);
        _game.Network.RequestPVPList(bAuto: true);
        PlayUntil(() => _hero.IsRanked);
        LookAtSummit();
        _game.Windows.Show<uiRank>().Root.Buttons().OfType<Tab>().ElementAt(1).Click(); // the ranking by power
        _game.Windows.Show<uiRaceRank>();
        _game.Windows.Show<uiArena>();
        _game.Windows.Show<uiTopBattle>();
        PlayUntil(Ranked);
        _game.Data._arrCombatRank.Clear();
        _game.Data._arrCurrentPvpTargetList.Clear();
        _game.Data._dicSpecialLevelPlayInfo.Clear();
        Assert.Equal((true, 0, 0), (_game.Data._topBattle!.Price > 0, _game.Data._monsterAttack!.FightsLeft, _hero._arrPVPRecord.Count));
        SetTime(_thursday.AddDays(1));
        PlayUntil(() => _game.Data is { _topBattle.Price: 0, _monsterAttack.FightsLeft: 3 } && _hero._arrPVPRecord.Count > 0 && Ranked()); // rivals have challenged the hero

        bool Ranked() => _game.Data is { _arrCombatRank.Count: > 0, _dicSpecialLevelPlayInfo.Count: > 0, _arrCurrentPvpTargetList.Count: > 0 };
    }

    [Fact]
    public void The_open_shop_has_new_goods_after_the_machine_has_slept()
    {
        foreach (var mine in _hero.Mines)
            mine.DoAssignWork(-99); // what miners dig would refresh the windows too
        _hero.AddEnergy(_hero.GetEnergyMax());
        SetTime(_thursday);
        _game.Windows.Show<uiShop>();
        foreach (int hours in (int[])[0, 3])
        {
            _now += TimeSpan.FromHours(hours);
            _game.Network!.RequestMsgList();
            AwaitAnswers();
            Wait();
        }
        Assert.True(_hero.GetMoneyShop()._nextFlashTime > Now);
    }

    /// <summary>The hero takes his meals on fourteen evenings at half past seven, in different time zones.</summary>
    [Theory]
    [InlineData(-8)]
    [InlineData(-5)]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(8)]
    [InlineData(13)]
    public void The_hero_gets_his_meal_every_evening_in_any_time_zone(int zone)
    {
        Calendar.ClockOffset = zone * (int)Calendar.Hour;
        long before = Meals(), taken = 0;
        _hero.TakeMeal();
        for (int day = 0; day < 14; day++)
        {
            SetTime(new(_thursday.Year, _thursday.Month, 5 + day, 19, 30, 0, TimeSpan.FromHours(zone)));
            Assert.Equal(_now.DayOfWeek, Calendar.DateOf(Calendar.DayOf(Now)).DayOfWeek);
            taken += _hero.TakeMeal().Concat(_hero.TakeMeal()).Sum(static gift => gift._nItemNum);
        }
        long cooked = 14 * _game.Data.GetGameConfig()._u12HoursEnergyReward.data;
        Assert.Equal((cooked, cooked), (Meals() - before, taken));

        long Meals() => _hero.WaitingMails.SelectMany(static mail => mail._ListReward).Where(static gift => gift._uItemID == Resource.Energy).Sum(static gift => gift._nItemNum);
    }

    [Fact]
    public void The_server_keeps_the_time_zone_of_its_first_start()
    {
        foreach (int zone in (int[])[1, -5, 9])
        {
            Calendar.ClockOffset = zone * (int)Calendar.Hour; // the player has travelled with the machine
            using var world = new GameServer(new(_game.Assets), _folder.File("world.db"));
            _game.Connect(world);
            bool told = false;
            _game.Network!.RequestTopBattle(() => told = true);
            PlayUntil(() => told || _game.Data._topBattle is not null);
            Assert.Equal((int)Calendar.Hour, Calendar.ClockOffset);
            _game.Data._topBattle = null;
        }
    }

    /// <summary>Takes all that the day still gives, and returns what that was.</summary>
    string TakeDailyGifts()
    {
        int duels = 0, fights = 0;
        while (FightFreeDuel())
            duels++;
        while (ReportMountainFight((uint)fights))
            fights++;
        return string.Join(", ", new[]
        {
            _hero.TakeSignInGift() ? "signed" : "",
            _hero.TakeArenaReward() ? "paid" : "",
            _hero.IsArtifactDrawFree && _hero.DrawArtifacts(1, static _ => true) is not null ? "drawn" : "",
            _hero.Buy(_game.Data.GetGiftBoxByProductID("free_daily")!) is not null ? "gift" : "",
            duels > 0 ? $"{duels} duels" : "",
            fights > 0 ? $"{fights} fights" : "",
        }.Where(static had => had.Length > 0));
    }

    /// <summary>Begins a duel of the summit if that is free. Returns false otherwise.</summary>
    bool FightFreeDuel()
    {
        var summit = LookAtSummit();
        if (summit.Price > 0)
            return false;
        bool met = false;
        _game.Network!.RequestTopBattleFight(gems: 0, (_, _) => met = true, static () => Assert.Fail("Nobody came"));
        PlayUntil(() => met);
        _game.Network.CountTopBattleFight();
        while (LookAtSummit().DuelsToday == summit.DuelsToday)
            Wait();
        return true;
    }

    TopBattleState LookAtSummit()
    {
        _game.Network!.RequestTopBattle(static () => Assert.Fail("No summit"));
        AwaitAnswers(); // at midnight the game asks too, and the first answer may still be about the day before
        return _game.Data._topBattle!;
    }

    /// <summary>Reports a fight against the mountain. Returns true if the server counts it.</summary>
    bool ReportMountainFight(uint second)
    {
        long? counted = null;
        _game.Network!.RequestMonsterAttackBossDamage(Now + second, 1, damage => counted = damage, () => counted = 0);
        PlayUntil(() => counted is not null);
        return counted > 0;
    }

    void SetTime(DateTimeOffset now)
    {
        _now = now;
        _game.SetServerTime(Now);
        _hero.UpdateTimeEvent();
    }
}
