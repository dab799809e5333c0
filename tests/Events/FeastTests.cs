/*
 * Plays the town's events on a real game by moving the server clock to chosen dates and then
 * trading, fetching and claiming as the hero. Most tests follow one path: SetTime sets the clock
 * and lets the hero catch up, CurrentFeast looks up the event of a kind for that moment, and the
 * hero's methods report whether something was granted. The hero and the game are shared by the
 * steps of a test, so the order of dates matters, and several tests turn the clock back on
 * purpose. Refusals are checked together with the amounts held, because a refused action must not
 * cost anything.
 */
namespace Gloamhold.Tests;

/// <summary>The town's feasts from their first day to their last, with the real hero and the real calendar.</summary>
[Collection("game")]
public sealed class FeastTests : GameTests
{
    /// <summary>
    /// The item that monsters drop at the winter feast and its deals ask for, and the depth that
    /// the hero starts with here. At depth 10 some events stay away, as the newcomer's test shows.
    /// </summary>
    const uint CandleEnd = 202001, Layer = 20;

    readonly Player _hero;

    /// <summary>
    /// The hero must exist before his depth can be raised, and the fixed seed makes drops and draws
    /// the same on each run.
    /// </summary>
    public FeastTests()
    {
        _hero = _game.BeginAtOnce();
        _hero.SetMaxMapLev(Layer);
        _game.GetRandom().Seed(1);
    }

    [Fact]
    public void Things_that_monsters_drop_at_a_feast_can_be_traded_until_it_ends()
    {
        // The day before the feast begins: the same layer must not drop any candle ends yet.
        SetTime(12, 20);
        ClearLayer();
        Assert.Equal(0, _hero.GetItemAmount(CandleEnd));
        // The first sweep's loot would take up room that the second sweep's drops need.
        foreach (var item in _hero.GetItemPackage().Items)
            item.Clear();
        SetTime(12, 21);
        ClearLayer();
        Assert.InRange(_hero.GetItemAmount(CandleEnd), 1, 60);

        var deals = CurrentFeast(eEventType.eEventDropItem).Deals.ToArray();
        // The first deal costs 400 candle ends, can be made once and brings a pet; the last costs
        // 5 and can be repeated. That is where 405 and 410 below come from.
        var (cat, soup) = (deals[0], deals[^1]);
        // One sweep brings at most 60, far fewer than the 400 asked for.
        Assert.False(_hero.Trade(cat));
        // These get the end time of the dropped ones, so that they vanish with the feast as well.
        _hero.GetItemPackage().CreateNewItem(CandleEnd, 900, out _, expiryTime: cat.Event._DropItemInfo._uDisappearTime);
        var (before, pets) = (_hero.GetItemAmount(CandleEnd), _hero._listPet.Count);
        Assert.True(_hero.Trade(cat) && _hero.Trade(soup));
        Assert.Equal((before - 405, pets + 1, 0, soup.Times - 1), (_hero.GetItemAmount(CandleEnd), _hero._listPet.Count, _hero.GetDealsLeft(cat), _hero.GetDealsLeft(soup)));
        Assert.False(_hero.Trade(cat));
        // The number of deals left has to survive saving and loading, or a restart would renew the
        // offers.
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        Assert.Equal(soup.Times - 1, again.GetDealsLeft(soup));

        // Fills every free slot, so that new goods fit only where a stack of the same item already
        // lies.
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(111001, 1, out _);
        Assert.True(_hero.Trade(soup)); // the soup is added to the one in the bag
        // Removes the soup of both trades, and the next line fills the slot that this frees, so
        // the next soup has no stack to join.
        _hero.GetItemPackage().DelItem(soup.Goods[0]._uItemID, 2);
        _hero.GetItemPackage().CreateNewItem(111001, 1, out _);
        Assert.False(_hero.Trade(soup)); // no room: nothing is taken
        Assert.Equal(before - 410, _hero.GetItemAmount(CandleEnd));
        // Makes room again for the trade in the feast's last hour.
        _hero.GetItemPackage().DelItem(111001, 3);

        SetTime(1, 6, 23);
        Assert.True(_hero.Trade(soup));
        // Taken after the third soup, as this is the amount that must come back once the clock is
        // right again.
        long left = _hero.GetItemAmount(CandleEnd);
        SetTime(1, 7, 0);
        Assert.Equal(0, _hero.GetItemAmount(CandleEnd));
        // The notice window is opened first, so that the text of the refusal can be looked up in
        // it.
        _game.Windows.Show<uiNotify>();
        Assert.False(_hero.Trade(soup)); // the feast has ended while the page was open
        Wait();
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), static line => line.Text == "Too late. This feast is over.");
        _hero.GetItemPackage().CreateNewItem(CandleEnd, 1, out _); // without an end, so that it doesn't join the stack of those that expire
        // With both bags full, the expired candle ends have nowhere to return to when the clock
        // goes back.
        foreach (var bag in new[] { _hero.GetItemPackage(), _hero.GetTempPackage() })
            while (bag.GetEmptySlotAmount() > 0)
                bag.CreateNewItem(111001, 1, out _);
        SetTime(12, 30); // the clock was wrong, and is put right
        // Only the one without an end is there; the others must wait for room instead of being
        // lost.
        Assert.Equal(1, _hero.GetItemAmount(CandleEnd));
        _hero.GetItemPackage().DelItem(CandleEnd, 1);
        _hero.GetItemPackage().DelItem(111001, 1);
        // Setting the same time again runs the hero's update once more, which now finds free slots
        // and brings the stack back. Deals made before stay made: one for the cat and three for
        // the soup.
        SetTime(12, 30);
        Assert.Equal((left, 0, soup.Times - 3), (_hero.GetItemAmount(CandleEnd), _hero.GetDealsLeft(cat), _hero.GetDealsLeft(soup)));
        // The same feast a year later offers the full number of deals again.
        SetTime(12, 30, year: 2027);
        Assert.Equal(soup.Times, _hero.GetDealsLeft(CurrentFeast(eEventType.eEventDropItem).Deals.Last()));
    }

    [Fact]
    public void A_bonus_is_fetched_once_in_each_turn_and_ends_with_its_event()
    {
        SetTime(1, 13, 7); // a Wednesday
        Assert.Equal([true, false], Fetch(2));
        // At 7:00 the next turn is an hour away, and the bonus fetched lasts 1200 seconds.
        Assert.Equal((3600u, 1200f), (_hero.GetBonusWait(CurrentFeast(eEventType.eEventMulti)), _hero._fMultiEventTime.data));
        SetTime(1, 13, 8);
        // The second turn adds to what is left: 1200 + 1200 = 2400 seconds.
        Assert.Equal([true, false], Fetch(2));
        _game.AsOnLayer(() => Assert.Equal((3, 2, 2400u), _hero.Bounty)); // the factors of experience and loot, and the seconds left
        // Outside the event the factors fall back to 1, even though 2400 seconds were left over.
        SetTime(1, 14);
        _game.AsOnLayer(() => Assert.Equal((1, 1, 0u), _hero.Bounty));
        SetTime(1, 16); // the rest of the last bonus has expired
        var window = _game.Windows.Of<uiEvent>();
        window.ShowPage(CurrentFeast(eEventType.eEventMulti));
        Assert.Contains(window.Root.VisibleParts(), static line => line.Text == "Bonus time: 00:00");
        Assert.Equal([true], Fetch(1));
        // Exactly 1200, not 3600: the leftover of the 13th must not be added to the new bonus.
        Assert.Equal(1200, _hero._fMultiEventTime.data);
        // The last fetch now lies in the future, and this must not lock the player out.
        SetTime(1, 13, 20); // as after a wrong clock
        Assert.Equal([true], Fetch(1));

        // The collection expression runs all fetches at once; a bare Select would put them off
        // until the result is read, after the clock may have moved.
        IEnumerable<bool> Fetch(int times) => [.. Enumerable.Range(0, times).Select(_ => _hero.FetchBonus(CurrentFeast(eEventType.eEventMulti)))];
    }

    [Fact]
    public void A_collected_bonus_lasts_on_deeper_layers_and_none_is_offered_during_an_all_day_bonus()
    {
        SetTime(1, 13, 8);
        Assert.True(_hero.FetchBonus(CurrentFeast(eEventType.eEventMulti)));
        _hero.SetMaxMapLev(60); // from there on the event has other bonuses
        // The bonus fetched at depth 20 keeps its factors and its time, although the event now
        // offers others.
        _game.AsOnLayer(() => Assert.Equal((3, 2, 1200u), _hero.Bounty));
        SetTime(1, 13, 16);
        Assert.True(_hero.FetchBonus(CurrentFeast(eEventType.eEventMulti)));
        // The deeper event's 7200 seconds are added to the 1200 that were left.
        Assert.Equal(1200 + 7200, _hero._fMultiEventTime.data);

        SetTime(1, 14);
        Assert.True(_hero.FetchBonus(CurrentFeast(eEventType.eEventMulti)));
        // On these days an all-day bonus runs, and at this depth it replaces the one that has to
        // be fetched.
        foreach (var (month, day) in ((int, int)[])[(12, 23), (1, 6), (6, 16)])
        {
            SetTime(month, day);
            Assert.Null(_game.Data.GetCurEvent(eEventType.eEventMulti));
            _game.AsOnLayer(() => Assert.Equal(eEventType.eEventAllDayMulti, _hero.BountyEvent!._eEventType));
        }
    }

    [Fact]
    public void The_player_reads_by_what_factor_experience_is_raised()
    {
        SetTime(6, 20); // the event "XP ×3"
        _game.EnterGame(Layer);
        Assert.Equal("(3×) XP +300", Learn());
        // Factors add up by their surplus: 3 from the event and 1 more from the doubled time make
        // 4, not 6.
        _hero.AddDoubleExpTime(60);
        Assert.Equal("(4×) XP +400", Learn());

        // Reads the text that floats up after 100 experience. Single also demands that an earlier
        // text has given way to the new one.
        string Learn()
        {
            _hero.AddExp(100);
            return _game.Numbers!.Node.Children.OfType<FloatingText>().Single().Text;
        }
    }

    /// <summary>Events must not change the balance of the first layers, even for a player who gets the game for Christmas.</summary>
    [Fact]
    public void No_feast_changes_a_newcomers_first_layers()
    {
        SetTime(12, 24);
        // At depth 20 the same day does have a bonus, which shows that the depth of 10 set below
        // is what keeps it away.
        _game.AsOnLayer(() => Assert.Equal((2, 2), (_hero.Bounty.Exp, _hero.Bounty.Loot)));
        _hero._uMaxMapLevel.data = 10;
        for (int month = 1; month <= 12; month++)
            for (int day = 15; day < 22; day++)
            {
                SetTime(month, day);
                Assert.Null(_game.Data.GetCurEvent(eEventType.eEventMulti));
                _game.AsOnLayer(() => Assert.Equal((1, 1, 0u), _hero.Bounty));
            }
    }

    [Fact]
    public void A_stall_sells_each_thing_once_for_the_price_of_the_day()
    {
        // The price is at most 60, so this pays for it on any of the days.
        _hero.GetReward(Resource.Gems, 60, "test");
        var prices = new HashSet<int>();
        for (int day = 26; day <= 31; day++)
        {
            SetTime(12, day);
            prices.Add(CurrentFeast(eEventType.eEventShop).Deals.First().Price._nItemNum);
        }
        // The price has to vary between days, but two days may happen to share one.
        Assert.InRange(prices.Count, 3, 6);
        Assert.All(prices, static price => Assert.InRange(price, 30, 60));

        var stones = CurrentFeast(eEventType.eEventShop).Deals.First();
        long gems = _hero.GetGem();
        Assert.True(_hero.Trade(stones));
        Assert.False(_hero.Trade(stones));
        Assert.Equal((gems - stones.Price._nItemNum, 10L), (_hero.GetGem(), _hero.GetItemAmount(stones.Goods[0]._uItemID)));
        // With no gems left, the trade below can fail only for want of money, not because the new
        // stall has nothing to sell.
        _hero.GetReward(Resource.Gems, -_hero.GetGem(), "test");
        SetTime(1, 9);
        var next = CurrentFeast(eEventType.eEventShop).Deals.First();
        // The tuple is evaluated from left to right: the deals left are read before the attempt
        // and the goods after it, still the 10 bought earlier.
        Assert.Equal((1, false, 10L), (_hero.GetDealsLeft(next), _hero.Trade(next), _hero.GetItemAmount(stones.Goods[0]._uItemID)));
    }

    [Fact]
    public void Each_day_brings_its_gift_once_and_days_in_a_row_bring_more()
    {
        long gems = _hero.GetGem();
        for (int day = 1; day <= 15; day++)
        {
            // Odd days are at 23:00 and even ones at 0:00, so the gap is one hour or 47. Both must
            // count as consecutive days, which a rule of 24 hours would get wrong.
            SetTime(1, day, day % 2 * 23); // late in the evening and just after midnight, in turn
            Assert.Equal((true, false), (_hero.TakeSignInGift(), _hero.TakeSignInGift()));
        }
        Assert.Equal(gems + 20 + 40 + 100, _hero.GetGem());
        // Fifteen days in a row have earned three further gifts, which can still be claimed
        // together; a fourth doesn't exist.
        Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(_ => _hero.TakeSignInStep()));
        // After the fifteenth day the board starts over, so its count is 0 and the six days below
        // bring it to 6.
        Assert.Equal((0u, 0, 60L + 20, 150u), (_hero.SignedDaysInRow, _hero.SignedDays, _hero.GetItemAmount(Resource.Obsidian), _hero._uFreeGetVipPoint.data));

        for (int day = 16; day <= 21; day++)
        {
            SetTime(1, day);
            _hero.TakeSignInGift();
        }
        SetTime(1, 23); // a missed day ends the row, and its gifts are lost, but the board goes on
        Assert.Equal((0u, false, 6), (_hero.SignedDaysInRow, _hero.TakeSignInStep(), _hero.SignedDays));
        // The gift taken in 2030 must not block the one for the real day when the clock returns.
        SetTime(1, 21, year: 2030); // a clock that goes wrong for a while takes no day away
        Assert.True(_hero.TakeSignInGift());
        SetTime(1, 23);
        Assert.Equal((true, false), (_hero.TakeSignInGift(), _hero.TakeSignInGift()));
    }

    /// <summary>
    /// Film and friendship each add one more gift instead of doubling the total, so both together
    /// give 3 times the gift and not 4.
    /// </summary>
    [Theory]
    [InlineData(false, false, 1)]
    [InlineData(true, false, 2)]
    [InlineData(false, true, 2)]
    [InlineData(true, true, 3)]
    public void A_film_and_the_towns_friendship_each_add_the_days_gift_once_more(bool film, bool friend, int times)
    {
        SetTime(1, 3);
        (_hero._uLoginDaysRewardDays.data, _hero._uVIPExpiryDate.data) = (2, friend ? uint.MaxValue : 0);
        // Two days count as taken, so the next gift is the third one, at index 2.
        var gift = _game.Data.GetGameConfig() is var config ? (Id: config._arrLoginRewardMixID[0, 2], Count: config._arrLoginRewardMixCnt[0, 2]) : default;
        long before = _hero.GetItemAmount(gift.Id);
        Assert.True(_hero.TakeSignInGift(film));
        Assert.Equal(before + gift.Count * times, _hero.GetItemAmount(gift.Id));
    }

    [Fact]
    public void The_town_marks_a_feast_when_the_hero_can_get_something()
    {
        SetTime(12, 24);
        Assert.False(uiEvent.HasTip(_hero));
        _hero.GetItemPackage().CreateNewItem(CandleEnd, 30, out _);
        // Thirty would pay for soup, but early in the feast the player is still saving for
        // something better, so there is no mark.
        Assert.False(uiEvent.HasTip(_hero));
        SetTime(1, 4);
        Assert.False(uiEvent.HasTip(_hero));
        SetTime(1, 6, 1); // the last day on which candle ends can be traded
        // Fetching the bonus first leaves the candle ends as the reason for the mark.
        Assert.True(_hero.FetchBonus(CurrentFeast(eEventType.eEventMulti)));
        Assert.True(uiEvent.HasTip(_hero));
        SetTime(12, 24);
        _hero.GetItemPackage().CreateNewItem(CandleEnd, 400, out _); // enough for the best prize
        Assert.True(uiEvent.HasTip(_hero));
    }

    [Fact]
    public void The_player_can_read_about_a_thing_that_a_feast_asks_for_before_he_has_one()
    {
        SetTime(12, 24);
        var window = _game.Windows.Of<uiEvent>();
        window.ShowPage(CurrentFeast(eEventType.eEventDropItem));
        Wait(.5f);
        // The page is searched for the item's icon, because the hero holds none and the bag can't
        // lead to it.
        string icon = _game.Data.GetItemData(CandleEnd)!._icon;
        _game.Input.Pointer = window.Root.VisibleParts().First(part => part.Icon == icon).Box.Centre;
        // Pressing and releasing make a click, and the wait after each lets the game see both
        // states.
        foreach (bool down in (bool[])[true, false])
        {
            _game.Input.Down = down;
            Wait(.05f);
        }
        Assert.Contains(_game.Windows.Of<uiItemDescInfo>().Root.VisibleParts(), part => part.Text == _game.Data.GetItemData(CandleEnd)!.getName());
    }

    [Fact]
    public void A_feast_is_new_to_the_next_hero()
    {
        SetTime(12, 24);
        var feast = CurrentFeast(eEventType.eEventAllDayMulti);
        _game.Data.MarkSeen(feast);
        Assert.False(_game.Data.IsNew(feast));
        var next = new Player();
        next.Create(null);
        // What has been seen belongs to the user data, so replacing that makes the same event new
        // again.
        _game.Data.ReplaceUserData(new() { Hero = next }, "next");
        Assert.True(_game.Data.IsNew(feast));
    }

    [Fact]
    public void The_new_year_rewards_layers_from_the_heros_depth_at_its_start()
    {
        _hero.SetMaxMapLev(37);
        SetTime(1, 2);
        var year = CurrentFeast(eEventType.eEventNewYear);
        _hero.SetMaxMapLev(41);
        // Depth 37 at the start gives the layers 35, 40 and 45. Going down to 41 afterwards must
        // not move them, or the goal would run away from the player.
        Assert.Equal((35u, 40u, 45u), (_hero.GetStepLayer(year, 0), _hero.GetStepLayer(year, 1), _hero.GetStepLayer(year, 2)));
        long gems = _hero.GetGem();
        // At depth 41 the first two layers are reached and 45 is not; the last try repeats step 0
        // and is refused.
        Assert.Equal([true, true, false, false], new[] { 0, 1, 2, 0 }.Select(step => _hero.TakeEventReward(year, step)));
        Assert.Equal(gems + 20 + 40, _hero.GetGem());
    }

    [Theory]
    [InlineData(596, 2)]
    [InlineData(600, 0)]
    public void The_new_year_asks_nobody_to_go_below_the_last_layer(uint layer, int steps)
    {
        _hero.SetMaxMapLev(layer);
        SetTime(1, 2);
        var year = _game.Data.GetCurEvent(eEventType.eEventNewYear);
        // From 596 the steps would be 595, 600 and 605, and the last is hidden because it lies
        // below layer 600. The fallback to 0 covers a hero for whom there is no event at all.
        Assert.Equal(steps, year?._ListEventReward.Index().Count(step => _hero.IsStepVisible(year, step.Index)) ?? 0);
    }

    [Fact]
    public void Purchases_during_the_store_event_bring_each_of_its_rewards_once()
    {
        SetTime(8, 3);
        var feast = CurrentFeast(eEventType.eEventRecharge);
        foreach (string product in new[] { "iap_coinweekly", "iap_dialy_active", "iap_gems_1dollar" }) // together just enough for the first step
        {
            // Checked before each purchase, so it also proves that the first two products together
            // are not enough.
            Assert.False(_hero.HasEventGift(feast) || _hero.TakeEventReward(feast, 0));
            Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID(product)!));
        }
        Assert.Equal((true, true, false, false), (_hero.HasEventGift(feast), _hero.TakeEventReward(feast, 0), _hero.TakeEventReward(feast, 0), _hero.TakeEventReward(feast, 1)));
        SetTime(11, 3);
        // Purchases made in August don't count towards the November event.
        Assert.Equal(0u, _hero.GetStepProgress(CurrentFeast(eEventType.eEventRecharge), 0).Has);
    }

    [Fact]
    public void The_last_reward_of_the_store_event_appears_only_after_many_purchases_on_one_day()
    {
        SetTime(8, 3);
        var feast = CurrentFeast(eEventType.eEventRecharge);
        int last = feast._ListEventReward.Count - 1;
        Take(60);
        Assert.True(_hero.CanGetReward(feast, last));
        SetTime(8, 4);
        // The 60 of the day before no longer count for this step.
        Assert.False(_hero.IsStepVisible(feast, last) || _hero.TakeEventReward(feast, last));
        Take(15);
        Assert.True(_hero.TakeEventReward(feast, last));
        SetTime(8, 5);
        Assert.True(_hero.IsStepVisible(feast, last)); // still shown, because the hero has taken it

        // Writes the purchase straight into the record with the current server time, so that a
        // test can choose any worth and day.
        void Take(uint worth) => _hero._ListBuyRecord.Add(new() { _fAmount = worth, _Time = _game.GetServerTime() });
    }

    [Fact]
    public void Red_packets_are_filled_at_their_hours_and_opened_once()
    {
        SetTime(1, 12, 11); // a Tuesday
        var feast = CurrentFeast(eEventType.eEventRedPack);
        Assert.True(_hero.HasEventGift(feast));
        // The sixth try goes back to pack 2, which is empty until the next hour of filling.
        Assert.Equal([true, true, true, true, true, false], new[] { 0, 1, 2, 3, 4, 2 }.Select(pack => _hero.OpenRedPack(feast, pack)));
        Assert.Equal((false, 5), (_hero.HasEventGift(feast), _hero.GetRedPacks(feast).Draws.Count));
        // The packs opened must come back from the saved data with the same prizes in the same
        // order.
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        again.SetMaxMapLev(Layer);
        Assert.Equal(_hero.GetRedPacks(feast).Opened.Select(static gift => gift!._uItemID), again.GetRedPacks(feast).Opened.Select(static gift => gift!._uItemID));
        // At 12:00, an hour later, the packs are filled again.
        SetTime(1, 12);
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(111001, 1, out _);
        Assert.DoesNotContain(true, Enumerable.Range(0, 20).Select(_ => _hero.OpenRedPack(feast, 2))); // a full bag blocks every try, or the player could go on until gems come out
        _hero.GetItemPackage().DelItem(111001, 1);
        // One free slot is enough. The draws go from 5 to 6, so the twenty blocked tries left no
        // trace.
        Assert.Equal((true, true, 6), (_hero.HasEventGift(feast), _hero.OpenRedPack(feast, 2), _hero.GetRedPacks(feast).Draws.Count));
    }

    [Fact]
    public void A_red_packet_can_have_more_prizes_than_there_are_texts_for_them()
    {
        SetTime(1, 12); // a Tuesday
        var feast = CurrentFeast(eEventType.eEventRedPack);
        var gift = new CItemInfo(Resource.Gems, 77);
        // Puts an order numbered 7 in the first place, and the next line records its prize
        // directly, without a random draw.
        feast._redPackData!._Layers[0]._orders[0] = new(7, 1, [gift]);
        _hero.GetRedPacks(feast).Open(0, gift);
        _game.Windows.Of<uiEvent>().ShowPage(feast);
        _game.Frame(.1f);
        // A text that can't be found would show up here with a leading question mark.
        Assert.DoesNotContain(_game.Windows.Of<uiEvent>().Root.VisibleParts(), static part => part.Text.StartsWith('?'));
    }

    [Fact]
    public void An_open_page_turns_when_its_feast_is_over()
    {
        SetTime(1, 6, 23);
        var feast = CurrentFeast(eEventType.eEventDropItem);
        // With the other events marked as seen, the window opens on the one that is still new.
        foreach (var other in _game.Data.GetCurEvents().Where(other => other != feast))
            _game.Data.MarkSeen(other);
        // Only the clock moves here, without the hero's update, so the window itself has to notice
        // that the feast is over.
        _game.SetServerTime(feast._uEndTime);
        var window = _game.Windows.Show<uiEvent>();
        Assert.True(Says());
        Wait(3);
        Assert.False(Says());

        bool Says() => window.Root.VisibleParts().Any(widget => widget.Text == feast.GetTitleStr());
    }

    void ClearLayer() => _game.AsOnLayer(() => new GameMap(Layer, earlierEntries: 0).Sweep(_hero, 1));

    /// <summary>
    /// Looked up anew on each call, since the result depends on the date and the hero's depth.
    /// Tests that expect no event ask GetCurEvent themselves.
    /// </summary>
    CEventData CurrentFeast(eEventType kind) => _game.Data.GetCurEvent(kind)!;

    /// <summary>Sets the clock to an hour of a day from July 2026 to June 2027, and begins that day for the hero.</summary>
    void SetTime(int month, int day, int hour = 12, int? year = null)
    {
        // Months from July on fall in 2026 and earlier ones in 2027, so that a winter feast runs
        // from December into January without naming a year.
        var date = new DateTime(year ?? (month < 7 ? 2027 : 2026), month, day);
        _game.SetServerTime(Calendar.StartOf((uint)(date - DateTime.UnixEpoch).Days) + (uint)hour * 3600);
        // Moving the clock alone doesn't give the hero his daily changes, such as expired items
        // and new turns; this call does.
        _hero.UpdateTimeEvent();
    }
}
