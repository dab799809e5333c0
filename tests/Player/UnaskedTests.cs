/*
 * Sets the server time, the deepest layer and the flag for a day's first chest, then asks the hero
 * which offers, boxes and presents he gets. Asking for an offer doesn't start its time, but
 * MarkOfferSeen does, and Buy changes the size of later ones, so the order of these calls decides
 * the results. Two tests run the game itself, one through its windows and one with a server, and
 * use Wait and PlayUntil to let it reach the state they check.
 */
using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>Offers, gifts and news that the game shows by itself: when, to whom, and how seldom.</summary>
[Collection("game")]
public sealed class UnaskedTests : GameTests
{
    /// <summary>
    /// Noon is in Unix seconds, half a day (43200) past a multiple of Day, so a test can move the
    /// clock by some minutes without reaching another UTC day.
    /// </summary>
    const uint Noon = 1_734_523_200, Day = 86400;

    readonly Player _hero;

    public UnaskedTests()
    {
        _hero = _game.BeginAtOnce();
        _hero._sName = "Add";
        _game.SetServerTime(Noon);
    }

    [Fact]
    public void Each_range_of_layers_has_one_offer_that_lasts_longer_only_if_it_is_found_again()
    {
        Assert.Null(OfferAt(19));
        var first = OfferAt(20)!;
        Assert.NotNull(_hero.WhyNotBuy(first)); // its time begins only when the player looks at it
        _hero.MarkOfferSeen(first);
        _game.SetServerTime(Noon + 1000);
        _hero.MarkOfferSeen(first);
        // The second look, 1000 seconds later, doesn't extend the offer, which still ends a day
        // after Noon. Layer 59 belongs to the same range as layer 20 and so brings no second
        // offer.
        Assert.Equal((Noon + Day, null, first, null), (_hero.GetOfferEnd(first), OfferAt(59), _hero.TownOffer, _hero.WhyNotBuy(first)));

        _hero._uLimitOffsaleFlag.data = 1; // today, the first chest can hide an offer
        // Finding the same offer in a chest starts its day again, so it now ends 1000 seconds
        // later than before.
        _hero.FindOfferInChest();
        Assert.Equal((first, Noon + 1000 + Day), (_hero.FoundOffer, _hero.GetOfferEnd(first)));

        _game.SetServerTime(Noon + 1000 + Day + 1);
        Assert.Equal((true, true), (_hero.WhyNotBuy(first) is not null, _hero.TownOffer != first));
        Assert.True(OfferAt(60)!._uLimitLevLow == 60 && OfferAt(60) is not null); // asking for an offer doesn't count as a look

        GiftBoxData? OfferAt(uint layer)
        {
            _hero._uMaxMapLevel.data = layer;
            return _hero.GetLevelLimitBox();
        }
    }

    [Fact]
    public void An_offer_that_was_shown_while_the_clock_was_wrong_is_not_lost()
    {
        _hero._uMaxMapLevel.data = 20;
        // The clock is 400 days ahead, then right, then 400 days behind, and each time the offer
        // is there until he looks at it. The look at Noon must survive the one after it: at Noon +
        // 1000 the offer still ends at Noon + Day.
        foreach (uint now in (uint[])[Noon + 400 * Day, Noon, Noon - 400 * Day])
        {
            _game.SetServerTime(now);
            _hero.MarkOfferSeen(_hero.GetLevelLimitBox()!);
            Assert.Null(_hero.GetLevelLimitBox());
        }
        _game.SetServerTime(Noon + 1000);
        Assert.Equal(Noon + Day, Assert.Single(_hero.GetStoreOffers()).Ends);
    }

    /// <summary>
    /// The numbers are the expected sizes of the second and third offers; the first has size 1. In
    /// the third row he takes the first, so the second has size 2, but he leaves that one and the
    /// third is back at 1.
    /// </summary>
    [Theory, InlineData(false, false, 1, 1), InlineData(false, true, 1, 2), InlineData(true, false, 2, 1), InlineData(true, true, 2, 3)]
    public void Each_offer_that_the_hero_takes_makes_the_next_one_larger(bool takesFirst, bool takesSecond, uint second, uint third)
    {
        Assert.Equal((1u, second, third), (Meet(20, takesFirst), Meet(60, takesSecond), Meet(150, false)));

        uint Meet(uint layer, bool takes)
        {
            _hero._uMaxMapLevel.data = layer;
            var box = _hero.GetLevelLimitBox()!;
            _hero.MarkOfferSeen(box);
            Assert.Null(_hero.GetLevelLimitBox()); // no other size of the same offer
            if (takes)
                Assert.NotNull(_hero.Buy(box));
            return box._uGiftLevel;
        }
    }

    /// <summary>Taking the offer for earlier layers late raises the size that suits the hero now. He must not get a second offer for the same layers.</summary>
    [Fact]
    public void A_hero_who_has_taken_an_offer_does_not_get_it_in_another_size()
    {
        _hero._uMaxMapLevel.data = 59;
        var first = _hero.GetLevelLimitBox()!;
        _hero.MarkOfferSeen(first);
        _hero._uMaxMapLevel.data = 60;
        var second = _hero.GetLevelLimitBox()!;
        _hero.MarkOfferSeen(second);
        // The order matters: the second offer must already be his when buying the first raises his
        // size.
        Assert.All([second, first], box => Assert.NotNull(_hero.Buy(box)));
        _hero._uLimitOffsaleFlag.data = 1;
        _hero.FindOfferInChest();
        // The group is compared, because another size of the offer is a different box. Finding
        // nothing passes as well.
        Assert.NotEqual(second._uGiftGroup, _hero.FoundOffer?._uGiftGroup);
    }

    [Fact]
    public void Only_the_first_chest_of_a_lucky_day_can_hide_an_offer()
    {
        _hero._uLimitOffsaleFlag.data = 1;
        _hero._uMaxMapLevel.data = 11; // too early for any offer
        // This chest has no offer to hide but still uses up the day's chance, so the next one
        // brings nothing at layer 12 either, until the flag is set again.
        _hero.FindOfferInChest();
        _hero._uMaxMapLevel.data = 12;
        _hero.FindOfferInChest();
        Assert.Null(_hero.FoundOffer);
        _hero._uLimitOffsaleFlag.data = 1;
        _hero.FindOfferInChest();
        Assert.NotNull(_hero.FoundOffer);
    }

    [Fact]
    public void An_offer_that_began_while_the_clock_was_ahead_does_not_run_until_then()
    {
        var pack = _game.Data.GetGiftBoxByProductID("iap_deadrelifepack")!;
        _game.SetServerTime(Noon + 99 * Day);
        _hero.MarkOfferSeen(pack);
        Assert.Equal(pack, _hero.GetStoreOffers().Single().Box);
        // Counted from its beginning, the offer would last more than 99 days from here; one that
        // begins in the future has to leave the store instead.
        _game.SetServerTime(Noon);
        Assert.Empty(_hero.GetStoreOffers());
    }

    [Theory]
    [InlineData("1 2 3 4 6 7 10 15 16 17 18", 4, false)]
    [InlineData("4 5 8 9 11 12 13 14 19 20 21 25 33", 33, true)]
    public void Some_layers_offer_a_box_for_new_heroes(string layers, uint deepest, bool offered)
    {
        _hero._uMaxMapLevel.data = deepest;
        Assert.All(layers.Split(' '), layer => Assert.Equal(offered, _hero.GetLayerOffer(uint.Parse(layer)) is not null));
        // A bought box isn't returned again, which ends the loop; a failed purchase stops the
        // test, so it can't repeat forever.
        while (_hero.GetNewPlayerGiftBox() is { } box)
            Assert.NotNull(_hero.Buy(box));
        Assert.All(layers.Split(' '), layer => Assert.Null(_hero.GetLayerOffer(uint.Parse(layer))));
    }

    [Fact]
    public void Only_the_first_victory_on_the_fourth_layer_brings_a_box_for_new_heroes()
    {
        _hero._uMaxMapLevel.data = 4;
        _hero.FindFirstOffer(3);
        Assert.Null(_hero.FoundOffer);
        _hero.FindFirstOffer(4);
        var box = _hero.FoundOffer!;
        Assert.Equal(box, _hero.GetLayerOffer(4)); // offered on the layer as well
        // Once he has seen the box, a victory no longer brings it, but the layer goes on offering
        // it.
        _hero.MarkOfferSeen(box);
        _hero.FindFirstOffer(4);
        Assert.Equal((null, box), (_hero.FoundOffer, _hero.GetLayerOffer(4)));
    }

    /// <summary>The first list has the expected size at the start of each day, the second the number of boxes that the hero takes on it.</summary>
    [Fact]
    public void A_daily_box_grows_while_the_hero_takes_it_and_shrinks_again()
    {
        GiftBoxData[] sizes = [.. _game.Data._arrGiftBoxData.Where(static box => box._uBuyCycle > 0).OrderBy(static box => box._uGiftLevel)];
        _hero._uMaxMapLevel.data = 30;
        uint day = Noon, before = 0;
        // The size rises by one after a day with a purchase, however many boxes he takes, up to 3,
        // and falls by one after a day without, down to 1. Select is lazy, so the days pass one by
        // one as the comparison reads the sizes.
        Assert.Equal([1u, 1, 2, 3, 3, 3, 2, 1], ((int[])[0, 1, 3, 3, 3, 0, 0, 0]).Select(Begin));

        uint Begin(int takes)
        {
            _game.SetServerTime(day += Day);
            _hero.UpdateTimeEvent();
            uint size = _hero.GetCurGiftBoxGroupLevel(sizes[0]);
            // Besides the box of the current size, the next smaller one can be bought, unless the
            // size has just shrunk. On the third day it goes from 1 to 2 and both are open; on the
            // seventh it falls from 3 to 2 and only 2 is.
            Assert.Equal(sizes.Where(box => box._uGiftLevel == size || box._uGiftLevel + 1 == size && size >= before), sizes.Where(box => _hero.WhyNotBuy(box) is null));
            before = size;
            foreach (var box in sizes.Where(box => box._uGiftLevel >= size).Take(takes))
                Assert.NotNull(_hero.Buy(box));
            return size;
        }
    }

    [Fact]
    public void A_clock_that_was_ahead_for_a_moment_does_not_change_the_size_of_a_daily_box()
    {
        var smallest = _game.Data._arrGiftBoxData.Find(static box => box is { _uBuyCycle: > 0, _uGiftLevel: 1 })!;
        _hero._uMaxMapLevel.data = 30;
        Assert.Equal([1u, 1, 1, 2], ((uint[])[1000, 1, 2, 3]).Select(Begin));

        uint Begin(uint day)
        {
            _game.SetServerTime(Noon + day * Day);
            _hero.UpdateTimeEvent();
            uint size = _hero.GetCurGiftBoxGroupLevel(smallest);
            // Without a purchase on day 1, only the one on day 1000 could make the box grow on day
            // 2, and it must not. The purchase on day 2 counts and gives size 2 on day 3.
            if (day != 1)
                Assert.NotNull(_hero.Buy(smallest));
            return size;
        }
    }

    [Fact]
    public void A_pet_is_given_once_for_patience_or_for_depth()
    {
        _hero._createTime.data = Noon;
        _hero._uMaxMapLevel.data = 119;
        var pet = _hero.PetReward!;
        Assert.Equal((3 * Day, pet, null, false), (_hero.PetRewardWait, _hero.TownPetGift, _hero.TownOffer, _hero.TakePetReward()));
        _game.SetServerTime(Noon + 3 * Day - 60);
        Assert.InRange(_hero.PetRewardWait, 1u, 60u);
        // Layer 120 ends the wait at once, though up to a minute of the three days is left.
        _hero._uMaxMapLevel.data = 120;
        Assert.Equal((0u, true, false, null), (_hero.PetRewardWait, _hero.TakePetReward(), _hero.TakePetReward(), _hero.PetReward));
        Assert.True(_hero.HasPetType(pet._id));
    }

    [Fact]
    public void Offers_and_questions_wait_for_a_quiet_moment_and_come_only_once()
    {
        _game.Begin();
        PlayUntil(() => _game.Windows.Of<uiHome>().Loaded);
        (_hero._uLearnFlag, _hero._uMaxMapLevel.data) = (ulong.MaxValue, 60);
        _game.Windows.Of<uiHome>().Enter();
        // A pet, a piece of news and the offer for layer 60 now all wait to be shown, and the
        // question from AskQuit must hold them back.
        _hero.OnGetPet(1000000);
        _game.Data._ListAnnounce.Add(new(1, "News", "", _uCnt: 0, _nStartMapLevel: 0, _nEndMapLevel: int.MaxValue, _uStartTime: 0, _uEndTime: uint.MaxValue));
        _game.AskQuit();
        Wait(10);
        Assert.False(_game.Windows.IsOpen<uiOffsale>()); // the player is still being asked something

        _game.Windows.Of<uiTip>().Close();
        Assert.True(OfferOpens("Toastfox"));
        Assert.False(OfferOpens("") || _game.Windows.IsOpen<uiAnnounce>()); // after a present, nothing else opens
        // No second offer opens during the same visit, so he has to go out and come back before
        // the next.
        ComeHome();
        Assert.True(OfferOpens("Halfway to somewhere"));
        Assert.False(OfferOpens("") || _game.Windows.IsOpen<uiAnnounce>()); // the server's news wait on the notice board
        _game.Windows.Show<uiBoard>();
        Wait(0);
        Assert.True(_game.Windows.IsOpen<uiAnnounce>());
        _game.Windows.CloseDialogs();
        _game.EnterGame(8);
        _hero._uLimitOffsaleFlag.data = 1;
        _hero.FindOfferInChest();
        Assert.False(OfferOpens("")); // nothing opens on a layer, because the player needs his clicks there
        _game.LeaveGame(bDead: false);
        var heard = new HashSet<string>();
        _game.Sound.Played += (_, sound) => heard.Add(sound);
        Assert.True(OfferOpens("Halfway to somewhere") && heard.Contains("getcoin")); // the coin is heard because the offer was found in a chest
        ComeHome();
        Assert.False(OfferOpens("Halfway to somewhere"));

        BeSlow();
        _game.Settings.Quality = Quality.Good;
        ComeHome();
        Wait(3);
        Assert.False(_game.Windows.IsOpen<uiTip>()); // the player has already lowered the quality
        BeSlow();
        ComeHome();
        Wait(3);
        Assert.Contains(_game.Windows.Of<uiTip>().Root.VisibleParts(), static widget => widget.Text.Contains("runs slowly"));
        _game.Windows.Of<uiTip>().Close();
        ComeHome();
        Wait(3);
        Assert.False(_game.Windows.IsOpen<uiTip>()); // the game asks only once
        var next = new Player();
        next.Create(null);
        (next._sName, next._uLearnFlag, next._uMaxMapLevel.data) = ("Bo", ulong.MaxValue, 60);
        Assert.True(_game.SwitchHero(new() { Hero = next }, "next") && OfferOpens("Halfway to somewhere")); // another hero has not seen the offer yet

        void BeSlow()
        {
            // 400 frames of 0.05 seconds stand for 20 seconds at 20 frames a second, without any
            // real waiting.
            for (int i = 0; i < 400; i++)
                _game.FrameRate.Count(.05f, onLayer: true);
        }

        void ComeHome()
        {
            _game.EnterGame(8);
            Wait(1);
            _game.LeaveGame(bDead: false);
            // Whatever waits in Newcomers could be shown first and hold back the offer that the
            // test expects.
            _hero.Newcomers.Clear();
        }
    }

    [Fact]
    public void Each_week_the_server_presents_another_pet_ride_or_skin()
    {
        uint now = Noon;
        // The clock reads now at each call, so the loop moves the server a week ahead by adding to
        // it.
        using var server = new GameServer(new(_game.Assets)) { Clock = () => DateTimeOffset.FromUnixTimeSeconds(now) };
        _game.Connect(server);
        _hero._uMaxMapLevel.data = 500;
        var kinds = new HashSet<ActorKind>();
        for (int week = 0; week < 4; week++, now += 7 * Day)
        {
            // Emptied first, or PlayUntil would be content with last week's answer.
            _game.Data._showcases = [];
            _game.Network!.RequestShowcases();
            PlayUntil(() => _game.Data._showcases.Length > 0);
            var show = _hero.NextShowcase!;
            kinds.Add(show.Kind);
            Assert.All(Enumerable.Range(0, show.Texts.Length), line => Assert.Matches("[a-z]", show.Text(line)));
            _game.Windows.Of<uiNewActor>().SetActor(show);
            Assert.Null(_hero.NextShowcase);
            _game.Windows.Of<uiNewActor>().Close();
        }
        Assert.Equal(3, kinds.Count);
    }

    /// <summary>Returns true if an offer with this text opens soon, and closes it.</summary>
    bool OfferOpens(string name)
    {
        Wait(3);
        var window = _game.Windows.Of<uiOffsale>();
        bool came = _game.Windows.IsOpen<uiOffsale>() && window.Root.VisibleParts().Any(widget => widget.Text.Contains(name));
        // Closed whatever it shows, so that the next call can't take this window for a new one.
        window.Close();
        return came;
    }
}
