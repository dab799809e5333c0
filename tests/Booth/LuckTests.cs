/*
 * Tests the ways in which a hero wins or buys things by luck: turns of the wheel, summons and
 * their chests, the soul shop, and artifact draws. The constructor begins a game at layer 120 on a
 * fixed Monday and gives the hero 10,000 of each currency involved. The tests then set counters
 * directly to get close to a limit, act, and compare what was paid and won. SetDay moves the
 * server's clock, on which free turns, prices and new prizes depend, and EmptyBag makes room,
 * because a full bag blocks turns, summons and chests.
 */
namespace Gloamhold.Tests;

/// <summary>Madam Maybe's wheel, the summon and the king's household, with the real hero and the real tables.</summary>
[Collection("game")]
public sealed class LuckTests : GameTests
{
    /// <summary>
    /// Monday is a day number as Calendar.StartOf takes it. SetDay counts from there, so day 3 is
    /// the Thursday with half prices.
    /// </summary>
    const uint Monday = 20_038, Gear = 102001;

    readonly Player _hero;

    public LuckTests()
    {
        _hero = _game.BeginAtOnce();
        _hero.SetMaxMapLev(120);
        SetDay(0);
        foreach (uint currency in new[] { Resource.SlotTickets, Resource.SoulBeads, Resource.SoulGems, Resource.ArtifactGems })
            _hero.GetReward(currency, 10_000, "test");
    }

    GameConfig Config => _game.Data.GetGameConfig();

    /// <summary>One turn costs 20 tickets, three cost 55; on Thursdays the wheel costs half.</summary>
    [Theory]
    [InlineData(0, 1, 0, 0, 0, 20, 1)]
    [InlineData(0, 1, 1, 1, 1, 0, 0)]
    [InlineData(0, 3, 0, 0, 0, 55, 3)]
    [InlineData(0, 3, 1, 1, 2, 15, 1)]
    [InlineData(0, 3, 1, 4, 3, 0, 0)]
    [InlineData(3, 3, 0, 1, 1, 17, 2)]
    public void Free_turns_go_first_and_tickets_pay_the_rest(int day, int turns, uint serviceTurns, uint ownTurns, int usedFreeTurns, int tickets, int paidTurns)
    {
        // The expected prices fit the cost of all turns less 20 for each free one. Three turns
        // with two free ones cost 55 - 40 = 15. On Thursday, three turns with one free cost (55 -
        // 20) / 2, rounded down to 17.
        SetDay(day);
        (_hero._uVIPFreeSlotTimes.data, _hero._uFreeSlotTimes.data) = (serviceTurns, ownTurns);
        // Both are read before the turn, since Spin changes them.
        var (held, allowed) = (_hero.GetSlotTicket(), _hero._uRefreshTimes[(int)_eRefreshType.Slot]);
        var stops = _hero.Spin(turns)!;
        // The wheel can give tickets as prizes, and these must be added back before the price can
        // be checked.
        long won = stops.Where(static stop => stop.Prize._idData == Resource.SlotTickets).Sum(static stop => stop.Prize._uOverlayCnt);
        Assert.Equal((serviceTurns + ownTurns - usedFreeTurns, held - tickets + won, allowed - paidTurns), (_hero.GetTotalFreeSlotTime(), _hero.GetSlotTicket(), _hero._uRefreshTimes[(int)_eRefreshType.Slot]));
        // The free turns in _uVIPFreeSlotTimes are used before the hero's own. With 1 and 4 of
        // them, three turns take the one and two of the four.
        Assert.Equal(serviceTurns - Math.Min(serviceTurns, usedFreeTurns), _hero._uVIPFreeSlotTimes.data);
        // Turns bought together stop at different places.
        Assert.Equal(turns, stops.DistinctBy(static stop => stop.Place).Count());
    }

    [Fact]
    public void The_big_prize_comes_for_sure_and_new_prizes_do_not_put_it_off()
    {
        uint most = Config._slotBigTimes.data;
        for (uint turn = 1; turn < most; turn++)
        {
            // A free turn for each round keeps the tickets and the daily allowance out of this
            // test.
            _hero._uFreeSlotTimes.data = 1;
            Assert.NotNull(_hero.Spin(1));
            EmptyBag();
        }
        // The count towards the big prize has to survive new prizes, a new day, a higher layer
        // and, below, saving and loading.
        _hero.RedrawWheel();
        SetDay(1); // the next day has new prizes
        _hero.SetMaxMapLev(200);
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        _game.Data.Hero = again;
        var wheel = again.GetWheel()!;
        // The count still stands one short of the limit, while the wheel already has the prizes
        // for the layers from 181 on.
        Assert.Equal((most - 1, 181u), (wheel._uSlotTime.data, wheel._uLevLimitLow));
        // Place 0 holds the big prize. Winning it sets the count back to 0.
        Assert.Equal(0, again.Spin(1)![0].Place);
        Assert.Equal(0u, again.GetWheel()!._uSlotTime.data);
    }

    [Fact]
    public void A_hero_who_cannot_pay_for_a_prize_or_carry_it_loses_nothing()
    {
        string before = CountCurrencies();
        // With two turns left today, three are refused as a whole and one is still allowed.
        _hero._uRefreshTimes[(int)_eRefreshType.Slot] = 2;
        Assert.Equal(("1693", null), (_hero.WhyNotSpin(3), _hero.WhyNotSpin(1))); // the id of a text that says why not
        Assert.Null(_hero.Spin(3));
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(Gear, 1, out _);
        // This is enough for the first chest, so the full bag is the only reason why it stays
        // shut. Once the bag is empty, the same chest opens.
        _hero._callTimesLeft.data = 20;
        Assert.True(_hero.Spin(1) is null && _hero.Summon(1) is null && _hero.OpenCallBox(0) is null);
        EmptyBag();
        Assert.Equal(before, CountCurrencies());
        Assert.NotNull(_hero.OpenCallBox(0));

        // A negative reward takes away all that is left of each currency.
        foreach (uint currency in new[] { Resource.SlotTickets, Resource.SoulBeads, Resource.SoulGems, Resource.ArtifactGems })
            _hero.GetReward(currency, -_hero.GetItemAmount(currency), "test");
        Assert.Equal(("8021", "90019", "40090114"), (_hero.WhyNotSpin(1), _hero.WhyNotSummon(1), _hero.WhyNotDrawArtifacts(10)));
        // BuyCallWare serves as the condition here, so the hero tries to buy each of the goods,
        // and none may be sold.
        Assert.DoesNotContain(_hero.GetSoulShopWares(), _hero.BuyCallWare);
        _game.SetServerTime(0);
        Assert.Null(_hero.GetWheel());
    }

    [Fact]
    public void Other_prizes_and_other_goods_cost_gems()
    {
        _hero.CheckShopReflash();
        (int Price, Func<object> Lies, Action Buy)[] changes =
        [
            (Player.RedrawPrice, () => _hero.GetWheel()!, () => _hero.BuyRedraw(Player.RedrawPrice)),
            (Player.RestockPrice, () => _hero.GetGemShop().Wares[0], _hero.BuyRestock),
        ];
        foreach (var (price, getShown, buy) in changes)
            foreach (int gems in new[] { price - 1, price })
            {
                _hero.GetPurse(Resource.Gems)!.Held = gems;
                object before = getShown();
                buy();
                // One gem too few leaves price - 1 gems and the same object on show. The exact
                // price leaves 0 and a new object. The comparison is by reference, so new prizes
                // count as new even if they look alike.
                Assert.Equal((gems % price, gems == price), (_hero.GetGem(), getShown() != before));
            }
    }

    [Fact]
    public void A_film_pays_for_one_turn_one_summon_and_new_prizes_a_day()
    {
        foreach (bool first in new[] { true, false })
        {
            var (beads, left, wheel) = (_hero.GetSoulBead(), _hero._uRefreshTimes[(int)_eRefreshType.Slot], _hero.GetWheel());
            _hero.RedrawForVideo();
            // The second round is on the same day, so the wheel stays and both calls below return
            // null.
            Assert.Equal(first, _hero.GetWheel() != wheel);
            Assert.Equal((first, first), (_hero.SpinForVideo()?.Count == 1, _hero.SummonForVideo()?.Count == 1));
            // A film costs no beads and does not count against the daily allowance of turns.
            Assert.True(_hero.GetSoulBead() >= beads && _hero._uRefreshTimes[(int)_eRefreshType.Slot] == left);
        }
    }

    [Fact]
    public void Every_twentieth_summon_is_a_soul_gem_and_the_chests_open_in_turn()
    {
        // After 15 summons, five are missing to the twentieth, so the gem is the fifth of these
        // ten, at index 4. That makes 25 in all, and the next gem comes at 40, 15 summons later.
        _hero._callTimes.data = 15;
        Assert.Equal(5, _hero.SummonsToSoulGem);
        Assert.Equal(Resource.SoulGems, _hero.Summon(10)![4]._idData);
        Assert.Equal((15, 25u, 10u), (_hero.SummonsToSoulGem, _hero._callTimes.data, _hero._callTimesLeft.data));

        var boxes = _game.Data._arrCallBoxData;
        // A chest's id is the number of summons that it takes. Three more than the last chest
        // needs are given, and just these are left when all are open.
        _hero._callTimesLeft.data = boxes[^1].id + 3;
        // The second chest stays shut until the first has been opened.
        Assert.Null(_hero.OpenCallBox(1));
        for (int box = 0; box < boxes.Count; box++)
        {
            EmptyBag();
            Assert.Equal(3, _hero.OpenCallBox(box)!.Count);
            Assert.Null(_hero.OpenCallBox(box));
        }
        Assert.Equal((0, 3u), (_hero.NextCallBox, _hero._callTimesLeft.data));
    }

    [Fact]
    public void Souls_buy_nothing_for_artifacts_before_there_are_any()
    {
        foreach (uint layer in new uint[] { 50, 99, 100 })
        {
            var hero = new Player();
            hero.SetMaxMapLev(layer);
            // The expected answer comes from the hero himself, so the layer at which artifacts
            // begin can change without breaking this test.
            Assert.Equal(hero.CanDrawArtifacts, hero.GetSoulShopWares().Any(static ware => ware._itemID is Resource.ArtifactGems or Resource.ArtifactLvGems));
        }
    }

    [Fact]
    public void Things_that_the_hero_can_have_only_once_are_sold_once_in_the_soul_shop()
    {
        EmptyBag();
        // The goods are copied to an array first, because the loop buys from the list it goes
        // through.
        foreach (var ware in _hero.GetSoulShopWares().Where(static ware => ware._buyTimes == 1).ToArray())
        {
            long gems = _hero.GetSoulGem();
            Assert.True(_hero.BuyCallWare(ware));
            Assert.False(_hero.BuyCallWare(ware));
            Assert.Equal(gems - ware._countExchange.data, _hero.GetSoulGem());
            // The thing takes effect at once and does not lie in the bag, so the bag cannot tell
            // whether the hero has it.
            Assert.Equal(0u, _hero.GetItemPackage().GetItemOverlayAmount(ware._itemID, onlyOpen: false));
        }
    }

    [Fact]
    public void Rare_goods_in_the_soul_shop_have_a_limit()
    {
        foreach (var ware in _hero.GetSoulShopWares().Where(static ware => ware._buyTimes > 0).ToArray())
        {
            int bought = 0;
            // The loop tries one purchase more than the limit allows, so a limit that is not kept
            // shows as one too many.
            for (; bought <= ware._buyTimes && _hero.BuyCallWare(ware); bought++)
                EmptyBag();
            Assert.Equal(ware._buyTimes, bought);
        }
    }

    [Fact]
    public void Each_day_has_a_free_artifact_draw_and_one_at_half_price_and_each_thirtieth_draw_is_a_good_one()
    {
        int full = Config._OneArtifactGem.data;
        bool first = true;
        // On the first day two draws are free, the third costs half and the fourth the full price.
        foreach (int price in new[] { 0, 0, full / 2, full })
        {
            long gems = _hero.GetItemAmount(Resource.ArtifactGems);
            Assert.Equal(price, _hero.GetArtifactPrice(1));
            // The condition tells which colours are broken down into pieces. Here it names all of
            // them, yet the very first artifact has to stay whole.
            var draw = Assert.Single(_hero.DrawArtifacts(1, static _ => true)!);
            Assert.True(draw is { Artifact: not null, Pieces.Count: 0 } || !first); // the very first draw always brings an artifact
            first = false;
            Assert.Equal(gems - price, _hero.GetItemAmount(Resource.ArtifactGems));
        }
        SetDay(1);
        Assert.Equal(0, _hero.GetArtifactPrice(1));
        Assert.NotNull(_hero.DrawArtifacts(1, static _ => false));
        // A day that lies before the last draw counts as another day, so the hero is not left
        // without a free draw until the clock catches up.
        SetDay(-1); // the clock was ahead, and is put right
        Assert.Equal(0, _hero.GetArtifactPrice(1));

        // Five draws are missing to the thirtieth, so the good one is the fifth of ten, at index
        // 4, and must be better than colour 3.
        _hero._artifactTimes.data = 25;
        var (kept, polish) = (_hero._dicArtifacts.Count, _hero.GetItemAmount(Resource.ArtifactLvGems));
        var drawn = _hero.DrawArtifacts(10, static colour => colour <= 3)!;
        Assert.True(drawn[4].Artifact!._order > 3);
        // Colours up to 3 are broken down, so only the better ones join the hero's artifacts.
        Assert.Equal(kept + drawn.Count(static one => one.Artifact?._order > 3), _hero._dicArtifacts.Count);
        // Polish comes from two sources, the pieces of broken artifacts and draws that give polish
        // itself.
        Assert.Equal(polish + drawn.Sum(static one => one.Pieces.Where(static piece => piece._uItemID == Resource.ArtifactLvGems).Sum(static piece => piece._nItemNum) + (one.Thing?._idData == Resource.ArtifactLvGems ? one.Thing._uOverlayCnt : 0)), _hero.GetItemAmount(Resource.ArtifactLvGems));
    }

    [Fact]
    public void The_shown_odds_match_the_real_ones()
    {
        // The layers lie on both sides of the step from 60 to 61 and reach beyond 600.
        foreach (uint layer in new uint[] { 1, 50, 60, 61, 600, 700 })
        {
            _hero.SetMaxMapLev(layer);
            var wheel = SlotRewardData.Random(layer)!;
            // The chances of all places on the wheel must add up to 1, to three decimals.
            Assert.Equal(1, Enumerable.Range(0, SlotRewardData.SLOTITEM_MAX).Sum(wheel.GetChance), 3);
            Assert.All(SlotRewardData.GetAllRewards(layer), prize => Assert.NotNull(_game.Data.GetItemData(prize._uItemID)));
        }
        AssertShownOdds([.. _game.Data._arrCallData.Select(static row => (row._right.data, row._showRate))]);
        AssertShownOdds([.. _game.Data._arrArtifactSlotData.Select(static row => (row._right, row._showRate))]);
    }

    /// <summary>
    /// The tables hold a weight for the dice and a percentage as text for the player. A weight of 5
    /// among 200 must be shown as 2.5%.
    /// </summary>
    static void AssertShownOdds((int Weight, string Shown)[] prizes) =>
        Assert.All(prizes, prize => Assert.Equal(prize.Weight * 100.0 / prizes.Sum(static other => other.Weight), double.Parse(prize.Shown.TrimEnd('%'), System.Globalization.CultureInfo.InvariantCulture), 3));

    string CountCurrencies() => string.Join(' ', new[] { Resource.Gems, Resource.SlotTickets, Resource.SoulBeads, Resource.SoulGems, Resource.ArtifactGems }.Select(id => _hero.GetItemAmount(id)));

    void EmptyBag()
    {
        for (uint place = 0; place < _hero.GetItemPackage().Items.Count; place++)
            _hero.GetItemPackage().RemoveItemBySlot(place);
    }

    /// <summary>
    /// Sets the clock to ten hours after the start of the day, then lets the hero notice the new
    /// time. Without the second step his daily counters would still be those of the day before.
    /// Negative days lie before the Monday.
    /// </summary>
    void SetDay(int day)
    {
        _game.SetServerTime(Calendar.StartOf((uint)(Monday + day)) + 10 * 3600);
        _hero.UpdateTimeEvent();
    }
}
