/*
 * Plays through the first seven days of a hero and checks his rewards, purchases, mails and the
 * count of the days. The constructor begins a game and lets it run until the hero has a creation
 * time and the road is switched on. Tests on that hero move through time with SetDay, which sets
 * the server's clock and then lets the hero notice it. The last test builds heroes of its own,
 * because it has to choose the first clock and to reload the save between the days.
 */
namespace Gloamhold.Tests;

/// <summary>The hero's first week, with a server that knows when he was created.</summary>
[Collection("game")]
public sealed class RoadTests : WorldTests
{
    const int StartHour = 22; // two hours before midnight
    const uint Potion = 401001;

    /// <summary>
    /// The game's midnight lies eight hours ahead of UTC: 22 - 8 gives 14:00 UTC, so the next day
    /// opens at 16:00 UTC.
    /// </summary>
    static readonly DateTimeOffset _start = new(2026, 10, 5, StartHour - 8, 0, 0, TimeSpan.Zero);

    readonly Player _hero;

    public RoadTests() : base(_start)
    {
        _hero = _game.BeginAtOnce();
        // The tests need a creation time other than 0 and the switch of the road, and neither is
        // taken for granted right after BeginAtOnce.
        PlayUntil(() => _hero._createTime.data != 0 && GameSwitch._bSwitchRoadOfHero);
    }

    public override void Dispose()
    {
        base.Dispose();
        // The switches are static and outlive this test's game, so they are set up anew once the
        // base class has ended it. Otherwise later tests could inherit them.
        GameSwitch.Init();
    }

    [Fact]
    public void Each_day_opens_at_midnight_and_gives_once_what_was_earned()
    {
        SetDay(0);
        Assert.Equal((0, true), (_hero.RoadDay, _hero.HasRoadReward));
        long potions = _hero.GetItemAmount(Potion);
        // The calls run from left to right, and their order matters: the first takes the reward,
        // the second finds it gone, the third lacks the level that is set to 7 below, and the
        // fourth asks for a day that has not opened.
        Assert.Equal([true, false, false, false], [_hero.TakeRoadReward(day: 0, index: 0), _hero.TakeRoadReward(day: 0, index: 0), _hero.TakeRoadReward(day: 0, index: 1), _hero.TakeRoadReward(day: 1, index: 0)]);
        Assert.Equal((potions + 2, false), (_hero.GetItemAmount(Potion), _hero.HasRoadReward));
        _hero._uLevel.data = 7;
        Assert.True(_hero.TakeRoadReward(day: 0, index: 1));
        Assert.NotEmpty(_hero.TakeRoadRewards());
        Assert.Equal([true, true, true, false, false], Enumerable.Range(1, 5).Select(target => _hero.IsRoadOfHeroData1Got(0, target)));
        Assert.Empty(_hero.TakeRoadRewards());

        _hero.GetReward(Resource.Gold, 5000, "test");
        var offer = CNewPlayerData2.GetData(0)!._items[0];
        long gold = _hero.GetMoney();
        Assert.Equal([true, false, false], [_hero.BuyRoadOffer(day: 0, index: 0), _hero.BuyRoadOffer(day: 0, index: 0), _hero.BuyRoadOffer(day: 1, index: 0)]);
        Assert.Equal((gold - offer._curPrice.data, potions + 2 + offer._count.data), (_hero.GetMoney(), _hero.GetItemAmount(Potion)));
        // The bag is filled to the last slot, so that the next reward is refused for lack of room.
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(111001, 1, out _);
        // 3 / 24 of a day is three hours: 14:00 becomes 17:00 UTC, one hour past the game's
        // midnight. The day is 1 already, so days follow the calendar and not spans of 24 hours.
        SetDay(3 / 24f); // past midnight
        Assert.Equal((1, false), (_hero.RoadDay, _hero.TakeRoadReward(day: 1, index: 0))); // no room for the reward
        _hero.GetItemPackage().DelItem(111001, 3);
        Assert.True(_hero.TakeRoadReward(day: 1, index: 0));

        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        Assert.Equal((true, false, 0), (again.IsRoadOfHeroData1Got(0, 3), again.IsRoadOfHeroData1Got(0, 4), again.GetRoadOfHeroData2Count(0, 0)));
    }

    [Fact]
    public void No_discount_lets_the_hero_sell_for_more_than_he_has_paid()
    {
        var offers = Enumerable.Range(0, Player.RoadDays).SelectMany(static day => CNewPlayerData2.GetData(day)!._items).Where(static offer => offer.Currency == Resource.Gold);
        // Most is the upper end of what the merchant pays. Above the reduced price of an offer, it
        // would let the hero buy and sell for endless gold.
        Assert.All(offers, offer => Assert.InRange(_hero.GetSellPrice(Item.CreatePreview(offer._itemID, offer._count.data)).Most, 0, offer._curPrice.data));
    }

    [Fact]
    public void A_purchase_in_the_first_week_is_shown_once_and_ends_with_that_week()
    {
        SetDay(0);
        _hero.GetReward(Resource.Gold, 5000, "test");
        _game.Windows.Show<uiRoadOfHero>();
        var road = _game.Windows.Of<uiRoadOfHero>().Root;
        road.VisibleParts().OfType<Tab>().ElementAt(1).On = true;
        _game.Frame(.1f);
        var told = new List<(uint, long)>();
        // The listener is added after the gold was given, so the list holds what the purchase
        // alone reports: one entry of ten potions.
        _game.Rewarded += (thing, count) => told.Add((thing, count));
        road.VisibleParts().OfType<Button>().First(static button => button.Name == "buy").Click();
        _game.Frame(.1f);
        Assert.Equal([(Potion, 10L)], told);
        SetDay(7);
        _game.Frame(.1f);
        Assert.DoesNotContain(road.VisibleParts().OfType<Button>(), static button => button is { Name: "buy", Enabled: true }); // the week has ended while the window was open
        road.VisibleParts().OfType<Tab>().ElementAt(2).On = true;
        _game.Frame(.1f);
        Assert.DoesNotContain(road.VisibleParts(), static button => button.Name == "store"); // purchases bring no more gifts, so no button leads to the store
        _game.Windows.Show<uiNotify>();
        Assert.False(_hero.BuyRoadOffer(day: 0, index: 1)); // as if the click had come just before the end
        _game.Frame(.1f);
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), static line => line.Text == "This day is over.");
    }

    [Fact]
    public void Rewards_that_the_hero_did_not_take_follow_by_mail()
    {
        SetDay(0);
        Assert.False(_hero.TakeRoadGift());
        Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID("iap_gems_1dollar")!));
        Assert.True(_hero.CanTakeRoadGift);
        _game.SetServerTime((uint)_start.AddDays(1).ToUnixTimeSeconds()); // midnight has passed, but the hero's new day has not begun
        Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID("iap_gems_1dollar")!));
        SetDay(1);
        // The second purchase counts for the new day, so a gift can be taken again, while the one
        // left from day 0 has gone into the mail.
        Assert.Equal((true, CNewPlayerData3.GetData(0)!._items.Count), (_hero.CanTakeRoadGift, Mail(_eLocalMailID.RoadOfHeroMin)!._ListReward.Count));

        _hero._uLevel.data = 11;
        _hero.SetMaxMapLev(40);
        SetDay(6);
        Assert.Null(Mail(_eLocalMailID.RoadOfHeroEnd));
        SetDay(7);
        Assert.Null(_hero.RoadDay);
        var gifts = Mail(_eLocalMailID.RoadOfHeroEnd)!._ListReward;
        Assert.Equal(3 + 10 + 25, gifts.Single(static gift => gift._uItemID == Resource.Gems)._nItemNum); // for level 11, and for two days on which the hero came
        Assert.False(_hero.HasPetType(_game.Data.GetGameConfig()._roadOfHeroPet));
        _hero.TakeMails(_hero.Mailbox);
        Assert.True(_hero.HasPetType(_game.Data.GetGameConfig()._roadOfHeroPet)); // the pet moves in at once
        _hero.DeleteReadMails();
        // The mail is gone and the hero is deeper, yet day 20 must not bring the final mail a
        // second time.
        _hero.SetMaxMapLev(60);
        SetDay(20);
        Assert.Null(Mail(_eLocalMailID.RoadOfHeroEnd));

        CMailData? Mail(_eLocalMailID kind) => _hero.GetMailByID((uint)kind);
    }

    [Fact]
    public void A_clock_that_was_ahead_for_a_moment_ends_no_road()
    {
        // Day 30 lies far beyond the seven days. Back on day 1, the road must still be open, with
        // the second reward of day 0 still to take.
        SetDay(0);
        SetDay(30);
        SetDay(1);
        _hero._uLevel.data = 7;
        Assert.True(_hero.RoadDay == 1 && _hero.TakeRoadReward(day: 0, index: 1));
    }

    /// <summary>A machine may not know the date at its first start, the server may lose its data, and the clock may be wrong later.</summary>
    [Theory]
    [InlineData(1970)]
    [InlineData(2020)]
    [InlineData(2026)]
    [InlineData(2030)]
    public void Seven_days_are_seven_days_whatever_the_first_clock_said(int year)
    {
        // The second of January keeps even 1970 above zero, at 86400 seconds.
        uint first = (uint)new DateTimeOffset(year, 1, 2, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        if (year == 2026)
            first = (uint)_start.ToUnixTimeSeconds();
        var hero = new Player();
        hero.Create(null);
        _game.SetServerTime(first);
        Assert.Equal(0, Day(first));
        // A step names the clock, the creation time that the server reports and the expected day.
        // The creation time jumps to day 3 and back, and the clock once falls 200 days behind.
        // That shows day 0 for the moment, but on day 4 the count goes on as before.
        foreach (var (days, createTime, road) in ((int, uint, int?)[])[(0, first, 0), (2, first, 2), (3, At(3), 3), (-200, first, 0), (4, At(3), 4), (7, At(3), null)])
        {
            _game.SetServerTime(At(days));
            Assert.Equal(road, Day(createTime));
            // Saving and loading after each step shows that the count rests on saved data and not
            // on fields in memory.
            var saved = hero.PackToJsonData(bSynch: false);
            hero = new();
            hero.Create(saved);
        }

        static uint At(int days) => (uint)_start.AddDays(days).ToUnixTimeSeconds();

        int? Day(uint createTime)
        {
            _game.Data.Hero = hero;
            hero.SetCreateTime(createTime);
            hero.UpdateTimeEvent();
            return hero.RoadDay;
        }
    }

    void SetDay(float days)
    {
        // The clock alone changes nothing for the hero; his new day begins with UpdateTimeEvent.
        // The mail test relies on the gap between the two.
        _game.SetServerTime((uint)_start.AddDays(days).ToUnixTimeSeconds());
        _hero.UpdateTimeEvent();
    }
}
