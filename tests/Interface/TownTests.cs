/*
 * Drives the town with a hero who has just come home: a test puts the hero, the clock or a window
 * into some state, lets frames run, and then reads the visible widgets or the hero's data. xUnit
 * creates a new instance for each test, so the constructor's way from the title into the town runs
 * before each of them. Tests that change the hero's fields call Refresh, so that the windows learn
 * of it before they are read. TapHero goes through the pointer, so masks and blocked input count,
 * while other tests click a widget directly. Dots, FollowDot and the set of followed dots together
 * walk from one mark to the next.
 */
using System.Numerics;

namespace Gloamhold.Tests;

/// <summary>The town: its houses and signs, and the marks that point to something new.</summary>
[Collection("game")]
public sealed class TownTests : GameTests
{
    /// <summary>
    /// Shared by the whole recursion of FollowDot: a dot is followed once, so windows that lead
    /// back to each other can't make it run forever.
    /// </summary>
    readonly HashSet<Widget> _followedDots = [];
    readonly uiHome _home;

    /// <summary>
    /// The order matters: the hero must exist before the game begins, the town's window must have
    /// loaded before it can be entered, and a test may only start once the title is gone.
    /// </summary>
    public TownTests()
    {
        _game.BeginAtOnce()._sName = "Add";
        _game.Begin();
        // A fixed clock keeps what depends on the date the same in each run, such as the event
        // that is named over the town.
        _game.SetServerTime((uint)new DateTimeOffset(2026, 12, 24, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds());
        _home = _game.Windows.Of<uiHome>();
        PlayUntil(() => _home.Loaded);
        _home.Enter();
        PlayUntil(() => !_game.IsAtTitle);
    }

    [Fact]
    public void Clicks_are_ignored_while_a_mask_hides_the_town()
    {
        Wait(2);
        _game.Windows.ShowMask();
        TapHero();
        Press(Key.Back); // would ask whether to quit the game
        _game.Windows.ShowMaskFadeOut();
        Wait(.2f); // the mask still hides most of the town
        TapHero();
        // The mask itself doesn't count as a dialog, so a dialog here could only come from the
        // input above.
        Assert.False(_game.Windows.HasDialog());
        Wait(.3f); // the town is visible through the mask
        // About half a second of the fade has passed by now. The same tap works here, which shows
        // that the earlier ones were stopped by the mask and didn't just miss the button.
        TapHero();
        Assert.True(_game.Windows.HasDialog());
    }

    /// <summary>The player may still be tapping his skills when the hero comes home from a fight.</summary>
    [Fact]
    public void A_window_that_opens_behind_a_mask_ignores_clicks_until_it_could_be_read()
    {
        _game.Windows.ShowMaskFadeOut();
        Tab[] pages = [.. _game.Windows.Show<uiArena>().Root.Buttons().OfType<Tab>()];
        // The delay is measured from the moment when nothing covers the window any more. A tap .2
        // s later is dropped and the first page stays on; the next one, more than .7 s after that
        // moment, turns the page.
        PlayUntil(() => !_game.Windows.IsCovered);
        Wait(.2f);
        Tap(pages[1]);
        Assert.True(pages[0].On);
        Wait(.5f);
        Tap(pages[1]);
        Assert.True(pages[1].On);
    }

    [Fact]
    public void The_pet_den_has_its_sign_once_the_hero_has_a_pet()
    {
        // The first look, without a pet, shows that the sign comes with the pet and wasn't there
        // from the start.
        Refresh();
        Assert.False(HasSign());
        _game.GetPlayer()!.OnGetPet(1000000);
        Refresh();
        Assert.True(HasSign());

        bool HasSign() => _home.Root.VisibleParts().Any(static part => part.TextId == "@petDen");
    }

    /// <summary>The sign that the game waits comes later than most answers, but clicks are blocked from the start.</summary>
    [Fact]
    public void Nothing_can_be_touched_before_an_answer_has_come()
    {
        Wait(2);
        _game.Windows.ShowWaitingWnd(true);
        TapHero();
        // The block has no dialog of its own that would count here, so the tap at the hero is what
        // this checks.
        Assert.False(_game.Windows.HasDialog());
        _game.Windows.ShowWaitingWnd(false);
        Wait(.3f); // earlier clicks are ignored, because they were meant for what was there before
        TapHero();
        Assert.True(_game.Windows.HasDialog());
    }

    /// <summary>A dot promises something free. A click on it must lead to the next dot, or to the button that gives it.</summary>
    [Fact]
    public void Each_dot_leads_on()
    {
        var hero = SampleHero.Enter(_game);
        SampleHero.FillBag(hero, _game.Data);
        hero.SetMaxMapLev(120);
        hero._uLeaveAttrPoints.data = 3;
        Refresh();
        var dots = Dots(_home.Root);
        // Without the lower bound the loop would also pass with no dots at all; the upper bound
        // notices a town that marks nearly everything.
        Assert.InRange(dots.Length, 5, 8);
        // The array was taken before the first click. A dot that has gone in the meantime is
        // harmless, because FollowDot returns at once for a dot that isn't shown.
        foreach (var dot in dots)
            FollowDot(dot, _home.Root);
    }

    /// <summary>The goods of a shop may change when it opens, so the dot doesn't depend on them.</summary>
    [Fact]
    public void The_shop_is_marked_for_a_free_refresh_until_the_player_has_seen_it()
    {
        var (hero, dot) = (_game.GetPlayer()!, _home.Root["Town/Square/Shop/new"]);
        Refresh();
        Assert.False(dot.Active);
        hero._nFreeShopFreetime.data = 1;
        Refresh();
        Assert.True(dot.Active);
        // The free refresh is still unused, so it is the visit alone that removes the dot.
        hero.HasSeenGemShop = true;
        Refresh();
        Assert.False(dot.Active);
    }

    /// <summary>Each miner costs more than the one before.</summary>
    [Fact]
    public void Each_quick_click_hires_a_miner()
    {
        var hero = _game.GetPlayer()!;
        hero.OwnMine(9, (uint)eMineType.eMineGold);
        // Enough gold for four rising prices, so that a missing miner can only mean a lost click.
        hero.AddMoney(10_000);
        var office = _game.Windows.Show<uiMine>();
        Wait(.5f);
        _game.Input.Pointer = office.Root.Buttons().First(static button => button.Name == "Hire").Box.Centre;
        // Each click takes .14 s, half of it down and half up, so the four are over in about .56
        // s. The pointer stays on the button, and none of them may be dropped for coming too soon
        // after the last.
        for (int click = 0; click < 4; click++)
            foreach (bool down in (bool[])[true, false])
            {
                _game.Input.Down = down;
                Wait(.07f);
            }
        Assert.Equal(4u, hero.GetEmpolyWorkerTotal());
    }

    [Fact]
    public void What_miners_dig_while_a_window_is_open_is_shown_after_it_closes()
    {
        var hero = _game.GetPlayer()!;
        hero.OwnMine(9, (uint)eMineType.eMineGold);
        hero.BuyMineWorker(bOnekey: true);
        hero.AssignMineWorker((uint)eMineType.eMineGold);
        Wait(.1f);
        // Listening starts and the gold is read after the miners have been paid, so the later
        // difference holds just what they dig.
        var told = new List<(uint, long)>();
        _game.Rewarded += (thing, count) => told.Add((thing, count));
        long gold = hero.GetMoney();
        _game.Windows.Show<uiBackPackage>();
        // The yield follows the server's clock, so ten hours of digging need no ten hours of
        // frames.
        _game.SetServerTime(_game.GetServerTime() + 10 * Calendar.Hour);
        Wait(.1f);
        // The gold is already the hero's while the window is open; only the announcement waits.
        Assert.Equal((true, 0), (hero.GetMoney() > gold, told.Count));
        _game.Windows.Of<uiBackPackage>().Close();
        Wait(.2f);
        // One announcement with the whole sum is expected, not one for each time the miners
        // delivered.
        Assert.Equal([(Resource.Gold, hero.GetMoney() - gold)], told);
        Assert.Contains(_game.Canvas.Children, static child => child.Name == "prize");
    }

    [Fact]
    public void A_message_says_that_a_thing_waits_until_there_is_room()
    {
        const uint Ruby = 301001, Blade = 111001;
        var hero = _game.GetPlayer()!;
        var blade = hero.GetEquipPackage().GetItemByIdx((int)UIEquipmentType.eEquipWeapon)!;
        (blade._uGemSlotCnt, blade._arrGem[0]) = (1, Ruby);
        // CreateNewItem returns null once nothing more fits, so this fills the bag to the last
        // slot.
        while (hero.GetItemPackage().CreateNewItem(Blade, 1, out _) is not null)
        {
        }
        // Taking the jewel out succeeds even with a full bag. The jewel isn't lost but waits, and
        // the message is formatted with 1 for this single Ruby.
        Assert.True(hero.TakeOutJewel(blade, 0));
        Refresh();
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), widget => widget.Text == _game.Texts.Format("@mustWait", 1));
    }

    [Fact]
    public void The_town_shows_at_once_which_pet_follows_the_hero()
    {
        var (hero, town) = (_game.GetPlayer()!, _game.Title!.Town);
        hero.SetMaxMapLev(60);
        hero.TakeRewardsOfDepth(fallen: false);
        var den = _game.Windows.Show<uiPet>().Root;
        Refresh();
        Assert.Equal("toastfox", Follower()); // the hero's first pet, which he got at home
        // Kept while the first pet follows, so that using it later has to bring that pet back
        // without a click in the den.
        hero.KeepSnapshot(0);
        den.VisibleParts().OfType<Slot>().ElementAt(1).Click();
        Refresh();
        // Single also fails if several enabled buttons offer this, so just one pet can be told to
        // follow at this moment.
        den.VisibleParts().OfType<Button>().Single(static button => button is { Enabled: true, Children: [Widget { Text: "Follow" }] }).Click();
        Refresh();
        Assert.Equal("inkowl", Follower());
        Assert.True(town.Node["toastfox"].Active); // the first pet is back at the den

        Assert.True(hero.UseSnapshot(0, out _));
        Refresh();
        Assert.Equal("toastfox", Follower());

        // Single makes sure that exactly one pet stands at the hero's side; a former follower that
        // was left there would throw.
        string Follower() => town.Node["pet"].Children.Single().Name;
    }

    [Fact]
    public void The_dock_gets_more_buttons_with_depth_and_the_signpost_is_marked_only_for_its_own_news()
    {
        const uint Monday = 1_800_255_600; // a day in January without any event
        _game.SetServerTime(Monday);
        // Replaces the hero of the constructor by a new one without any depth, because the count
        // of places has to start from the beginning.
        _game.Data.Hero = new();
        _game.Data.Hero.Create(null);
        Refresh();
        Assert.Equal(1, Places());
        var hero = _game.Data.Hero;
        hero.SetMaxMapLev(9);
        Refresh();
        Assert.Equal(3, Places());

        hero.SetMaxMapLev(60);
        hero._createTime.data = 0; // the hero's first days, with their gifts, are over
        // TakeNotice returns an empty list when no notice is left. Unread notices would put a dot
        // on the signpost and spoil the checks below.
        while (hero.TakeNotice().Count > 0) { }
        hero.UpdateTimeEvent(); // makes the daily meal due now, not a moment later
        hero.TakeMeal();
        hero.HasSeenWheel = hero.HasSeenSummons = true; // prevents the mark that a film would put on the booth
        hero.SendMail(_eLocalMailID.Energy, title: 981005, content: 981006, new CItemInfo(Resource.Gems, 6));
        Refresh();
        Assert.Equal(4, Places());
        // The order counts: the login reward is announced before the mail. Both are news of the
        // town and must not mark the signpost.
        Assert.Equal([typeof(uiLoginReward), typeof(uiMail)], uiHome.AnnouncedWindows.SkipLast(1));
        // Makes the notices unread again. The dot then wins over the other mark: as soon as they
        // are read, the mark for new places appears, though nothing else has changed.
        hero._uNoticeVersion.data = 0;
        Refresh();
        Assert.Equal((true, false), Marks());
        while (hero.TakeNotice().Count > 0) { }
        Refresh();
        Assert.Equal((false, true), Marks()); // cards and the wheel are new here
        // Opening a window once is enough for it to count as seen, so after this round through the
        // open doors the signpost has nothing left to announce.
        foreach (var way in uiWhereTo.LinkedWindows.Where(static way => new Door(way).IsOpen))
        {
            _game.Windows.Show(way);
            _game.Windows.Of(way).Close();
        }
        Refresh();
        Assert.Equal((false, false), Marks());

        // Counts the active places only, since the others stay in the tree. Marks gives two false
        // values both for a signpost without marks and for a town without a signpost.
        int Places() => _home.Root["Town/Dock/places"].Children.Count(static place => place.Active);
        (bool Dot, bool New) Marks() => _game.Windows.ButtonTo(typeof(uiWhereTo), _home) is { } signpost ? (signpost["new"].Active, signpost["fresh"].Active) : default;
    }

    /// <summary>The close button of a window lies over a button of the town, which a double-click must not hit.</summary>
    [Fact]
    public void A_double_click_that_closes_a_window_opens_no_other()
    {
        var hero = _game.GetPlayer()!;
        hero.SetMaxMapLev(60);
        hero.SendMail(_eLocalMailID.Energy, title: 981005, content: 981006, new CItemInfo(Resource.Gems, 6));
        var window = _game.Windows.Show<uiLoginReward>();
        Assert.True(hero.TakeSignInGift());
        _game.Windows.Of<uiVipUpgrade>().Close(); // the gift has raised the hero's VIP level
        // Gives the window time to accept clicks again, after the one above it has closed.
        Wait(1);
        _game.Input.Pointer = window.Root.Buttons().First(static button => button.Skin == "x").Box.Centre;
        // Two clicks of .1 s each at the same point: the first closes the window, and the second
        // falls on whatever lies there now.
        foreach (bool down in (bool[])[true, false, true, false])
        {
            _game.Input.Down = down;
            Wait(.05f);
        }
        // Proves the premise: a button of the town really lies under the pointer. Otherwise the
        // last check would pass without having tested anything.
        Assert.Contains(_home.Root.Buttons(), button => button.Box.Has(_game.Input.Pointer));
        Assert.False(_game.Windows.HasDialog());
    }

    [Fact]
    public void Quick_clicks_that_claim_rewards_do_not_close_their_list_until_the_player_pauses()
    {
        var hero = _game.GetPlayer()!;
        hero.SetMaxMapLev(60);
        hero.GetExploreTask().CheckUpdate();
        // Fulfils the tasks of each kind, so that there are enough rewards for five clicks in a
        // row.
        foreach (var kind in Enum.GetValues<_eExploreTaskType>())
            hero.GetExploreTask().AddTaskVal(kind, 10_000);
        var pass = _game.Windows.Show<uiExplore>();
        Wait(.5f);
        _game.Input.Pointer = pass.Root.Buttons().First(static button => button.Skin == "gold").Box.Centre;
        for (int click = 0; click < 5; click++)
        {
            // Repeats the click where the pointer already is. From the second click on the list of
            // rewards is open, and a click could close it instead of claiming more.
            Tap();
            Assert.True(_game.Windows.IsOpen<uiGetTips>());
            Wait(.2f);
        }
        // Together with the last .2 s of the loop this makes a pause of half a second, after which
        // the same click is taken as meant for the list.
        Wait(.3f);
        Tap();
        Assert.False(_game.Windows.IsOpen<uiGetTips>());
    }

    [Fact]
    public void Another_hero_begins_in_the_square_wherever_the_last_one_stood()
    {
        _game.GetPlayer()!.SetMaxMapLev(60);
        Refresh();
        _home.Root.Buttons().First(static button => button.Name == "Games").Click();
        // Waits for the end of the leap as well as for the place, so that the switch happens while
        // the hero stands still, away from the square.
        PlayUntil(() => _game.Title!.Town is { AtGames: true, IsLeaping: false });
        var other = new Player();
        other.Create(null);
        Assert.True(_game.SwitchHero(new() { Hero = other }, Guid.NewGuid().ToString("n")));
        PlayUntil(() => _game.Title!.Town is { AtGames: false, IsLeaping: false });
        Assert.True(_home.Root["Town/Square"].Active);
    }

    /// <summary>Celebrates the fall of the mountain while the sealed land is open, because then the signs are closest to each other.</summary>
    [Fact]
    public void A_tap_on_a_sign_hits_the_house_that_it_names()
    {
        _game.GetPlayer()!.SetMaxMapLev(60);
        // The sample prepares the attack on the mountain, and closing its window leaves that state
        // in the game. The sealed land is opened in the same way below.
        WindowSamples.Show("uiMonsterAttack").Close();
        // One second after the end of the attack, when its celebration begins.
        _game.SetServerTime(_game.Data._monsterAttack!.EndTime + 1);
        WindowSamples.Show("uiSealedLand-altars").Close();
        Refresh();
        _home.Root.Buttons().First(static button => button.Name == "Games").Click();
        Wait(2);
        Widget[] signs = [.. _home.Root.VisibleParts().Where(static part => part is { Skin: "pill-dark", ParentWidget: Button })];
        // Assert.All passes for an empty list, so a changed skin would otherwise go unnoticed.
        Assert.True(signs.Length >= 5);
        // Asks which widget a tap in the middle of the sign would reach. It must be the button
        // that holds the sign, and not a neighbour that lies over it.
        Assert.All(signs, sign => Assert.Same(sign.ParentWidget, _game.Canvas.WidgetAt(sign.Box.Centre)));
    }

    /// <summary>
    /// Each pair is a point on the canvas at which a guard stands. If there is no button at that
    /// point, the cast or the click throws and the test fails.
    /// </summary>
    [Theory]
    [InlineData(310, 832)]
    [InlineData(485, 865)]
    public void A_tap_on_a_guard_of_the_mountain_opens_the_window_to_fight_it(float x, float y)
    {
        _game.GetPlayer()!.SetMaxMapLev(60);
        WindowSamples.Show("uiMonsterAttack").Close();
        Refresh();
        _home.Root.Buttons().First(static button => button.Name == "Games").Click();
        Wait(2);
        ((Button)_game.Canvas.WidgetAt(new(x, y))!).Click();
        Assert.True(_game.Windows.IsOpen<uiMonsterAttack>());
    }

    [Fact]
    public void The_noises_of_the_mountain_stop_during_a_fight()
    {
        var heard = new HashSet<string>();
        _game.GetPlayer()!.SetMaxMapLev(60);
        WindowSamples.Show("uiMonsterAttack").Close();
        Refresh();
        _home.Root.Buttons().First(static button => button.Name == "Games").Click();
        _game.Sound.Played += (_, sound) => heard.Add(sound);
        Wait(4);
        // The noise must be heard before the fight, or its absence during the fight would prove
        // nothing.
        Assert.Contains("mountain-breaks", heard);
        _game.Train();
        // Cleared after the fight has begun, so that noises from before don't count.
        heard.Clear();
        while (_game.Fight is { Enabled: true })
            Wait(0);
        Assert.DoesNotContain("mountain-breaks", heard);
    }

    [Fact]
    public void The_stars_of_a_race_make_no_sound_after_its_result_is_closed()
    {
        var heard = new HashSet<string>();
        var result = WindowSamples.Show("uiRaceResult");
        // Lets the result begin its show. The listener comes afterwards, so stars that have
        // sounded already don't count, and the four seconds after closing leave time for those
        // still planned.
        Wait(.3f);
        _game.Sound.Played += (_, sound) => heard.Add(sound);
        result.Close();
        Wait(4);
        Assert.DoesNotContain(heard, static sound => sound is "racestar" or "levelupgrade");
    }

    /// <summary>Layers, fights and the town are far apart in the world, so the place of the listener has to follow the hero.</summary>
    [Fact]
    public void A_sound_beside_the_hero_has_full_volume_and_comes_from_the_side_where_it_is_seen()
    {
        var (hero, town) = (_game.GetPlayer()!, _game.Title!.Town);
        hero.SetMaxMapLev(60);
        _game.EnterGame(12);
        Wait(2);
        AssertHeard();
        _game.Run!.Map.OnEnter(hero, FindReachableFoe(), bRealEnter: false);
        Wait(.5f);
        AssertHeard();
        _game.LeaveGame(bDead: false);
        Wait(1);
        AssertHeard();
        _home.Root.Buttons().First(static button => button.Name == "Games").Click();
        PlayUntil(() => town is { AtGames: true, IsLeaping: false });
        AssertHeard();

        void AssertHeard()
        {
            var (eye, at) = (HeadBars.WorldCameraOf(_game.Scene)!, hero.GetPosition());
            // Finds the step of 3 units that leads to the right on the screen. If a point at a
            // greater X appears further left, the camera looks from the other side and the step is
            // -3: for a hero at X = 10, the sound on his left is then at 13 and the one on his
            // right at 7.
            var way = new Vector3(eye.ToScreen(at + Vector3.UnitX).X > eye.ToScreen(at).X ? 3 : -3, 0, 0);
            var (near, left) = _game.Sound.GetVolumeAndPan(at - way);
            float right = _game.Sound.GetVolumeAndPan(at + way).Pan;
            // A negative pan is left and a positive one right. The path of the camera in the
            // message tells which of the four places failed.
            Assert.True(near == 1 && left < 0 && right > 0, $"{eye.Node.Path}: {near} {left} {right}");
        }
    }

    [Fact]
    public void A_click_on_a_closed_house_says_when_it_opens()
    {
        ((Button)_home.Root["Town/Square/Smithy"]).Click();
        Wait();
        Assert.False(_game.Windows.HasDialog());
        // The hero of the constructor hasn't reached layer 3. The text is compared literally, so
        // the test needs the English texts.
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), static line => line.Text == "Opens at layer 3.");
    }

    [Fact]
    public void A_sweep_begins_on_the_layer_that_the_player_has_chosen()
    {
        var hero = _game.GetPlayer()!;
        hero.SetMaxMapLev(99);
        var way = _game.Windows.Show<uiSelectLevel>().Root;
        Click(way, "sweep");
        Assert.False(_game.Data._useRaidTicket); // sweeps are available from layer 100 on
        hero.SetMaxMapLev(100);
        Refresh();
        Click(way, "sweep");
        Click(way, "energy", "green");
        var sweep = _game.Windows.Of<uiSweep>().Root;
        // The window offers ten rounds at first, and one click on minus leaves nine. Each round
        // costs one energy, hence the 9 in both values below.
        Click(sweep, "minus");
        long energy = hero.GetEnergy();
        Click(sweep, "energy", "green");
        Assert.Equal((true, 100u, 9u, energy - 9), (hero.Sweep.IsRunning, hero.Sweep.Layer, hero.Sweep.Rounds, hero.GetEnergy()));

        _game.Windows.CloseDialogs();
        // While a sweep runs, a request for the choice of layers has to bring up the sweep
        // instead.
        _game.Windows.Show<uiSelectLevel>();
        Assert.IsType<uiSweep>(_game.Windows.Dialog);

        // Finds a button by an icon anywhere inside it. The skin is needed where several buttons
        // carry the same icon, and a button that is missing throws.
        void Click(Widget window, string icon, string? skin = null)
        {
            window.VisibleParts().OfType<Button>().First(button => (skin is null || button.Skin == skin) && button.VisibleParts().Any(part => part.Icon == icon)).Click();
            Refresh();
        }
    }

    /// <summary>Bark gear is found from layer 60 on, and a stop leads to the hero's deepest layer at most.</summary>
    [Theory, InlineData(55u, true), InlineData(59u, false), InlineData(60u, true)]
    public void A_stop_on_the_way_down_promises_only_gear_of_its_layers(uint deepest, bool told)
    {
        _game.GetPlayer()!.SetMaxMapLev(deepest);
        Assert.Equal(told, _game.Windows.Show<uiSelectLevel>().Root.VisibleParts().Any(static part => part.Text.StartsWith("Bark gear")));
    }

    /// <summary>A stop leads to its last layer: the way to layer 19 begins at layer 15, unless the hero has just reached layer 19.</summary>
    [Theory, InlineData(52u, 4u, 1u), InlineData(22u, 19u, 15u), InlineData(19u, 19u, 19u)]
    public void The_mission_of_a_vein_leads_to_the_stops_before_it(uint deepest, uint layer, uint stop)
    {
        _game.GetPlayer()!.SetMaxMapLev(deepest);
        // Builds a link as missions use it, such as eDialogSelectLevelType&Layer&19. In that case
        // a hero who has been at layer 22 must be offered layer 15.
        _game.Windows.Follow($"{eUIGameWndType.eDialogSelectLevelType}&Layer&{layer}");
        Refresh();
        Assert.Contains(_game.Windows.Of<uiSelectLevel>().Root.VisibleParts(), part => part.Text == $"Layer {stop}");
    }

    [Fact]
    public void The_player_is_told_when_a_full_bag_ends_a_sweep()
    {
        var hero = _game.GetPlayer()!;
        hero.SetMaxMapLev(GameSwitch._raidLayer);
        _game.AsOnLayer(() =>
        {
            // Leaves one slot free, so that it is the loot of the sweep which fills the bag.
            while (hero.GetItemPackage().GetEmptySlotAmount() > 1)
                hero.GetItemPackage().CreateNewItem(102001, 1, out _);
        });
        Assert.True(hero.Sweep.Begin(GameSwitch._raidLayer, 1));
        // Moves the clock by the time of one round, which is all that this sweep has.
        _game.SetServerTime(_game.GetServerTime() + GameSwitch._raidTime);
        hero.Sweep.CollectDoneRounds();
        Refresh();
        Assert.True(hero.Sweep.IsOver);
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), static line => line.Text == "Bag full. The sweep stops here.");
    }

    /// <summary>The game can't count the seconds while the machine sleeps or another hero plays.</summary>
    [Fact]
    public void The_town_soon_knows_that_a_sweep_is_over()
    {
        var hero = _game.GetPlayer()!;
        hero.SetMaxMapLev(GameSwitch._raidLayer);
        Assert.True(hero.Sweep.Begin(1, 1));
        Refresh();
        _game.SetServerTime(_game.GetServerTime() + GameSwitch._raidTime);
        // Nothing collects the round by hand here; the town has to notice by itself, within three
        // seconds, that the clock has moved on.
        Wait(3);
        Assert.True(hero.Sweep.IsOver);
    }

    [Fact]
    public void A_notice_is_read_once_and_the_next_hangs_deeper()
    {
        var hero = _game.GetPlayer()!;
        hero.SetMaxMapLev(5);
        long gems = hero.GetGem();
        var board = _game.Data._arrNotice;
        for (int read = 0; read < 2; read++)
            Assert.Equal(board[read]._gifts, hero.TakeNotice());
        // The third notice hangs deeper than layer 5, so there is nothing to take until the hero
        // reaches layer 6.
        Assert.Empty(hero.TakeNotice());
        // The gifts of the first two notices hold 20 gems together, and the third attempt added
        // none.
        Assert.Equal(gems + 20, hero.GetGem());
        hero.SetMaxMapLev(6);
        Assert.Equal(board[2], hero.Notice);
    }

    [Fact]
    public void The_current_event_is_named_over_the_town_and_a_click_opens_it()
    {
        _game.GetPlayer()!.SetMaxMapLev(2); // so early that the town has no signpost
        Refresh();
        // The text itself takes no clicks, so its parent's handler is called. Single also checks
        // that the event is named just once.
        _home.Root.VisibleParts().Single(static text => text.Text == "Candles for the king's cake").ParentWidget!.Clicked!();
        Refresh();
        Assert.Contains(_game.Windows.Of<uiEvent>().Root.VisibleParts(), static text => text.Text.StartsWith("600 candles", StringComparison.Ordinal));
    }

    /// <summary>
    /// Clicks what the dot sits on, checks that this leads on, follows the dots found there, and
    /// then closes what it has opened, so that the caller finds its place unchanged for the next
    /// dot.
    /// </summary>
    void FollowDot(Widget dot, Widget place)
    {
        var door = dot;
        // Climbs from the dot to the nearest ancestor that can be clicked. A Toggle counts even
        // without a handler.
        while (door.Clicked is null && door is not Toggle)
            door = door.ParentWidget ?? throw new InvalidOperationException($"{dot.Path} is on nothing that can be clicked.");
        // Add must come last: a dot that is skipped because it is hidden or its page is open isn't
        // recorded, and can still be followed when it is met again.
        if (!dot.Shown || door is Tab { On: true } or Slot || !_followedDots.Add(dot))
            return; // the dot is gone, its page is open, or the test has followed it before
        var open = _game.Windows.Open.ToArray();
        var known = Dots(place);
        if (door is Button button)
            button.Click();
        else
            door.Clicked!();
        Refresh();
        // The topmost dialog is where the click has led. Without one the click has stayed in the
        // same place, for example by turning a page.
        var there = _game.Windows.Open.LastOrDefault(static window => window.IsDialog)?.Root ?? place;
        // In the same place only new dots lead on: if A and B were there and the click on A
        // reveals C, just C is next. In another window each dot counts.
        var next = Dots(there).Except(there == place ? known : []).ToArray();
        // Passes if the click has used up the dot's promise, if there are further dots, or if an
        // enabled golden button or an arrow shows where to go.
        Assert.True(!dot.Active || next.Length > 0 || there.VisibleParts().Any(static widget => widget is Button { Enabled: true, Skin: "gold" } or { Icon: "arrow" }), $"{dot.Path} leads to {there.Path}, and no further.");
        foreach (var further in next)
            FollowDot(further, there);
        // Windows that were open before stay open, since the caller still works in them. The copy
        // is needed because closing changes the list.
        foreach (var window in _game.Windows.Open.Except(open).ToArray())
            window.Close();
        Refresh();
    }

    void Refresh()
    {
        _game.Windows.Changed();
        for (int frame = 0; frame < 3; frame++) // too few frames for new gifts to arrive
            _game.Frame(Frame);
    }

    static Widget[] Dots(Widget root) => [.. root.VisibleParts().Where(static widget => widget.Skin == "dot")];

    /// <summary>
    /// Moves the real pointer, and waits after pressing and after releasing so that the game sees
    /// both states. Whatever blocks the player's clicks therefore blocks this one too.
    /// </summary>
    void TapHero()
    {
        _game.Input.Pointer = _home.Root.Buttons().First(static button => button.VisibleParts().Any(static part => part.TextId == "@hero")).Box.Centre;
        foreach (bool down in new[] { true, false })
        {
            _game.Input.Down = down;
            Wait();
        }
    }
}
