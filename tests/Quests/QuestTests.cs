/*
 * Follows missions, daily tasks and achievements from the deed that counts for them to the prize,
 * and then through their saves and the window that shows them. Deeds come from real fights and map
 * blocks, from the hero's Did, or from Missions.Count, which feeds the missions directly. The
 * constructor begins a game and keeps its hero in _hero, which tests and helpers share; xUnit
 * makes a new instance for each test. GameSwitch is static and outlives that instance, so a test
 * that changes it has to restore it.
 */
using System.Text.Json.Nodes;
using static Gloamhold.eAchievementType;

namespace Gloamhold.Tests;

/// <summary>Missions, daily tasks and achievements, with the game's own tables.</summary>
[Collection("game")]
public sealed class QuestTests : GameTests
{
    const uint WayDownMission = 1, OffDutyMission = 2, GuardKind = 1, Potion = 401001;

    readonly Player _hero;
    /// <summary>
    /// Errors in the scene arrive through its Failed event, so a test has to look here to learn
    /// that a fight broke down.
    /// </summary>
    readonly List<string> _faults = [];

    public QuestTests()
    {
        _hero = _game.BeginAtOnce();
        _game.Scene.Failed += (error, _) => _faults.Add(error.ToString());
    }

    Quests.Task Missions => _hero.GetTask();

    [Fact]
    public void A_mission_goes_from_its_offer_over_real_fights_to_its_reward()
    {
        Assert.Equal([WayDownMission, 51u, 81u], Missions.Current.Select(static mission => mission.Data._id));
        Assert.False(Missions.FinishTask(WayDownMission));
        _game.EnterGame(1);
        _game.EnterNextLevel();
        _hero.GetPurse(Resource.Gold)!.Held = _hero.Mines[0].GetStoreValueMax(); // the promised gold comes even if the store is full
        var (gold, potions) = (_hero.GetMoney(), _hero.GetItemPackage().GetItemOverlayAmount(Potion, onlyOpen: false));
        ClaimInWindow();
        Assert.Equal((gold + 100, potions + 2), (_hero.GetMoney(), _hero.GetItemPackage().GetItemOverlayAmount(Potion, onlyOpen: false)));

        var duty = Missions.Current.Single(static mission => mission.Data._id == OffDutyMission);
        // Both handlers are attached after the claim has brought the mission up, so their counts
        // and its progress cover the same fights.
        int beaten = 0, fights = 0;
        _hero.Killed += foe => beaten += foe.GetMonsterData()._idView == GuardKind ? 1 : 0;
        _hero.DeedDone += (deed, _, _) => fights += deed == Deed.WonFight ? 1 : 0;
        for (int won = 1; won <= 3; won++)
        {
            WinFight();
            Assert.Equal(won, fights);
        }
        // Guards count up to the target of 5, while each foe counts once, as normal or rare. With
        // two guards among three foes the progress is 2 and the sum 3.
        Assert.Equal(((uint)Math.Min(5, beaten), 3u), (duty.Progress, Count(eATKillNormalMonsterAmount) + Count(eATKillRareMonsterAmount)));
        Assert.Empty(_faults);
    }

    [Fact]
    public void The_first_points_count_even_if_their_mission_comes_later()
    {
        const uint Growing = 51, ToThePoint = 52;
        _hero.SetMaxMapLev(1);
        // This is just enough for the next level, which fulfils the first mission before the
        // points are assigned.
        _hero.AddExp(_hero.GetNeedExp());
        Assert.True(_hero.AssignPoints((eRoleAttr.eRAStrAttrVal, 1)));
        Assert.True(Missions.FinishTask(Growing));
        Assert.True(Missions.CanFinishTask(ToThePoint));
    }

    [Fact]
    public void A_mission_waits_until_there_is_room_for_what_it_brings()
    {
        const uint Sword = 111001;
        var bag = _hero.GetItemPackage();
        bag.DelItem(Potion, int.MaxValue); // new potions must not join these
        while (bag.GetEmptySlotAmount() > 0)
            bag.CreateNewItem(Sword, 1, out _);
        // Depth 100 fulfils the mission without a step on the map, so the full bag is what stands
        // in the way.
        Missions.Count(eTaskType.eTTExploreFixMapLevel, 100, 0, reached: true);
        // The refused claim must leave the mission open, or its prize would be lost.
        Assert.Equal((false, true), (Missions.FinishTask(WayDownMission), Missions.CanFinishTask(WayDownMission)));
        bag.DelItem(Sword, 1);
        Assert.Equal((true, 2u), (Missions.FinishTask(WayDownMission), bag.GetItemOverlayAmount(Potion, onlyOpen: false)));
    }

    [Fact]
    public void Finds_on_a_layer_are_counted_by_their_kinds()
    {
        _game.EnterGame(1);
        var map = _game.Run!.Map;
        var told = new Dictionary<Deed, long>();
        _hero.DeedDone += (deed, amount, _) => told[deed] = told.GetValueOrDefault(deed) + amount;
        // ToArray lists the chests before one is opened, so a block that changes when entered
        // cannot alter the number expected.
        var chests = map.Blocks.Where(static block => block.Kind == eBlockFuncType.eBFTypeChest).ToArray();
        long gold = _hero.GetMoney();
        var purse = map.Blocks.First(static block => block.Kind == eBlockFuncType.eBFTypeMoneyBag);
        map.OnEnter(_hero, purse, bRealEnter: true);
        Assert.Equal((1L, _hero.GetMoney() - gold), (told[Deed.OpenedMoneyBag], told[Deed.FoundGold]));
        foreach (var chest in chests)
            map.OnEnter(_hero, chest, bRealEnter: false);
        Assert.Equal(chests.Length, told[Deed.OpenedChest]);
        // The test does not settle which chests lie on the layer, so the four counts are added up
        // instead of compared one by one.
        Assert.Equal((uint)chests.Length, Count(eATExploreOpenNormalChestAmount) + Count(eATExploreOpenSilverChestAmount) + Count(eATExploreOpenGoldChestAmount) + Count(eATExploreOpenGemChestAmount));
    }

    [Fact]
    public void Every_mission_can_be_done_at_its_depth()
    {
        foreach (uint race in _game.Data._dicSpecialLevelData.Keys)
            _hero.UpdateSpecialRecordInfo(new() { _id = new() { data = race }, _uBestRecord = new() { data = uint.MaxValue } });
        // The layers rise, so a mission is checked at the first of these depths where it appears:
        // one that comes up on layer 9 must be open on 9, not just on 600.
        foreach (uint layer in new uint[] { 1, 9, 30, 61, 100, 600 })
        {
            _hero.SetMaxMapLev(layer);
            Missions.OnFinishTask();
            for (bool more = true; more;)
            {
                // A finished mission may bring up another, so the rounds go on until one finishes
                // nothing.
                more = false;
                // FinishTask changes the current missions, so the loop runs over a copy.
                foreach (var mission in Missions.Current.ToArray())
                {
                    var data = mission.Data;
                    Assert.True(Tally.Of(data._type)?.IsOpen(layer) == true, $"On layer {layer} he is asked: {data.getShortDesc()}");
                    Assert.DoesNotContain('?', data.getName() + data.getShortDesc());
                    // The depth and the hero's level are marks to reach, the other kinds amounts
                    // to add; either way the full target is given at once.
                    Missions.Count(data._type, data._tagData.data, data._data1, reached: data._type is eTaskType.eTTExploreFixMapLevel or eTaskType.eTTPlayerLevel);
                    // The operator |= calls FinishTask in any case, while || would skip it after
                    // the first success.
                    more |= Missions.FinishTask(data._id);
                }
            }
        }
        Assert.Empty(Missions.Current);
        Assert.InRange(Missions.GetFinishTaskAmount(), 60u, 511u);
    }

    /// <summary>Each mission waits for the one before it, so a target that is too high would block all that follow.</summary>
    [Fact]
    public void Missions_of_a_kind_ask_for_more_each_time()
    {
        // GroupBy keeps the order of the table, so the sorted and the unsorted targets agree only
        // if they never fall. Targets of 5, 20, 10 would fail against 5, 10, 20, while equal
        // neighbours pass. The key in the text tells which group failed.
        foreach (var row in _game.Data._arrTaskData.GroupBy(static mission => (mission._line, mission._type, mission._data1)))
        {
            uint[] targets = [.. row.Select(static mission => mission._tagData.data)];
            Assert.Equal($"{row.Key}: {string.Join(' ', targets.Order())}", $"{row.Key}: {string.Join(' ', targets)}");
        }
    }

    [Fact]
    public void A_free_box_of_the_store_completes_the_mission_that_leads_there()
    {
        const uint FreeOfCharge = 218;
        _game.SetServerTime(1_800_000_000);
        _hero.SetMaxMapLev(20);
        Missions.UnpackFromJsonData(JsonNode.Parse("""["2","4294967295","1073741823","0"]""")!); // all missions up to 61 are done
        Missions.OnFinishTask();
        // C# evaluates a tuple from left to right, so the mission is asked before and after the
        // purchase.
        Assert.Equal((false, true, true), (Missions.CanFinishTask(FreeOfCharge), _game.IAPBuy("free_daily"), Missions.CanFinishTask(FreeOfCharge)));
    }

    [Fact]
    public void A_mission_that_cannot_be_ended_gives_way_to_the_next()
    {
        const uint SuitOfTwo = 35, LargerBag = 58, ThirtyBlows = 65, FiveCharms = 67, FiveUpgrades = 213, Helmet = 101101, Chest = 102101;
        _hero.SetMaxMapLev(61);
        _hero.GetReward(Helmet, 2, "test");
        Assert.False(IsKept(SuitOfTwo)); // two pieces of the same kind are no suit
        _hero.GetReward(Chest, 1, "test");
        Assert.True(IsKept(SuitOfTwo));
        // This is asserted while all four can still be done, so that their going below must come
        // from the changes in between.
        Assert.All([FiveUpgrades, LargerBag, ThirtyBlows, FiveCharms], id => Assert.True(IsKept(id)));
        foreach (var mine in _hero.Mines)
            mine.UnpackFromJsonData(JsonNode.Parse("[15,0,0,0]"));
        _hero.ExtendItempackage(bItempackage: true, CommonDefine._packageSize);
        // Slot 0 stops 4 steps below the top and the others stand at it, so four steps are left in
        // all. With a top of 20 it would stand at 16, one step short of five upgrades.
        for (uint place = 0; place < IPlayer.GearSlots; place++)
        {
            uint left = place == 0 ? 4u : 0; // fewer steps than the missions ask for
            _hero.SetEquipmentStrengthen(place, _game.Data._arrStrengthenData.Max(static step => step._uLev) - left);
            _hero.AddEquimentDemonLv(place, _game.Data._arrDemonData.Max(static step => step._uLev) - left);
        }
        Assert.All([FiveUpgrades, LargerBag, ThirtyBlows, FiveCharms], id => Assert.False(IsKept(id)));

        // Loads a save whose sole mission is this one, lets TestDeleteBadMission judge it, and
        // tells whether it is still there. A mission that goes must have a successor, hence the
        // check that its line is not empty.
        bool IsKept(uint id)
        {
            Missions.UnpackFromJsonData(new JsonArray("1", "0", "1", id.ToJsonText(), "0"));
            Missions.TestDeleteBadMission();
            Assert.Contains(Missions.Current, static mission => mission.Data._line == 2);
            return Missions.Current.Any(mission => mission.Data._id == id);
        }
    }

    [Fact]
    public void Daily_tasks_are_counted_claimed_and_reset()
    {
        var daily = _hero.GetDialyTask();
        _hero.Did(Deed.SpentEnergy, 6);
        Assert.Equal(0u, daily.GetValue(3)); // the task to spend energy is not open at this depth
        _hero.SetMaxMapLev(12);
        _hero.Did(Deed.SpentEnergy, 50);
        _hero.DidFight(FightResult.Won, MonsterId.OfBoss(10));
        // The 50 energy count as 6, where the task stops. The tuple runs from left to right, so
        // task 3 is claimed first and its second claim is refused.
        Assert.Equal((6u, true, true, false), (daily.GetValue(3), daily.FinishTask(3), daily.FinishTask(2), daily.FinishTask(3)));
        long energy = _hero.GetEnergy(); // the hero's limit, which a prize can exceed
        Assert.Equal((40L, true, true, false), (_hero.GetActive(), daily.OpenChest(0), daily.OpenChest(1), daily.OpenChest(2)));
        Assert.Equal(energy + daily.Chest(1)!._prizes.Single(static prize => prize._uItemID == Resource.Energy)._nItemNum, _hero.GetEnergy());
        Assert.False(daily.OpenChest(0));
        Assert.All(_hero.GetDialyTask().Tasks, static task => Assert.True(Tally.Of(task._type)?.HasWindow));
        Assert.True(daily.Chest(4)!._need <= daily.Tasks.Where(task => daily.IsUnlocked(task.id)).Sum(static task => task._reward.data), "The last chest is out of reach.");
        daily.RefreshTask();
        Assert.Equal((0L, 0u, false, false), (_hero.GetActive(), daily.GetValue(3), daily.IsFinished(3), daily.IsChestOpen(0)));
    }

    [Fact]
    public void Achievements_keep_the_best_and_pay_step_by_step()
    {
        var ledger = _hero.GetArchievement();
        // A lower rank is better: 80 leaves 57 in place, and 12 replaces it.
        foreach (var (rank, kept) in new[] { (57, 57u), (80, 57u), (12, 12u) })
        {
            _hero.Did(Deed.ReachedRank, rank);
            Assert.Equal(kept, Count(eATArenaRank));
        }
        _hero.Did(Deed.FoundGold, 1_000_000_000_000);
        Assert.Equal(uint.MaxValue, Count(eATExplorePickupGold)); // the count stops at its maximum
        long gems = _hero.GetGem();
        for (int step = 1; step <= 5; step++)
            Assert.True(ledger.OnFinishArchievement(eATExplorePickupGold));
        Assert.Equal((gems + 150, false, 0u), (_hero.GetGem(), ledger.OnFinishArchievement(eATExplorePickupGold), ledger.GetCurrentReward(eATExplorePickupGold)));
    }

    [Fact]
    public void A_film_makes_one_prize_a_day_twice_as_large()
    {
        _hero.Did(Deed.FoundGold, 1_000_000_000_000);
        _hero._nPrizeVideoNum.data = 1;
        long gems = _hero.GetGem();
        Assert.False(_hero.FinishForVideo(Missions.Current[0])); // the mission is not done, so the film is not used up
        // The switch is shared with other tests. Init restores it before the assertion, so that a
        // failure cannot leave the factor at 0.
        GameSwitch._nAchiVideoMulti = 0;
        bool forNothing = _hero.FinishForVideo(eATExplorePickupGold);
        GameSwitch.Init();
        Assert.False(forNothing);
        Assert.True(_hero.FinishForVideo(eATExplorePickupGold));
        // The first step is worth 10 gems, doubled to 20. The one film is then used up, so the
        // next claim is refused and the step stays at 1.
        Assert.Equal((gems + 20, false, 1u), (_hero.GetGem(), _hero.FinishForVideo(eATExplorePickupGold), _hero.GetArchievement().GetArchievementStep(eATExplorePickupGold)));
    }

    [Fact]
    public void A_hero_with_a_film_pass_claims_the_bonus_of_films_and_all_steps_at_once()
    {
        _game.SetServerTime(1_800_000_000);
        _hero._uMaxMapLevel.data = 60;
        Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID(Player.FilmPass)!));
        _hero._nPrizeVideoNum.data = 1;
        _hero.Did(Deed.FoundGold, 1_000_000_000_000);
        long gems = _hero.GetGem();
        _hero.ClaimAchievements();
        Assert.Equal((0, 0, true), (_hero.VideosForPrizes, _hero._nPrizeVideoNum.data, _hero.GetArchievement().isArchievementGone(eATExplorePickupGold)));
        Assert.Equal(gems + 150 + 10, _hero.GetGem()); // the first step counts twice
    }

    [Fact]
    public void The_last_step_of_every_achievement_can_be_reached()
    {
        // Both bags grow until there are no next slots, so the counters below show the most that a
        // hero can reach.
        foreach (bool bag in new[] { true, false })
            while (_hero.GetNextSlots(bag) is not null)
                _hero.ExtendItempackage(bag, 5);
        Assert.True(Count(eATPlayerExtendPackageTimes) >= Last(eATPlayerExtendPackageTimes) && Count(eATPlayerExtendStorePackageTimes) >= Last(eATPlayerExtendStorePackageTimes));
        Assert.InRange(Last(eATEquipmentStrengthMaxLevelAmount), 1u, (uint)UIEquipmentType.eEquipMax);
        Assert.InRange(Last(eATMineEmployWorkers), 1u, (uint)_game.Data.GetGameConfig()._mineEmpolyWorkerMax.data);
        var grown = _game.Data._arrTypicalHero[^1];
        Assert.InRange(Last(eATPlayerLevel), 1u, grown._level);
        Assert.InRange(Last(eATPlayerAttrFightValue), 1u, grown._power);
        Assert.InRange(Last(eATEquipmentStrengthLevel), 1u, grown._strengthen);

        uint Last(eAchievementType kind) => _game.Data.GetAchievementDataByType(kind)!._arrData1[CommonDefine._maxAchievementLevel - 1];
    }

    [Fact]
    public void Old_saves_are_understood()
    {
        var missions = new Quests.Task(_hero);
        missions.UnpackFromJsonData(JsonNode.Parse("""{"flag0":"6","task_cnt":"3","taskid0":"3","taskdata0":"2","taskid1":"511","taskdata1":"1","taskid2":51,"taskdata2":1}""")!);
        // The list holds 16 words of flags (a 6 and 15 zeros), the number of missions, and a pair
        // of id and progress for each. Mission 511 is dropped, and reading the result back changes
        // nothing.
        string[] kept = ["16", "6", .. Enumerable.Repeat("0", 15), "2", "3", "2", "51", "1"];
        Assert.Equal(kept, missions.PackJsonData().Select(static one => one.Text()));
        missions.UnpackFromJsonData(missions.PackJsonData());
        Assert.Equal(kept, missions.PackJsonData().Select(static one => one.Text()));
        // A flag word holds 32 missions: 256 is bit 8 of the third word, and 2 * 32 + 8 = 72. So
        // 72 is done and turns into 206, while 71 is under way and becomes 202 with its progress
        // of 50.
        missions.UnpackFromJsonData(JsonNode.Parse("""["3","0","0","256","1","71","50"]""")!); // missions 71 and 72, which have other numbers today
        Assert.Equal((202u, 50u, true, 1u), (missions.Current.Single().Data._id, missions.Current[0].Progress, missions.IsInFinishTask(206), missions.GetFinishTaskAmount()));
        // The count promises far more words than follow; reading ends with no mission instead of
        // an exception.
        missions.UnpackFromJsonData(JsonNode.Parse("""["99999","5"]""")!); // damaged data
        Assert.Empty(missions.Current);

        var daily = new DialyTask(_hero);
        // The closing x is no number, yet what comes before it is read, and chest 2 counts as
        // closed.
        daily.UnpackFromJsonData(JsonNode.Parse("""["7",1,"1","1","0","1","x"]""")!);
        Assert.Equal((1u, true, false, true, false), (daily.GetValue(1), daily.IsFinished(1), daily.IsChestOpen(0), daily.IsChestOpen(1), daily.IsChestOpen(2)));
        Assert.Equal(29, daily.PackJsonData().Count);

        // Each of the 44 old kinds gets its own number as its value, so the value tells which old
        // kind has come to a place.
        var old = new JsonArray([.. Enumerable.Range(0, 44).SelectMany(static kind => new JsonNode[] { kind.ToJsonText(), "1" })]);
        var keyed = new JsonObject { ["arch_cnt"] = "44" };
        for (int kind = 0; kind < 44; kind++)
            keyed["_arch" + kind] = new JsonObject { ["arch_val"] = kind.ToJsonText(), ["arch_step"] = "1" };
        foreach (JsonNode form in new JsonNode[] { old, keyed })
        {
            var ledger = new Archievement(_hero);
            ledger.UnpackFromJsonData(form);
            ledger.UnpackFromJsonData(ledger.PackJsonData());
            // The 83 entries are one at the head and two for each of 41 kinds. Old kinds 26 and 31
            // to 36 are gone: 27 moves to place 26, 37 to 30 and 43 to 36, while place 37 is new
            // and holds 0. The second reading must not shift them again.
            Assert.Equal((83, "25 27 30 37 43 0"), (ledger.PackJsonData().Count, string.Join(' ', new[] { 25, 26, 29, 30, 36, 37 }.Select(kind => ledger.PackJsonData()[1 + 2 * kind].Text()))));
        }
    }

    [Fact]
    public void Achievements_saved_by_a_newer_version_are_kept_but_not_paid()
    {
        var ledger = new Archievement(_hero);
        ledger.UnpackFromJsonData(JsonNode.Parse("[2,{\"level\":7}]")!);
        // Neither the new value nor the claim may touch data that cannot be understood here, so
        // the same text must come out again.
        ledger.OnValChange(eATPlayerLevel, 150);
        Assert.False(ledger.OnFinishArchievement(eATPlayerLevel));
        Assert.Equal("[2,{\"level\":7}]", ledger.PackJsonData().ToJsonString());
    }

    [Theory, InlineData(true, "act"), InlineData(false, "claim")]
    public void A_second_quick_tap_on_a_claimed_task_leads_nowhere(bool daily, string name)
    {
        (_hero._uLevel.data, _hero._uMaxMapLevel.data) = (60, 100);
        var mission = Missions.Current[1];
        Missions.Count(mission.Data._type, mission.Target, mission.Data._data1, reached: false);
        var window = _game.Windows.Of<uiMission>();
        window.ShowPage(daily);
        Wait(.5f);
        Tap(window.Root.Buttons().First(button => button.Name == name && button.Skin == "gold"));
        Wait();
        // This tap comes too soon after the first and leaves the window in front; half a second
        // later the same tap leads on.
        Tap();
        Assert.Equal(window, _game.Windows.Dialog);
        Wait(.5f);
        Tap();
        Assert.NotEqual(window, _game.Windows.Dialog);
    }

    [Fact]
    public void The_tab_of_missions_always_opens_their_page()
    {
        (_hero._uLevel.data, _hero._uMaxMapLevel.data) = (60, 100);
        var window = _game.Windows.Of<uiMission>();
        foreach (var beside in new uiGameWnd[] { _game.Windows.Of<uiAchievement>(), _game.Windows.Of<uiExplore>() })
        {
            // Leaves the window on the daily page, so that its first tab is on later only if the
            // click switched to it.
            window.ShowPage(daily: true);
            _game.Windows.Show(beside);
            Wait();
            beside.Root.VisibleParts().OfType<Tab>().First().Click();
            Wait();
            Assert.True(window.Root.VisibleParts().OfType<Tab>().First().On);
        }
    }

    [Fact]
    public void The_list_of_what_is_in_a_chest_closes_before_its_window_and_with_it()
    {
        (_hero._uLevel.data, _hero._uMaxMapLevel.data) = (60, 100);
        var window = _game.Windows.Of<uiMission>();
        OpenChest();
        Press(Key.Back);
        Assert.Equal((true, false), (window.Root.Active, IsListOpen()));
        OpenChest();
        window.Close();
        // The window is shown again before the look, because a list in a closed window could be
        // hidden and still open.
        window.ShowPage(daily: true);
        Assert.False(IsListOpen());

        void OpenChest()
        {
            window.ShowPage(daily: true);
            window.Root.Buttons().First(static button => button.Child("done") is not null && button.Child("icon") is Widget { Icon: "chest2" }).Click();
            Assert.True(IsListOpen());
        }

        bool IsListOpen() => window.Root.VisibleParts().Any(static part => part.TextId == "@chestsTwice");
    }

    [Fact]
    public void Missions_first_opened_on_a_layer_are_the_open_page_at_home_too()
    {
        (_hero._uLevel.data, _hero._uMaxMapLevel.data) = (60, 100);
        _game.EnterGame(1);
        while (_hero.GetTask() is { Next: { } next } missions && missions.FinishTask(next.Data._id))
            continue;
        var window = _game.Windows.Show<uiMission>();
        window.Close();
        _game.LeaveGame(bDead: false);
        _game.Windows.Show(window);
        Assert.True(window.Root.VisibleParts().OfType<Tab>().First().On);
    }

    uint Count(eAchievementType kind) => _hero.GetArchievement().GetCurrentValue(kind);

    void ClaimInWindow()
    {
        _game.Windows.Of<uiMission>().ShowPage(daily: false);
        var button = _game.Windows.Of<uiMission>().Root.Buttons().First(static button => button is { Name: "claim", Skin: "gold" });
        button.Click();
        // Sixty frames give what the click set going time to reach the hero before the caller
        // compares.
        for (int frame = 0; frame < 60; frame++)
            _game.Frame(Frame);
        _game.Windows.Of<uiMission>().Close();
    }

    /// <summary>
    /// Walks to a foe and steps the scene until both the walk and the fight are over. The hero is
    /// healed by his full health before each step, so that the outcome does not hang on his
    /// strength.
    /// </summary>
    void WinFight()
    {
        var run = _game.Run!;
        var foe = FindReachableFoe();
        for (run.Go(foe.X, foe.Y); run.IsWalking || run.Fight is not null; _game.Scene.Step(Frame))
            _hero.AddHp(_hero.GetMaxHp());
    }
}
