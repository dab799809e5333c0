/*
 * Runs the stores in a full game: products and their limits, services, funds, gifts for points and
 * the windows that lead to them. The constructor begins a game and sets the clock to Wednesday;
 * tests then choose the hero's depth with SetMaxMapLev, since many products depend on it.
 * WhyNotBuy and GetStoreState tell why a product is refused, Buy returns the gifts or null, and
 * IAPBuy also brings up the windows that follow a purchase. Limits and services follow a new clock
 * after UpdateTimeEvent. AddProduct adds a product of the test's own to the game's list.
 */
using System.Text;

namespace Gloamhold.Tests;

/// <summary>The stores: what the hero gets there, and what the player reads if he can't have it.</summary>
[Collection("game")]
public sealed class StoreTests : GameTests
{
    /// <summary>
    /// A whole multiple of 86,400 seconds, so it is midnight in UTC. Tests add days or seconds to
    /// it, and two rows of data further down name the second before and the second after it.
    /// </summary>
    const uint Wednesday = 1_734_480_000; // the morning of a Wednesday

    readonly Player _hero;

    public StoreTests()
    {
        _hero = _game.BeginAtOnce();
        _game.SetServerTime(Wednesday);
    }

    [Fact]
    public void With_a_full_bag_nothing_is_bought_and_nothing_lost()
    {
        var box = _game.Data.GetGiftBoxByProductID("iap_suit4")!;
        _hero.SetMaxMapLev(50);
        Assert.Equal("This offer is not for today.", _hero.WhyNotBuy(box)); // another box comes first
        // Buying the box that comes first makes iap_suit4 the next in line.
        Assert.NotNull(_hero.Buy(_hero.GetNewPlayerGiftBox()!));
        Assert.Equal(box, _hero.GetNewPlayerGiftBox());

        // Three slots stay free, one fewer than the box needs. The save before and after the
        // refused purchase must be equal, so no part of the box may be given.
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 3)
            _hero.GetItemPackage().CreateNewItem(111001, 1, out _);
        string before = _hero.PackToJsonData(bSynch: false);
        Assert.Equal("Free slots needed: 4", _hero.WhyNotBuy(box));
        Assert.Null(_hero.Buy(box));
        Assert.Equal(before, _hero.PackToJsonData(bSynch: false));

        // Slots count from 0 and the last three are empty, so size - 4 is the last one in use.
        // Without its item the bag has the four free slots.
        _hero.GetItemPackage().RemoveItemBySlot(CommonDefine._packageSize + _hero.GetStorePackageSize() - 4);
        // The piece is fetched before the purchase, because the hero must get this very one and
        // not a new draw.
        var shown = box.GetItem(0)!;
        Assert.True(_game.IAPBuy(box._sProductId));
        Wait();
        var got = _game.Windows.Of<uiGetTips>().Root.VisibleParts().OfType<Slot>();
        Assert.Equal(Enumerable.Range(0, 4).Select(i => (int)box.GetItem((uint)i)!.GetItemColorLev()), got.Take(4).Select(static slot => slot.Level));
        Assert.Contains(_hero.GetItemPackage().Items, item => item.IsSame(shown)); // the same piece that was shown
        Assert.Equal("You have this one already.", _hero.WhyNotBuy(box));
        Assert.Equal((6u, 36u), (_hero._uCost.data, _hero._uVipPoint.data));

        var soup = _game.Data.GetGiftBoxByProductID("iap_soup1")!;
        Assert.Equal("Free slots needed: 1", _hero.WhyNotBuy(soup));
        // A filler becomes a soup in its own slot. The bag stays full, but the bought soup now
        // finds a stack to join.
        _hero.GetItemPackage().Items.First(static item => item._idData == 111001).Create(soup.ContentItems.Single()._uItemID, _hero);
        Assert.NotNull(_hero.Buy(soup)); // the soup joins a stack
    }

    [Fact]
    public void A_hero_on_layer_300_can_still_buy_all_suit_boxes_one_after_the_other()
    {
        _hero.SetMaxMapLev(300);
        var products = new List<string>();
        // The loop ends when no box is left. A refused purchase fails the assertion, so the loop
        // can't hang on one box.
        while (_hero.GetNewPlayerGiftBox() is { } box)
        {
            products.Add(box._sProductId);
            Assert.NotNull(_hero.Buy(box));
        }
        Assert.Equal(["iap_suit3", "iap_suit4", "iap_suit5"], products);
    }

    [Fact]
    public void The_store_gives_a_fallen_hero_the_gems_to_get_up_once()
    {
        _hero.SetMaxMapLev(25);
        _game.EnterGame(25);
        // With no gems of his own, the hero has to pay from the pack alone, and the higher price
        // makes sure that the pack follows it.
        _hero.GetPurse(Resource.Gems)!.Held = 0;
        _hero.AddReliveTimes(10); // makes getting up twice as expensive
        Assert.True(_game.IAPBuy(_hero.RevivePack!._sProductId));
        Assert.Contains(_game.Windows.Of<uiGetTips>().Root.VisibleParts(), static part => part.Text == "VIP points");
        Assert.True(_hero.Pay(Expedition.PriceOfRising(_hero), "test"));
        Assert.Null(_hero.RevivePack);
    }

    [Fact]
    public void A_question_is_asked_again_if_the_hero_could_not_pay()
    {
        var tip = _game.Windows.Of<uiTip>();
        int done = 0;
        Ask(price: 10, held: 0);
        tip.Root.VisibleParts().OfType<CheckBox>().First().On = true; // "Don't ask again"
        tip.Root.Buttons().First(static button => button.Skin == "green").Click();
        // The player ticked the box at the first question, but the payment failed, so his choice
        // must not be kept. If it were, this second price would be paid without a window, and done
        // would be 1.
        Ask(price: 4000, held: 5000);
        Assert.Equal((0, true, 5000L), (done, tip.Root.Active, _hero.GetGem()));

        void Ask(long price, long held)
        {
            // The purse is set directly, so the two numbers alone decide whether the hero can pay.
            _hero.GetPurse(Resource.Gems)!.Held = held;
            tip.ShowCommonTips(eCommonTipType.eCommonTipsOnkeyStrengthen, () => done++, price: price, words: ["", ""]);
        }
    }

    [Fact]
    public void A_row_of_quick_taps_answers_no_question_that_comes_up_below_the_finger()
    {
        var tip = _game.Windows.Of<uiTip>();
        int answers = 0;
        Ask();
        Wait(1);
        // The question is opened once just to learn where its green button lies. A button of the
        // same size is then put at that place in the shop, so that finger and answer meet.
        var yes = tip.Root.Buttons().First(static button => button.Skin == "green").Box;
        tip.Close();
        var button = new Button("asks", _game.Windows.Show<uiShop>().Root) { Size = new(yes.Width, yes.Height), WorldPosition = new(yes.Centre, 0), Clicked = Ask };
        Wait(1);
        // The first tap opens the question. The other nine follow at intervals of .13 seconds on
        // the place of its green button, and none may count as an answer.
        for (int tap = 0; tap < 10; tap++)
        {
            Tap(button);
            Wait(.13f);
        }
        Assert.Equal((true, 0), (tip.Root.Active, answers));

        void Ask() => tip.Ask("@yes", "@dontAsk", () => answers++);
    }

    [Fact]
    public void Further_gifts_are_shown_after_the_exchange_of_a_thing_that_the_hero_had()
    {
        var window = _game.Windows.Of<uiGetTips>();
        window.ShowItemExchange(407001, Resource.Gems, 50);
        // The exchange is still on show, so these gifts have to wait. Closing it brings them up,
        // and closing them ends the window.
        window.ShowRewards([new(Resource.Energy, 5)]);
        Assert.False(ShowsEnergy());
        window.Close();
        Assert.True(ShowsEnergy());
        window.Close();
        Assert.False(window.Root.Active);

        bool ShowsEnergy() => window.Root.VisibleParts().Any(static part => part.Text == "Energy");
    }

    [Fact]
    public void Gold_and_potions_are_shown_only_briefly_but_gear_opens_a_window()
    {
        var (window, gains) = (_game.Windows.Of<uiGetTips>(), _game.Windows.Of<uiGains>());
        window.ShowRewards([new(Resource.Gold, 500), new(401001, 5)]);
        Assert.Equal((false, true), (window.Root.Active, gains.Root.Active));
        Wait(3);
        Assert.False(gains.Root.Active);
        // One piece of gear is enough to move the whole list from the brief display to the window.
        window.ShowRewards([new(Resource.Gold, 500), new(101001, 1)]);
        Assert.Equal((true, false), (window.Root.Active, gains.Root.Active));
    }

    [Fact]
    public void A_postponed_VIP_level_is_not_offered_again_after_every_reward()
    {
        _hero.SetMaxMapLev(50);
        // Exactly the points that level 1 needs, so its offer is due with the next purchase.
        _hero._uVipPoint.data = _game.Data.GetVipLevelData(1)!._uNeedPoint.data;
        Assert.True(_game.IAPBuy(_hero.GetNewPlayerGiftBox()!._sProductId));
        Assert.True(OffersVipLevel());
        _game.Windows.Of<uiVipUpgrade>().Close();
        _game.Windows.Of<uiGetTips>().ShowRewards([new(101001, 1)]);
        Assert.False(OffersVipLevel());

        bool OffersVipLevel()
        {
            // The offer comes up once the window with the gifts has closed, so that window is
            // closed before looking.
            _game.Windows.Of<uiGetTips>().Close();
            return _game.Windows.IsOpen<uiVipUpgrade>();
        }
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(4, 1)] // more energy is not new, because the first level brings some too
    public void Only_what_no_earlier_VIP_level_brings_is_called_new(uint level, int firsts)
    {
        // The hero has taken the level below the tested one, so the window opens on the tested
        // level.
        _hero._uVipRewardLv.data = level - 1;
        var window = _game.Windows.Show<uiVipLevels>();
        _game.Frame(.1f);
        Assert.Equal(firsts, window.Root.VisibleParts().Count(static part => part.TextId == "@newMark"));
    }

    [Fact]
    public void The_daily_gifts_of_a_service_begin_on_the_day_of_purchase()
    {
        _hero.SetMaxMapLev(200);
        // The hero's day begins before the purchase, so the gifts below can't come from a change
        // of day after it.
        _hero.UpdateTimeEvent();
        Assert.All(["iap_vip", "iap_ticket"], product => Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID(product)!)));
        Assert.Equal((5, 3u, 5), (_hero._nFreeShopFreetime.data, _hero.GetTotalFreeSlotTime(), Assert.Single(_hero.GetServiceGifts())._nItemNum));
        Assert.True(_hero.TakeServiceGifts());
        // Taken gifts leave the open list but can still be asked for with taken: true.
        Assert.Equal((0, 5), (_hero.GetServiceGifts().Count, Assert.Single(_hero.GetServiceGifts(taken: true))._nItemNum));
    }

    [Fact]
    public void The_last_VIP_level_has_both_services_for_good()
    {
        _hero.SetMaxMapLev(300);
        _hero.UpdateTimeEvent();
        // The largest number is enough for all levels. They are taken one at a time until
        // TakeVipLevel refuses.
        _hero._uVipPoint.data = uint.MaxValue;
        while (_hero.TakeVipLevel()) ;
        Assert.Equal((true, 10), (_hero.IsVIP() && _hero.IsSuperVIP(), Assert.Single(_hero.GetServiceGifts())._nItemNum));
        // Products are chosen by the service that they bring and not by their own id, so other
        // forms of the same service are refused too.
        foreach (var box in _game.Data._arrGiftBoxData.Where(static box => box.ServiceProductId is "iap_vip" or "iap_ticket"))
            Assert.Equal((StoreState.AlreadyOwned, true), (_hero.GetStoreState(box).State, _hero.Buy(box) is null));
    }

    [Theory]
    [InlineData("iap_vip", "@worksNow")]
    [InlineData("iap_weekcard", "951013")] // all its gifts come by mail
    public void A_message_says_whether_a_bought_service_works_at_once_or_comes_by_mail(string product, string told)
    {
        _hero.SetMaxMapLev(200);
        _game.Windows.Show<uiNotify>();
        Assert.True(_game.IAPBuy(product));
        Wait(1);
        // The id of the text is compared, so the wording can change without harm to the test.
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), part => part.TextId == told);
    }

    [Fact]
    public void The_long_form_of_a_service_can_begin_only_after_the_short_one()
    {
        var (month, halfYear) = (_game.Data.GetVipGiftBox()!, _game.Data.GetGiftBoxByProductID("iap_vip180day")!);
        _hero.SetMaxMapLev(100);
        Assert.NotNull(_hero.Buy(month));
        Assert.Null(_hero.Buy(halfYear));
        // The short form lasts 30 days and the long one 180. Bought on day 30, the long one ends
        // with day 210: 80 days are left on day 130 and one on day 209. On day 210 it can be
        // bought again, and the hero is VIP on all four days.
        foreach (var (day, left) in new[] { (30, 180u), (130, 80u), (209, 1u), (210, 180u) })
        {
            _game.SetServerTime(Wednesday + (uint)day * Calendar.Day);
            _hero.UpdateTimeEvent();
            Assert.Equal(day is 30 or 210, _hero.Buy(halfYear) is not null);
            // The day stands on both sides so that a failure names it.
            Assert.Equal((day, left, true), (day, _hero.GetServiceDays(month), _hero.IsVIP()));
        }
    }

    [Fact]
    public void Limits_begin_anew_with_the_day_or_the_week_and_never_twice_in_one()
    {
        var free = _game.Data.GetGiftBoxByProductID("free_daily")!;
        var weekly = _game.Data.GetGiftBoxByProductID("iap_materialboxstep1")!;
        // The days are played in this order. Going back from day 1 to 0, or from 400 to 1, brings
        // nothing, because a limit is renewed by a later day and not by a merely different one.
        Assert.Equal([1, 0, 1, 0, 1, 0], ((int[])[0, 0, 1, 0, 400, 1]).Select(day => Bought(free, day)));
        // Day 4 is a Sunday, day 5 the Monday of a new week and day 11 its Sunday. Day 3 goes back
        // to the week before and must bring nothing.
        Assert.Equal([1, 0, 1, 0, 0], ((int[])[0, 4, 5, 11, 3]).Select(day => Bought(weekly, day))); // weeks begin on Monday

        int Bought(GiftBoxData box, int day)
        {
            _game.SetServerTime((uint)(Wednesday + day * (int)Calendar.Day));
            _hero.UpdateTimeEvent();
            int times = 0;
            // Buying until the store refuses measures the limit itself: a product that could be
            // taken twice would give 2.
            while (_hero.Buy(box) is not null)
                times++;
            return times;
        }
    }

    [Fact]
    public void The_hero_gets_everything_in_each_product_that_he_is_offered()
    {
        _hero.SetMaxMapLev(200);
        foreach (var box in _game.Data._arrGiftBoxData)
        {
            // Offers that exist for a limited time are refused until they run, so they are started
            // here.
            if ((eGiftBoxType)box._type == eGiftBoxType.eGiftBoxOffsale && box._uExistTime != 0)
            {
                Assert.NotNull(_hero.WhyNotBuy(box));
                _hero.AddLimitGiftBox(box);
            }
            if (_hero.WhyNotBuy(box) is not null)
                continue;
            // The amounts are noted before the purchase, by thing. ToDictionary throws if a
            // product lists the same thing twice.
            var before = _hero.GetGifts(box).ToDictionary(static gift => gift._uItemID, gift => _hero.GetItemAmount(gift._uItemID));
            int pets = _hero._listPet.Count;
            uint days = _hero.GetServiceDays(box);
            var gifts = _hero.Buy(box)!;
            // A product with service days must add to the days that are left, with the week card
            // as the exception.
            Assert.True(box._uVIPDays.data == 0 || box == _game.Data.GetWeekCardBox() || _hero.GetServiceDays(box) > days, box.GetName());
            // Pets and clothes are not counted in the bag: an egg must add one pet, clothes must
            // be among the skins he has, and for the rest the amount must grow by the number
            // given.
            foreach (var gift in gifts)
                if (_game.Data.GetItemData(gift._uItemID) is { } thing && thing.isPetEgg())
                    Assert.Equal(pets + 1, _hero._listPet.Count);
                else if (_game.Data.GetItemData(gift._uItemID) is { } clothes && clothes.isSkin())
                    Assert.True(_hero.HaveGetSkin(clothes._effectData0));
                else
                    Assert.Equal(before[gift._uItemID] + gift._nItemNum, _hero.GetItemAmount(gift._uItemID));
        }
        // Refused products are skipped, so the lower bound shows that the loop has not passed over
        // nearly everything.
        Assert.InRange(_hero._ListBuyRecord.Count, 25, 100);

        var fund = _game.Data.GetCurEvent(eEventType.eEventNewPlayer)!;
        Assert.True(_hero.HaveEventRewardToGet(eEventType.eEventNewPlayer));
        // The loop above has bought the fund as well, and at depth 200 the hero can take all its
        // steps. After that nothing may be left to get.
        Assert.All(Enumerable.Range(0, fund._ListEventReward.Count), step => Assert.True(_hero.TakeEventReward(fund, step)));
        Assert.False(_hero.HaveEventRewardToGet(eEventType.eEventNewPlayer));
    }

    [Fact]
    public void The_store_shows_its_page_for_pets_only_once_the_hero_has_one()
    {
        Assert.Equal([true, true, true, false], Pages());
        _hero.OnGetPet(_game.Data._arrPetData[0]._id);
        Assert.Equal([true, true, true, true], Pages());

        bool[] Pages()
        {
            var store = _game.Windows.Show<uiVipStore>();
            store.Refresh();
            // AllParts includes hidden tabs, so a page that is not shown appears as false instead
            // of missing from the list.
            return [.. store.Root.AllParts().OfType<Tab>().Take(4).Select(static tab => tab.Active)]; // the last tab leads out of the store
        }
    }

    /// <summary>Products have no price in money, and the player reads the same about that wherever he can take one.</summary>
    [Theory]
    [InlineData("store")]
    [InlineData("offer")]
    [InlineData("film")]
    public void The_player_reads_that_no_money_is_charged_before_he_takes_a_product(string where)
    {
        _hero.SetMaxMapLev(60);
        bool watched = false;
        if (where == "store")
            _game.Windows.Of<uiVipStore>().ShowGems();
        else if (where == "offer")
            _game.Windows.Of<uiOffsale>().ShowGiftBox(_hero.GetNewPlayerGiftBox()!._id);
        else
        {
            // The film takes a detour: its window asks first, and the button there leads to
            // uiOffsale, the same window that shows the offer.
            _game.Windows.Of<uiSkipAd>().Ask(() => watched = true);
            Press(_game.Windows.Of<uiSkipAd>(), "Life Below by heart");
        }
        uiGameWnd window = where == "store" ? _game.Windows.Of<uiVipStore>() : _game.Windows.Of<uiOffsale>();
        _game.Frame(.1f);
        Assert.Contains(window.Root.VisibleParts(), static widget => widget.Text == "Neither money nor gems are charged.");
        Assert.DoesNotContain(window.Root.VisibleParts(), static widget => widget.Text.Contains('$'));
        Assert.Equal(where == "offer", window.Root.VisibleParts().Any(static widget => widget.Text.Contains("Once for every hero")));
        Press(window, "Take it");
        Assert.Single(_hero._ListBuyRecord);
        // The store stays open for further products, while the offer closes. Taking the product in
        // place of the film counts as having watched it.
        Assert.Equal((where == "store", where == "film"), (window.Root.Active, watched));

        // The label may be a part inside the button, so the parts of each button are searched.
        // Last throws if no visible button has the label.
        static void Press(uiGameWnd window, string label) => window.Root.VisibleParts().OfType<Button>().Last(button => button.VisibleParts().Any(text => text.Text == label)).Click();
    }

    [Fact]
    public void A_fund_says_that_it_is_not_active_until_the_hero_takes_it()
    {
        _hero.SetMaxMapLev(60); // deep enough for some steps of the fund
        // Opens the page of the funds in the way a link in a text does, with the name SubWnd and
        // the number of the page.
        _game.Windows.Show<uiVipStore>().OnHrefAnalysis(["", "SubWnd", $"{(int)eStoreType.eStoreGrownPlan}"]);
        Assert.True(Says());
        Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID(Player.FundOf(eEventType.eEventNewPlayer))!));
        Wait();
        Assert.False(Says());

        bool Says() => _game.Windows.Of<uiVipStore>().Root.VisibleParts().Any(static part => part.Text.Contains("Not active yet"));
    }

    [Fact]
    public void A_fund_is_offered_on_its_layers_and_stays_once_the_hero_has_taken_it()
    {
        // Both limits are set here, so the result does not hang on the tables. Both belong to
        // their fund: layer 100 still shows the growth fund that ends there, and layer 200 already
        // the lifelong one that opens there.
        var (growth, lifelong) = (_game.Data.GetCurEvent(eEventType.eEventNewPlayer)!, _game.Data.GetCurEvent(eEventType.eEventLifeLong)!);
        (growth._uEndLevel, lifelong._uOpenLevel) = (100, 200);
        Assert.Equal([true, false], Funds(100));
        Assert.Equal([false, true], Funds(200));
        Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID(Player.FundOf(eEventType.eEventNewPlayer))!));
        // Layer 200 is past the end of the growth fund, but the hero owns it now, so it must stay
        // on the page.
        Assert.Equal([true, true], Funds(200));

        bool[] Funds(uint layer)
        {
            _hero.SetMaxMapLev(layer);
            var store = _game.Windows.Of<uiVipStore>();
            store.OnHrefAnalysis(["", "SubWnd", $"{(int)eStoreType.eStoreGrownPlan}"]);
            store.Refresh();
            return [.. new[] { "Growth fund", "Lifelong fund" }.Select(name => store.Root.VisibleParts().OfType<Toggle>().Any(fund => fund.VisibleParts().Any(part => part.Text == name)))];
        }
    }

    [Fact]
    public void The_store_describes_a_new_pet_as_fully_grown_and_the_heros_own_as_it_is_now()
    {
        _hero.SetMaxMapLev(600);
        var box = _game.Data._arrGiftBoxData.First(static box => box.Pet is not null);
        // Before the purchase the text must be that of the pet's best grade. Afterwards it must be
        // that of the grade in the box, which is the one the hero has.
        Assert.True(Tells(_game.Data.GetPetBestData(box.Pet!)));
        Assert.NotNull(_hero.Buy(box));
        Assert.True(Tells(box.Pet!));

        bool Tells(PetData grade)
        {
            _game.Windows.Of<uiVipStore>().ShowBox(box);
            _game.Frame(.1f);
            return _game.Windows.Of<uiVipStore>().Root.VisibleParts().Any(part => part.Text.StartsWith(_game.Data.GetSkillData(grade._idSkill)!.getDesc(), StringComparison.Ordinal));
        }
    }

    [Fact]
    public void Each_step_of_a_long_fund_pays_once()
    {
        // Seventy steps are more than the 64 bits of a long, so marks kept as bits of a single
        // number could not tell them all apart.
        const int Steps = 70;
        Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID("iap_liftlongfund")!));
        var fund = new CEventData { _uID = 7, _eEventType = eEventType.eEventLifeLong };
        for (int step = 0; step < Steps; step++)
        {
            fund._ListEventReward.Add(new());
            fund._ListEventReward[step]._ListItemInfo.Add(new(Resource.Gems, 1));
        }
        long gems = _hero.GetGem();
        Assert.All(Enumerable.Range(0, Steps), step => Assert.True(_hero.TakeEventReward(fund, step)));
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        // Each step has paid one gem, and the sum and the marks have both survived the save, so no
        // step can be taken again.
        Assert.Equal((gems + Steps, false), (again.GetGem(), Enumerable.Range(0, Steps).Any(step => again.CanGetReward(fund, step))));
    }

    [Fact]
    public void A_running_offer_stays_when_the_hero_goes_deeper()
    {
        _hero.SetMaxMapLev(59);
        var offer = _hero.GetLevelLimitBox()!;
        _hero.MarkOfferSeen(offer);
        _hero.SetMaxMapLev(60);
        Assert.Contains(_hero.GetStoreOffers(), running => running.Box == offer);
        Assert.NotNull(_hero.Buy(offer));
    }

    [Fact]
    public void A_window_links_to_the_pack_of_the_store_that_has_the_missing_metal()
    {
        _hero.SetMaxMapLev(30);
        // A reward of minus the amount that he holds leaves the hero with exactly none.
        _hero.GetReward(Resource.Iron, -_hero.GetItemAmount(Resource.Iron), "test");
        for (uint place = 0; place < IPlayer.GearSlots; place++)
            _hero.SetEquipmentStrengthen(place, 3);
        var bench = _game.Windows.Show<uiEquipmentAddon>();
        var way = bench.Root.VisibleParts().OfType<Button>().Single(static button => button.Skin == "sq-gold");
        way.Click();
        _game.Frame(.1f);
        Assert.True(_game.Windows.IsOpen<uiVipStore>());
        // Packs with iron are bought until GetPackWith finds no more. The iron is then removed
        // again: it is missing as before, but no pack is left to lead to, so the button must go.
        while (_hero.GetPackWith(static thing => thing == Resource.Iron) is { } pack)
            Assert.NotNull(_hero.Buy(pack));
        Assert.True(_hero.GetItemAmount(Resource.Iron) > 0);
        _hero.GetReward(Resource.Iron, -_hero.GetItemAmount(Resource.Iron), "test");
        bench.Refresh();
        Assert.False(way.Active);
    }

    /// <summary>All products are free, so one without a limit could be taken without end.</summary>
    [Fact]
    public void Every_product_has_a_limit() =>
        Assert.All(_game.Data._arrGiftBoxData, static box => Assert.True(box._uLimitBuyTimes > 0 || (eGiftBoxType)box._type == eGiftBoxType.eGiftBoxExplorer, box.GetName())); // the pass is limited to one in a season

    [Fact]
    public void A_shelf_begins_with_available_products_and_says_when_the_others_are()
    {
        _hero.SetMaxMapLev(100);
        Assert.Equal((StoreState.Available, "free_daily"), First(eGiftPackeType.eGiftDay));
        // These four are gone afterwards for different reasons: until tomorrow, until next week,
        // for good, and because the season ends too soon.
        Take("free_daily", "iap_materialboxstep2", "iap_gems_30dollar", "iap_midwinter");
        Assert.NotEqual("free_daily", First(eGiftPackeType.eGiftDay).Product);
        Assert.Equal((StoreState.Later, 1u), State("free_daily"));
        // The number that goes with a state depends on it: here it is the depth that is needed,
        // with Later it is the days to wait.
        Assert.Equal((StoreState.NeedsDepth, 250u), State("iap_gems_50dollar"));
        Assert.DoesNotContain("iap_gems_30dollar", Shelf(eStoreType.eStoreNormal, eGiftPackeType.eGiftDiamond)); // this one can be taken only once
        Assert.DoesNotContain("iap_midwinter", Shelf(eStoreType.eStoreNormal, eGiftPackeType.eGiftMonth)); // its season ends before it would be on sale again
        _game.SetServerTime(Wednesday + 2 * Calendar.Day);
        Assert.Equal((StoreState.Later, 3u), State("iap_materialboxstep2")); // Friday: three days until Monday
        // Four days after Wednesday is a Sunday, so the next sale is seven days away.
        _game.SetServerTime(Wednesday + 4 * Calendar.Day);
        Take("iap_sundayroast");
        Assert.Equal((StoreState.Later, 7u), State("iap_sundayroast")); // sold on Sundays only

        string pet = Shelf(eStoreType.eStorePet, eGiftPackeType.eGiftNormal).First(static product => product.StartsWith("iap_petbox", StringComparison.Ordinal));
        Take(pet);
        Assert.Equal(StoreState.AlreadyOwned, State(pet).State);
        // A pet that the hero owns stays on the shelf but moves to its end, behind what he can
        // still take.
        Assert.Equal(pet, Shelf(eStoreType.eStorePet, eGiftPackeType.eGiftNormal).Last());

        void Take(params string[] products) => Assert.All(products, product => Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID(product)!)));
        (StoreState State, uint Number) State(string product) => _hero.GetStoreState(_game.Data.GetGiftBoxByProductID(product)!);
        string[] Shelf(eStoreType page, eGiftPackeType shelf) => [.. _hero.GetStoreBoxes(page, shelf).Select(static box => box._sProductId)];
        (StoreState State, string Product) First(eGiftPackeType shelf) => (State(Shelf(eStoreType.eStoreNormal, shelf)[0]).State, Shelf(eStoreType.eStoreNormal, shelf)[0]);
    }

    [Theory]
    [InlineData("spent", "50", true)]
    [InlineData("weekday", "3", false)] // today is Wednesday
    [InlineData("weekday", "4", true)]
    [InlineData("yearday", "1", true)]
    [InlineData("end", "1734480001", false)]
    [InlineData("end", "1734479999", true)]
    public void The_store_hides_a_pack_that_the_hero_cannot_buy_today(string column, string value, bool hidden)
    {
        // An end needs a start to make a period, which here runs from 1 to the second before or
        // after now. The seven yeardays hide nothing on their own, as the case with weekday 3
        // shows; together with yearday 1 they make a season that is not now.
        var box = AddProduct(("tab", "0"), ("rhythm", "1"), ("start", column == "end" ? "1" : "0"), ("yeardays", "7"), (column, value));
        Assert.Equal(hidden, !_hero.GetStoreBoxes(eStoreType.eStoreNormal, eGiftPackeType.eGiftWeek).Contains(box));
        // The shelf and the reason have to agree, or the player would see a pack that he is then
        // refused.
        Assert.Equal(hidden, _hero.WhyNotBuy(box) is not null);
    }

    [Fact]
    public void An_offer_with_a_date_is_there_for_everybody_while_it_lasts()
    {
        var box = AddProduct(("tab", "4"), ("rhythm", "4"), ("start", $"{Wednesday + 60}"), ("end", $"{Wednesday + Calendar.Day}"));
        // Both limits belong to the offer: it is there from second 60 on and still in the second
        // of its end, but not one second later.
        foreach (var (seconds, there) in new[] { (0u, false), (60u, true), (Calendar.Day, true), (Calendar.Day + 1, false) })
        {
            _game.SetServerTime(Wednesday + seconds);
            Assert.Equal((seconds, there), (seconds, _hero.GetStoreOffers().Any(offer => offer.Box == box)));
        }
    }

    [Fact]
    public void Points_from_the_store_bring_one_gift_after_the_other()
    {
        uint price = _hero.GetVipGiftProgress().Of;
        _hero.GetReward(41, 2 * price, "test"); // points from gifts don't count
        Assert.False(_hero.TakeVipGift(_hero.GetVipGifts()[1]));
        // One point more than two gifts cost, so price + 1 points remain after the first gift and
        // 1 after the second.
        _hero._uCostGetVipPoint.data = 2 * price + 1;
        var second = _game.Data._ListReChangeData.First(static pack => pack._nLevel == 2);
        // The points would be enough, but the gifts have to be taken in order, so the second is
        // refused until the first is taken.
        Assert.False(_hero.TakeVipGift(second));
        Assert.True(_hero.TakeVipGift(_hero.GetVipGifts()[1]));
        Assert.Equal((price + 1, price), _hero.GetVipGiftProgress()); // the remaining points are enough for another gift
        Assert.True(_hero.TakeVipGift(second));
        Assert.Equal((1u, price), _hero.GetVipGiftProgress());

        _hero._uGetVipGiftNum.data = 100;
        Assert.Equal(3, _hero.GetVipGifts().Count); // the gifts of the last level repeat
    }

    [Fact]
    public void A_lack_of_gems_opens_the_store_but_not_on_a_layer()
    {
        long gems = _hero.GetGem();
        Assert.Equal("Vouchers: not enough.", Player.MissingMessage(Resource.Vouchers)); // other texts also say where the hero can get more
        // One gem too many is asked for. Nothing may be taken, not even the part that he has.
        Assert.False(_hero.Pay(gems + 1, "test"));
        Assert.Equal((gems, true), (_hero.GetGem(), _game.Windows.IsOpen<uiVipStore>()));
        _game.Windows.Of<uiVipStore>().Close();
        _game.Windows.Show<uiSoulShop>(); // a window that lies above others
        // The price is twice what the hero holds, so the last button of the question leads to the
        // store, which must come up above the window that was open already.
        _game.Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsTowerOpenChest, price: gems * 2);
        _game.Windows.Of<uiTip>().Root.Buttons().Last().Click();
        Assert.Equal(_game.Windows.Of<uiVipStore>(), _game.Windows.Dialog);
        _game.Windows.Of<uiVipStore>().Close();
        _game.Windows.Of<uiSoulShop>().Close();
        _game.EnterGame(1);
        Assert.False(_hero.Pay(_hero.GetGem() + 1, "test"));
        // Even a direct request for the store is refused while the hero is on a layer.
        _game.Windows.Show<uiVipStore>();
        Assert.False(_game.Windows.IsOpen<uiVipStore>());
    }

    [Fact]
    public void Immediate_help_costs_more_each_time()
    {
        _hero.SetMaxMapLev(50);
        _hero.GetPurse(Resource.Gems)!.Held = 1_000_000;
        _hero.OpenTowerPVE();
        // A floor has to be won so that there are chests of the tower for the last of the four
        // helps.
        _hero.WinTowerFloor(_hero.Tower!, _hero.GetTowerPveLev());
        (string What, Func<long?> Price, Action Buy)[] helps =
        [
            ("energy", () => _hero.NextEnergy.Gems, () =>
            {
                _hero.AddEnergy(-_hero.GetEnergy());
                _hero.BuyEnergy();
            }),
            ("getting up", () => Expedition.PriceOfRising(_hero), () => Expedition.Rise(_hero)),
            ("a fight for a mine", () => _hero._mineWar.ChallengePrice, () => _hero._mineWar.BuyChallenge()),
            ("a chest of the tower", () => _hero.TowerChests!.PriceFor(_hero), () => _hero.OpenTowerChest(_hero.TowerChests!.OpenedCount)),
        ];
        foreach (var (what, price, buy) in helps)
        {
            var first = price();
            for (int times = 0; times < 3; times++)
            {
                // The price is read before the purchase, because the purchase can raise it. The
                // rest must match to the gem, so the hero pays just what he was told.
                long left = _hero.GetGem() - price()!.Value;
                buy();
                Assert.True(left == _hero.GetGem(), $"{what}: {left}, {_hero.GetGem()}");
            }
            // Prices are compared over three purchases, so one may stay the same for a step as
            // long as it has risen in the end.
            Assert.True(price() > first, $"{what}: {first}, {price()}");
        }
    }

    /// <summary>A gift and its price are saved together, even if the gift is a pet that joins the hero at once.</summary>
    [Fact]
    public void Everything_that_the_hero_takes_is_saved_when_the_frame_ends()
    {
        _hero.SetMaxMapLev(200);
        var fund = _game.Data.GetCurEvent(eEventType.eEventNewPlayer)!;
        var gift = fund._ListEventReward[0]._ListItemInfo[0];
        // The first step of the fund keeps a single gift, which is then turned into a pet egg, so
        // that taking it also changes the hero's pets.
        fund._ListEventReward[0]._ListItemInfo.RemoveAll(other => other != gift);
        (gift._uItemID, gift._nItemNum) = (_game.Data._arrItemData.First(static item => item.isPetEgg())._id, 1);
        // The order matters: the fund is bought before its first step is taken, and the service
        // before its daily gifts.
        Func<bool>[] takes =
        [
            () => _hero.Buy(_game.Data.GetGiftBoxByProductID("iap_growthfund")!) is not null,
            () => _hero.TakeEventReward(fund, 0),
            () => _hero.Buy(_game.Data.GetGiftBoxByProductID("iap_vip")!) is not null,
            _hero.TakeServiceGifts,
            () => _hero.TakeSignInGift(),
            _hero.TakeVipLevel,
        ];
        _game.Data.Write(atOnce: true);
        Assert.All(takes, take =>
        {
            Assert.True(take());
            _game.Data.Write(atOnce: true);
            // The file itself is read back and compared with the hero in memory after each take,
            // so a change that was not written shows up at the take that caused it.
            var save = Entries.Read(File.ReadAllBytes(_folder.File("torvane_gh_local.data")));
            Assert.Equal(_hero.PackToJsonData(bSynch: false), UserData.Decrypt(save.Get<string>("PlayerContext"), UserData.GetUUID()));
        });
    }

    GiftBoxData AddProduct(params (string Column, string Text)[] cells)
    {
        // The defaults describe a product that sells one thing once, down to layer 9999. The
        // caller's cells are added to them, for the tab and the times of sale.
        string row = TableRows.Row("giftbox", [("id", "9000"), ("product", "iap_test"), ("tolayer", "9999"), ("times", "1"), ("sold", "1"), ("item1", "401001"), ("count1", "1"), .. cells]);
        var box = new GiftBoxData(new(new("", Encoding.UTF8.GetBytes(row), decode: false), 0));
        // The box has to be in the game's own list, because the shelves and the offers are made
        // from it.
        _game.Data._arrGiftBoxData.Add(box);
        return box;
    }
}
