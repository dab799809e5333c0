/*
 * Sends a hero through real layers and checks what the expedition, its map and the windows do. The
 * constructor starts the game, and most tests then enter a layer, give orders with Go or Approach,
 * and let the scene pass in frames until the result can be seen. Where a fight would only take
 * time, they call OnBeaten, OnEnter or OnLeave on the map directly. Saves are tested by packing
 * the run and resuming it, or by Restart, which returns a new hero: the old one in _hero must not
 * be asked after that.
 */
using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>Runs of the hero on the game's own layers.</summary>
[Collection("game")]
public sealed class ExpeditionTests : GameTests
{
    const uint Potion = 401001, SkinForLayers = 2;

    readonly Player _hero;
    /// <summary>
    /// Errors inside the scene arrive as events and don't fail a test by themselves. A test that
    /// cares about them must check that this list is empty.
    /// </summary>
    readonly List<string> _faults = [];

    /// <summary>
    /// xUnit creates the class anew for each test, so each one starts with a hero of its own.
    /// </summary>
    public ExpeditionTests()
    {
        _hero = _game.BeginAtOnce();
        _game.Scene.Failed += (error, _) => _faults.Add(error.ToString());
    }

    /// <summary>
    /// Read afresh at each use, because entering a layer or restarting can replace the run. It is
    /// null at home.
    /// </summary>
    Expedition Run => _game.Run!;

    [Fact]
    public void Behind_the_last_door_the_story_ends_and_the_first_layer_waits()
    {
        _hero.SetMaxMapLev(600);
        _game.EnterGame(600);
        var doorman = _game.Windows.Of<uiDoorman>();
        doorman.Greet();
        doorman.Root.AllParts().OfType<Button>().Single(static button => button.Skin == "green").Click();
        // The hero still stands on layer 600 while the story is open. It is the closing of the
        // window that takes him to the first layer.
        Assert.Equal((true, 600u), (_game.Windows.IsOpen<uiStory>(), Run.Map.Layer));
        _game.Windows.Of<uiStory>().Close();
        Assert.Equal(1u, Run.Map.Layer);

        _game.Windows.Follow("eDialogStoryType"); // a link to the story shows its beginning
        Assert.Contains(_game.Windows.Of<uiStory>().Root.AllParts().OfType<Widget>(), line => line.Text == _game.Data.GetGameText(961000, ""));
    }

    [Fact]
    public void The_doorman_tells_of_news_in_the_town_when_going_home_costs_no_progress()
    {
        _game.EnterGame(4);
        var doorman = _game.Windows.Of<uiDoorman>();
        Assert.False(TellsOfSmithy());
        // Marks the gatekeeper as beaten without a fight.
        Run.Map.OnBeaten(_hero, Run.Map.Gatekeeper!); // now the hero can start behind this door, so he loses nothing if he goes home
        Assert.True(TellsOfSmithy());
        // The news is gone once the hero has seen both windows of the smithy.
        _hero.See(eUIGameWndType.eDialogBlacksmithType);
        _hero.See(eUIGameWndType.eDialogEquipmentAddonType);
        Assert.False(TellsOfSmithy());

        bool TellsOfSmithy()
        {
            doorman.Greet();
            return doorman.Root.AllParts().OfType<Widget>().Any(part => part.Text.Contains(_game.Texts["@smithy"]));
        }
    }

    [Fact]
    public void The_doorman_always_has_a_hint()
    {
        var band = _game.Data._ListTipsData[0];
        // The last ID is left out: a band from 100 to 103 gives the hints 100, 101 and 102.
        string[] hints = [.. Enumerable.Range((int)band._uStartTipsID, (int)(band._uEndTipsID - band._uStartTipsID)).Select(id => _game.Data.GetGameText((uint)id, "?"))];
        _game.EnterGame(4);
        var doorman = _game.Windows.Of<uiDoorman>();
        doorman.Greet();
        Assert.Contains(doorman.Root.AllParts().OfType<Widget>(), part => hints.Any(part.Text.Contains));
    }

    [Fact]
    public void The_hero_stops_without_a_fight_before_a_monster_that_bars_his_way()
    {
        _game.EnterGame(1);
        // Chests to which no path leads as long as the monsters stand where they are. The test
        // would prove nothing without one, hence the check that follows.
        var goals = Run.Map.Blocks.Where(block => block.Kind == eBFTypeChest && Run.Map.FindPath(Run.At, (block.X, block.Y)) is null).ToArray();
        Assert.NotEmpty(goals);
        foreach (var goal in goals)
        {
            Assert.False(Run.Go(goal.X, goal.Y));
            // Go refuses such a goal, while Approach sends the hero towards it and returns the
            // guarded block that stops him.
            Assert.True(Run.Approach(goal.X, goal.Y) is { IsGuarded: true });
            _game.Scene.Pass(10, Frame);
            Assert.Equal((false, null), (Run.IsWalking, Run.Fight));
        }
        Assert.Null(Run.Map.FindBarrier(Run.At, (0, 0))); // no way leads into the rock
        // Looks for a block whose click is passed on to another one, which must not be the one
        // where the hero already stands.
        var bump = Run.Map.Blocks.First(wall => Run.Map.GetClickTarget(Run.At, (wall.X, wall.Y)) is var floor && floor != (wall.X, wall.Y) && floor != Run.At);
        Assert.True(!Run.Go(bump.X, bump.Y) && Run.Map.GetClickTarget(Run.At, (bump.X, bump.Y)) is var (x, y) && Run.Go(x, y)); // a click that misses the floor by a block still leads the hero there
        _game.Scene.Pass(10, Frame);

        var status = _hero.GetRoleStatus();
        // Hidden by the bedsheet, the hero finds a way to a chest that was closed to him before.
        status.AddStatus(MapLevelConfig.Bedsheet, durationOverride: 0, unsaved: false, skillOwner: null);
        _game.Scene.Pass(.1f, Frame);
        // The check itself gives the order: it tries the chests in turn and stops at the first to
        // which the hero sets out.
        Assert.Contains(goals, goal => Run.Go(goal.X, goal.Y));
        _game.Scene.Pass(.1f, Frame);
        // Watches for a fight at any time during the walk, since one that had already ended would
        // not be seen afterwards.
        bool fought = false;
        Run.FightChanged += () => fought = true;
        status.RemoveStatus(MapLevelConfig.Bedsheet, count: 1); // the hero becomes visible on his way past the monsters
        _game.Scene.Pass(10, Frame);
        Assert.Equal((false, false), (Run.IsWalking, fought));
    }

    [Fact]
    public void A_hero_who_walks_up_to_one_foe_meets_no_other_on_the_way()
    {
        _game.EnterGame(4);
        // Approach may name another foe who stands in the way. That one is removed, and the hero
        // tries again until the foe he wanted is cleared or nothing bars the way. The list is
        // copied first, because the map changes meanwhile.
        foreach (var foe in Run.Map.Blocks.Where(static block => block.IsGuarded).ToArray())
            while (!foe.IsCleared && Run.Approach(foe.X, foe.Y) is { } barrier)
            {
                _game.Scene.Pass(10, Frame);
                Assert.Equal((false, null), (Run.IsWalking, Run.Fight));
                Run.Map.OnBeaten(_hero, barrier);
            }
    }

    [Fact]
    public void A_locked_door_is_named_before_its_guards_and_the_key_leads_through()
    {
        _game.EnterGame(3);
        var (door, portal) = (Run.Map.Blocks.Single(static block => block.Kind == eBFTypeLockDoor), Run.Map.Blocks.Single(static block => block.Kind == eBFTypeTransformPort));
        // The way to the portal is barred by guards and by the door, and the door is the one to be
        // named.
        Assert.Equal(door, Run.Approach(portal.X, portal.Y));
        Assert.False(Run.IsWalking && Run.Way.Last() == (door.X, door.Y));
        foreach (var foe in Run.Map.Blocks.Where(static block => block.IsGuarded).ToArray())
            Run.Map.OnBeaten(_hero, foe); // one of the foes drops the key
        bool arrives = false;
        Run.PortalReached += () => arrives = true;
        Assert.True(Run.Go(portal.X, portal.Y));
        _game.Scene.Pass(20, Frame);
        // The key is used up when the door opens.
        Assert.Equal((true, true, 0u), (arrives, door.IsOpen, _hero._uLockDoorKey.data));
        // The doorman has opened at the portal. He must be closed first, or the next check would
        // find him open anyway.
        _game.Windows.Of<uiDoorman>().Close();
        Assert.True(Run.Go(Run.At.X, Run.At.Y) && _game.Windows.IsOpen<uiDoorman>()); // a click on the hero's own block asks the player again
    }

    /// <summary>All floor around the hero has fallen except for a chest, over which he can't walk.</summary>
    [Fact]
    public void A_hero_whom_fallen_ice_has_cut_off_returns_to_the_start_of_the_layer()
    {
        GameMapBlock? chest = null, ice = null;
        // Tries one layer after another from 121 on until a plan has a fitting block of ice. Each
        // entry costs energy, so one is added each time, and a layer that doesn't fit is left
        // again.
        for (uint layer = 121; chest is null; layer++)
        {
            _hero.AddEnergy(1);
            _game.EnterGame(layer);
            // The ice needs an ordinary chest beside it, and no neighbour that would offer another
            // way once the rest of the ice has fallen: just chests, ice, special buildings and
            // closed floor.
            ice = Run.Map.Blocks.FirstOrDefault(block => block.Kind == eBFTypeLeaveDeleteBlock && NeighboursOf(block).Any(static next => next is { Kind: eBFTypeChest, IsTrappedChest: false })
                && NeighboursOf(block).All(static next => next.Kind is eBFTypeChest or eBFTypeLeaveDeleteBlock or eBFTypeSpecailBuild || next is { Kind: eBFTypeNone, IsOpen: false }));
            chest = ice is null ? null : NeighboursOf(ice).First(static next => next is { Kind: eBFTypeChest, IsTrappedChest: false });
            if (chest is null)
                _game.LeaveGame(bDead: false);
        }
        // Lets all other ice fall, as if the hero had walked over it. The chosen block stays,
        // because he is to stand on it.
        foreach (var other in Run.Map.Blocks.Where(block => block.Kind == eBFTypeLeaveDeleteBlock && block != ice).ToArray())
            Run.Map.OnLeave(other);
        Run.Map.UnmaskAllBlock();
        // Packs the map with the hero on the ice, which puts him there without a walk.
        _game.Data.GetUserData()!._mapdata = Run.Map.Pack((ice!.X, ice.Y));
        Assert.True(_game.ResumeGame());
        Assert.Equal((ice.X, ice.Y), Run.At);
        // The hero can still go to the chest, and this brings him into the trap: the ice falls
        // behind him, and he must turn up at the start.
        Assert.True(Run.Go(chest.X, chest.Y));
        _game.Scene.Pass(1, Frame);
        Assert.Equal(Run.Map.Start, Run.At);
        Assert.Equal(Run.Map.Start, GameMap.Unpack(Run.Map.Pack((ice.X, ice.Y))).At); // older saves without a way out are repaired too

        // Blocks beyond the edge of the map come back as null and are dropped by OfType. The
        // pattern with var always matches and merely gives the list a name.
        IEnumerable<GameMapBlock> NeighboursOf(GameMapBlock block) =>
            ((int X, int Y)[])[(-1, 0), (1, 0), (0, -1), (0, 1)] is var ways ? ways.Select(way => Run.Map.GetGameMapBlock(block.X + way.X, block.Y + way.Y)).OfType<GameMapBlock>() : [];
    }

    [Fact]
    public void The_hero_stops_while_the_player_is_asked_something()
    {
        _game.EnterGame(1);
        var foe = FindReachableFoe();
        Run.Go(foe.X, foe.Y);
        // The hero has to be on his way already when the question appears.
        _game.Scene.Pass(.1f, Frame);
        _game.Windows.Of<uiTip>().Ask("@yes", "@no", static () => { });
        _game.Scene.Pass(10, Frame);
        Assert.Equal((false, null), (Run.IsWalking, Run.Fight));
    }

    [Fact]
    public void Each_of_the_first_layers_keeps_its_own_floor_plan_until_the_hero_has_passed_it()
    {
        // The loop begins by leaving a layer, so there must be one to leave.
        _game.EnterGame(1);
        for (uint layer = 4; layer <= 10; layer++)
        {
            _hero.SetMaxMapLev(layer);
            for (int again = 0; again < 2; again++)
            {
                _game.LeaveGame(bDead: false);
                _hero.AddEnergy(1);
                _game.EnterGame(layer);
                // The plan must equal that of a first entry at both visits, although the second
                // one is a repeated entry.
                Assert.Equal(Plan(new GameMap(layer, earlierEntries: 0)), Plan(Run.Map));
            }
        }
        // The deepest layer is 10 by now, so layer 6 counts as passed.
        _game.LeaveGame(bDead: false);
        _game.EnterGame(6);
        Assert.NotEqual(Plan(new GameMap(6, earlierEntries: 0)), Plan(Run.Map)); // a layer that the hero has passed gets other floor plans

        static IEnumerable<PlanCell> Plan(GameMap map) => [.. map.Blocks.Select(static block => block.Cell)];
    }

    /// <summary>Only the first way behind a gatekeeper costs no energy. If the hero lacks some, the player is told so before the fight.</summary>
    [Theory, InlineData(5, 5, true), InlineData(5, 6, false), InlineData(99, 99, true), InlineData(100, 100, false)]
    public void The_first_step_behind_a_gatekeeper_is_free(uint layer, uint deepest, bool free)
    {
        // Layer 5 is free while it is the deepest, but not once layer 6 has been reached. Layer 99
        // is still free, and layer 100 is not, even for a hero who has come no deeper.
        _hero.SetMaxMapLev(deepest);
        _game.EnterGame(layer);
        long energy = _hero.GetEnergy();
        // With no energy left, the windows show whether the way down is free: the energy window
        // opens only if it costs something.
        _hero.AddEnergy(-energy);
        Assert.Equal((free, !free), AtTheWayDown<uiTip>());
        Run.Map.OnBeaten(_hero, Run.Map.Gatekeeper!);
        // The free step must survive a restart between the fight and the way down.
        _game.Data.GetUserData()!._mapdata = Run.Pack();
        Assert.True(_game.ResumeGame());
        Assert.Equal((free, !free), AtTheWayDown<uiDoorman>());
        _hero.AddEnergy(energy);
        Assert.True(_game.EnterNextLevel());
        // The energy was given back before the step, so the difference is its price: 0 or 1.
        Assert.Equal(free ? 0 : 1, energy - _hero.GetEnergy());
        Assert.False(Run.Map.IsWayDownFree);

        (bool, bool) AtTheWayDown<T>() where T : uiGameWnd
        {
            // Triggers the portal directly, so neither the gatekeeper nor the distance matters.
            Run.Map.OnEnter(_hero, Run.Map.Blocks.Single(static block => block.Kind == eBFTypeTransformPort), bRealEnter: false);
            return (_game.Windows.IsOpen<T>(), _game.Windows.IsOpen<uiEnergy>());
        }
    }

    [Fact]
    public void A_click_on_a_wall_leads_the_hero_to_no_dangerous_block()
    {
        for (uint layer = 1; layer < GameMap.FirstDarkLayer; layer++)
        {
            var map = new GameMap(layer, earlierEntries: 0);
            // Only clicks that are passed on to another block count. A player who clicks on a trap
            // himself may be led there.
            Assert.DoesNotContain(map.Blocks, wall => map.GetClickTarget(map.Start, (wall.X, wall.Y)) is var (x, y) && (x, y) != (wall.X, wall.Y)
                && map.GetGameMapBlock(x, y)!.Kind is eBFTypeTrap or eBFTypeLeaveDeleteBlock or eBFTypeMonsterLeaveSpawn or eBFTypeTransformPort);
        }
    }

    [Fact]
    public void The_game_survives_leaving_a_layer_while_the_doormans_model_is_loaded()
    {
        _game.Data._arrPvpRank.Add(new() { _keyvalue = 1, _playerdata = "{}" }); // a rival whose clothes the doorman borrows
        _game.EnterGame(1);
        // The hero leaves after 1.95 seconds, and the next frame takes the clock to 2.07. What was
        // under way in between thus arrives when its layer is gone.
        Wait(1.95f);
        _game.LeaveGame(bDead: false);
        _game.Frame(.12f);
        Assert.Empty(_faults);
    }

    [Fact]
    public void After_the_game_was_killed_the_hero_goes_on_where_he_was()
    {
        // Five billion is more than 32 bits can hold, so a save that cut the number short would be
        // noticed.
        _hero.GetPurse(Resource.Gold)!.Add(5_000_000_000);
        _hero.OnGetSkin(SkinForLayers); // the skin adds health, but only on layers
        _game.EnterGame(5);
        Assert.Equal((0, 0), (_hero.RunGold, _hero.RunExp));
        _hero.GetReward(Resource.Gold, 70, "test", GainKind.Promised);
        _hero.GetReward(Resource.Gold, -1000, "test"); // spending doesn't lower the gold that the run has brought
        Assert.Equal(70, _hero.RunGold);
        var store = new Item();
        store.Create(Potion, _hero);
        // The bag has the places 0 to _packageSize - 1, so this is the first place of the storage.
        _hero.GetItemPackage().SetItem(CommonDefine._packageSize, store);
        // The path must be long enough for the hero to be well away from the start when the game
        // is killed.
        var goal = Run.Map.Blocks.First(block => block.Kind == eBFTypeMoneyBag && Run.Map.FindPath(Run.At, (block.X, block.Y)) is { Count: > 5 });
        Run.Go(goal.X, goal.Y);
        _game.Scene.Pass(2, Frame);
        _hero.AddHp(-1); // still more than his full health at home
        // Everything is noted before the restart, because the hero and the run are different
        // objects afterwards.
        var (at, foes, health, gold) = (Run.At, Run.Map.Blocks.Sum(static block => block.Monster), _hero.GetHp(), _hero.GetMoney());
        var hero = Restart();
        Assert.Equal(Potion, hero.GetItemPackage().GetItemByIdx(CommonDefine._packageSize)!._idData); // items in the storage stay there
        Assert.Equal(70, hero.RunGold);
        Assert.Equal((5u, at, foes, health, gold), (Run.Map.Layer, Run.At, Run.Map.Blocks.Sum(static block => block.Monster), hero.GetHp(), hero.GetMoney()));
        // The stored potion is kept, but the hero can't reach it while he is out.
        Assert.DoesNotContain(hero.GetItemPackage().GetItemByIdx(CommonDefine._packageSize), hero.ReachableItems);
        Assert.Equal((true, 1), (hero.IsOut, hero.GetItemPackage().IsOpen(0) ? 1 : 0));
    }

    [Fact]
    public void A_hero_hidden_by_a_bedsheet_is_transparent_after_a_restart_too()
    {
        _game.EnterGame(1);
        _hero.GetRoleStatus().AddStatus(MapLevelConfig.Bedsheet, durationOverride: 0, unsaved: false, skillOwner: null);
        _game.Scene.Pass(.1f, Frame);
        float seen = AlphaOf(_hero);
        // The first pair makes sure that he was transparent at all. Otherwise two opaque heroes
        // would pass for equal.
        Assert.Equal((true, seen), (seen < 1, AlphaOf(Restart())));

        static float AlphaOf(Player hero) => hero._objModel!.Get<Figure>()!.Guise.Alpha;
    }

    /// <summary>
    /// Each case replaces one piece of a good save: an impossible layer, a count with a 9 put
    /// before it, a missing entry of the mask, a stray sign in the walk, and a walk cut to AAAA.
    /// The last one stays valid JSON, because the rest of the walk moves to an entry with an empty
    /// name.
    /// </summary>
    [Theory]
    [InlineData("\"_idMapLevel\":5", "\"_idMapLevel\":99999")]
    [InlineData("\"clearblockamount\":", "\"clearblockamount\":9")]
    [InlineData("\"maskx49y49\"", "\"mask\"")]
    [InlineData("\"walk\":\"", "\"walk\":\"?")]
    [InlineData("\"walk\":\"", "\"walk\":\"AAAA\",\"\":\"")]
    public void A_hero_whose_saved_layer_is_damaged_wakes_up_at_home(string whole, string damaged)
    {
        _game.EnterGame(5);
        string saved = Run.Pack();
        _game.LeaveGame(bDead: false);
        _game.Data.GetUserData()!._mapdata = saved.Replace(whole, damaged);
        // The energy is noted after the entry has been paid for, so the check below for one more
        // means that the lost run is refunded.
        var (power, energy) = (_hero.GetFightVaule(), _hero.GetEnergy());
        // A rune belongs to a run. If it stayed when the layer can't be resumed, the hero would
        // keep its power at home.
        _hero.GetRoleStatus().AddStatus(MapLevelConfig.FirstRune, durationOverride: 0, unsaved: false, skillOwner: null);
        _hero.CalaculatePlayerAttr();
        Assert.False(_game.ResumeGame());
        Assert.Null(_game.Run);
        Assert.Equal((true, power, energy + 1), (_game.Windows.IsOpen<uiTip>(), _hero.GetFightVaule(), _hero.GetEnergy()));
        // The same save without the damage works, so it was the damage that stopped the first
        // attempt.
        _game.Data.GetUserData()!._mapdata = saved;
        Assert.True(_game.ResumeGame());
    }

    [Fact]
    public void Getting_up_costs_gems_once_the_hero_has_reached_layer_10()
    {
        _hero.SetMaxMapLev(9);
        _game.EnterGame(9);
        // Takes exactly the health that he has, which leaves 0.
        _hero.AddHp(-_hero.GetHp());
        _game.Scene.Pass(2, Frame);
        Assert.Single(_game.Windows.Of<uiTip>().Root.Buttons()).Click(); // the only button lets the hero get up for free
        Assert.Equal((_hero.GetMaxHp(), 0), (_hero.GetHp(), Expedition.PriceOfRising(_hero)));
        _hero.SetMaxMapLev(10);
        Assert.NotEqual(0, Expedition.PriceOfRising(_hero));
    }

    [Fact]
    public void A_hero_killed_by_a_trap_is_seen_falling_before_the_player_is_asked()
    {
        bool hasFallen = false;
        _hero.Fallen += () => hasFallen = true;
        _game.EnterGame(7);
        var trap = Run.Map.Blocks.First(block => block.Kind == eBFTypeTrap && Run.Map.FindPath(Run.At, (block.X, block.Y)) is not null);
        Run.Go(trap.X, trap.Y);
        while (Run.At != (trap.X, trap.Y))
        {
            // Health is put back to 1 before each step, so the trap kills him however little harm
            // it does.
            _hero.AddHp(1 - _hero.GetHp());
            _game.Scene.Step(Frame);
        }
        Assert.Equal((0L, false, false), (_hero.GetHp(), hasFallen, _game.Windows.IsOpen<uiTip>())); // first the hero is seen falling
        _game.Scene.Pass(2, Frame);
        Assert.Equal((0L, true, true), (_hero.GetHp(), hasFallen, _game.Windows.IsOpen<uiTip>()));
        _game.Windows.Of<uiTip>().Root.Buttons().First().Click(); // getting up is still free
        Assert.Equal((_hero.GetMaxHp(), (trap.X, trap.Y)), (_hero.GetHp(), Run.At));

        _hero.AddHp(-_hero.GetHp());
        // The question must still come although the model that began to fall has been replaced.
        _hero.CreateModel(_hero.GetTransform()!, showSkin: true); // gets a new model while he falls
        _game.Scene.Pass(4, Frame);
        Assert.True(_game.Windows.IsOpen<uiTip>());
        Assert.Empty(_faults);
    }

    [Fact]
    public void A_fallen_hero_is_asked_to_revive_until_the_player_decides()
    {
        _hero.SetMaxMapLev(12); // so deep that getting up costs gems
        _game.Windows.Show<uiMission>(); // a window of the town, which must not stay open on the layer
        _game.EnterGame(12);
        _hero.GetPurse(Resource.Gems)!.Held = 0;
        var bag = Run.Map.Blocks.First(block => block.Kind == eBFTypeMoneyBag && Run.Map.FindPath(Run.At, (block.X, block.Y)) is not null);
        // This save still has the gold on the floor. The restart below must not go back to it.
        _game.Data.Write(atOnce: true);
        // Go is repeated in each frame, so the hero sets out again if something has stopped him.
        while (!bag.IsCleared)
        {
            Run.Go(bag.X, bag.Y);
            _game.Scene.Step(Frame);
        }
        _hero.AddHp(-_hero.GetHp()); // as poison would do
        _game.Scene.Pass(2, Frame);
        Assert.True(_game.Windows.IsOpen<uiTip>() && !Run.IsWalking);
        // Without gems the purchase fails. The hero stays dead, and the question must come back,
        // or the player would be stuck.
        _game.Windows.Of<uiTip>().Root.Buttons().ElementAt(1).Click(); // agrees to pay, but the hero has no gems
        Assert.Equal(0, _hero.GetHp());
        _game.Scene.Step(Frame);
        Assert.True(_game.Windows.IsOpen<uiTip>());

        var hero = Restart();
        Assert.True(Run.Map.GetGameMapBlock(bag.X, bag.Y)!.IsCleared, "He has the gold, and it lies there again.");
        _game.Scene.Pass(2, Frame);
        Assert.Equal((0L, true), (hero.GetHp(), _game.Windows.IsOpen<uiTip>()));
        // The first button gives up the run: the hero is at home with full health.
        _game.Windows.Of<uiTip>().Root.Buttons().First().Click();
        Assert.Equal((null, hero.GetMaxHp()), (_game.Run, hero.GetHp()));
    }

    [Fact]
    public void No_window_leads_out_of_a_fight()
    {
        _game.EnterGame(1);
        // Opened before the attack, to show that the fight closes it.
        _game.Windows.Show<uiLevelComplete>();
        var foe = Run.Map.Blocks.First(block => block.IsGuarded && Run.Map.FindPath(Run.At, (block.X, block.Y)) is not null);
        Attack();
        Assert.False(_game.Windows.IsOpen<uiLevelComplete>());
        // A question asked in the middle of a fight, whose last button carries out Flee.
        _game.Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRunwayConfirm, Run.Fight!.Flee);
        _game.Windows.Of<uiTip>().Root.Buttons().Last().Click();
        _game.Scene.Pass(1, Frame);
        Assert.Null(Run.Fight); // the game goes on after the question
        // The hero must end up where no monster holds him, or he would be back in the fight at
        // once.
        Assert.Null(Run.Map.GetStoppingGuard(Run.At.X, Run.At.Y));
        Attack();
        // The run is packed during the fight, and the saved place has to be one where no guard
        // stops him.
        var (x, y) = GameMap.Unpack(Run.Pack()).At;
        Assert.Null(Run.Map.GetStoppingGuard(x, y)); // after a restart, no monster stops the hero there either
        // Leaving in the middle of the fight must also clear the hero's fighting state, or the
        // windows of the town would stay shut.
        _game.LeaveGame(bDead: false);
        Assert.Equal((false, false), (_hero._bFightingStatus, _hero.IsOut));
        _game.Windows.Show<uiPlayerInfo>();
        Assert.True(_game.Windows.IsOpen<uiPlayerInfo>());
        Assert.Empty(_faults);

        void Attack()
        {
            // Steps until the fight begins. The check inside ends the test if the hero stops
            // early, where the loop would otherwise run forever.
            for (Run.Go(foe.X, foe.Y); Run.Fight is null; _game.Scene.Step(Frame))
                Assert.True(Run.IsWalking);
        }
    }

    [Fact]
    public void The_way_down_asks_for_the_heros_name_and_then_offers_his_deepest_layer()
    {
        // The hero has no name yet, so the window for it comes first and no run begins.
        _game.Windows.Show<uiSelectLevel>(); // nothing to choose, because the hero has never been down
        Assert.Equal((null, true, false), (_game.Run, _game.Windows.IsOpen<uiRename>(), _game.Windows.IsOpen<uiSelectLevel>()));
        _hero.SetName("Wren");
        foreach (uint deepest in new uint[] { 1, 20, 300 })
        {
            _hero.SetMaxMapLev(deepest);
            var window = _game.Windows.Show<uiSelectLevel>();
            Assert.Contains(window.Root.Buttons(), button => button.AllParts().Any(part => part.Text == _game.Texts.Format("1110", deepest)));
            window.Close();
        }
    }

    [Fact]
    public void Missing_energy_is_reported_before_a_full_bag()
    {
        _hero.SetName("Wren");
        Fill();
        // Fills the bag once more under the conditions of a layer, since what counts as full at
        // home need not be full there.
        _game.AsOnLayer(Fill);
        long energy = _hero.GetEnergy();
        _hero.AddEnergy(-energy);
        // Energy and space are both missing now, and just the energy may be reported.
        uiSelectLevel.Descend(1);
        Assert.Equal((true, false), (_game.Windows.IsOpen<uiEnergy>(), _game.Windows.IsOpen<uiTip>()));
        _game.Windows.Of<uiEnergy>().Close();
        _hero.AddEnergy(energy);
        uiSelectLevel.Descend(1);
        // With the energy back, the full bag is reported, and the refused descent costs nothing.
        Assert.Equal((null, true, energy), (_game.Run, _game.Windows.IsOpen<uiTip>(), _hero.GetEnergy()));

        void Fill()
        {
            while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
                _hero.GetItemPackage().CreateNewItem(102001, 1, out _);
        }
    }

    [Fact]
    public void The_result_of_a_run_lists_the_boss_that_the_hero_has_beaten()
    {
        _game.EnterGame(10);
        var gate = Run.Map.Gatekeeper!;
        // Records the kill without a fight. The window must then show exactly one kind of monster.
        _hero.DidKill(gate.Kind, _game.Data.GetMonsterData(gate.Monster)!);
        var window = _game.Windows.Show<uiLevelComplete>();
        Assert.Equal("1093", Assert.Single(window.Root.VisibleParts(), static part => part.Parent is Widget { Name: "kind" }).TextId);
    }

    [Fact]
    public void A_dark_layer_is_revealed_as_soon_as_the_hero_gets_a_map()
    {
        const uint LightAdvantage = 70058; // the advantage that reveals dark layers
        _game.EnterGame(30);
        Assert.True(IsDark());
        _hero.GetRoleRight().AddRight(LightAdvantage, _eRightEvent.Ever);
        Assert.False(IsDark());

        // Hidden blocks are left out, so one that is still masked doesn't make the layer count as
        // dark.
        bool IsDark() => Run.Map.Blocks.Any(block => !block.IsHidden && Run.Map.IsBlockMask(block.X, block.Y));
    }

    [Fact]
    public void The_name_of_a_layer_is_shown_from_the_second_one_on()
    {
        _game.Windows.Show<uiNotify>();
        _game.EnterGame(1);
        Wait();
        Assert.False(IsTold());
        _game.EnterNextLevel();
        Wait();
        Assert.True(IsTold());

        bool IsTold() => _game.Windows.Of<uiNotify>().Root.VisibleParts().Any(hint => hint.Text.StartsWith(Run.Map.Config.Name, StringComparison.Ordinal));
    }

    [Fact]
    public void A_jar_breaks_when_the_heros_foot_hits_it()
    {
        _game.EnterGame(4);
        var jar = Run.Map.Blocks.First(block => block.Kind == eBFTypeDropThing && Run.Map.IsReachableWithoutFight(Run.At, (block.X, block.Y)));
        Run.Go(jar.X, jar.Y);
        // The first click brings the hero to the jar and starts the kick when he arrives.
        while (Run.IsWalking)
            _game.Scene.Step(Frame);
        _game.Scene.Pass(.2f, Frame);
        Assert.True(Run.Go(jar.X, jar.Y)); // a second click on the jar doesn't interrupt the kick
        // 0.3 seconds after his arrival the jar is still whole, and at 0.4 it is broken. A kick
        // begun anew by the second click would come too late for that.
        _game.Scene.Pass(.1f, Frame);
        Assert.Equal((false, "ATTACKTHING"), (jar.IsCleared, _hero._objModel!.Get<Figure>()!.Animator.State));
        _game.Scene.Pass(.1f, Frame);
        Assert.True(jar.IsCleared);
    }

    [Fact]
    public void A_chest_that_held_only_trouble_is_no_find()
    {
        _game.EnterGame(1);
        // Goes deeper from layer 14 on until a plan has a trapped chest without a monster.
        for (uint layer = 14; !Run.Map.Blocks.Any(IsCursed); layer++)
            _game.GoTo(layer);
        Run.Map.OnEnter(_hero, Run.Map.Blocks.First(IsCursed), bRealEnter: false);
        Run.Map.OnEnter(_hero, Run.Map.Blocks.First(static block => block is { Kind: eBFTypeChest, IsCleared: false, IsTrappedChest: false }), bRealEnter: false);
        // Two chests were opened, but the cursed one must not be counted.
        Assert.Equal(1, Enumerable.Range(0, Player.CountedKinds).Sum(kind => _hero._arrChestTypeAmount[kind]));

        static bool IsCursed(GameMapBlock block) => block is { IsTrappedChest: true, Monster: 0 };
    }

    [Fact]
    public void A_monster_that_sleeps_in_a_chest_is_gilded()
    {
        _game.EnterGame(1);
        // Here the trapped chest must hold a monster, which is then created without a fight.
        for (uint layer = 14; !Run.Map.Blocks.Any(HidesMonster); layer++)
            _game.GoTo(layer);
        Assert.True(Run.CreateMonsters(Run.Map.Blocks.First(HidesMonster)).GetMonsterByIdx(0).IsGilded);

        static bool HidesMonster(GameMapBlock block) => block is { IsTrappedChest: true, Monster: not 0 };
    }

    [Fact]
    public void Leaving_a_layer_ends_its_sounds_and_curses_and_logs_the_run()
    {
        _hero.SetMaxMapLev(60);
        // Fills the log up to its limit. The new run must then push out an old one, so the count
        // stays the same and layer 12 comes last.
        for (uint run = 0; run < CommonDefine._maxGameResultLogAmount; run++)
            _hero._arrGameResultLog.Add(new(run, Layer: 1, Exp: 0, Levels: 0, Gold: 0, []));
        _game.EnterGame(12);
        Wait(.5f);
        uint curse = _game.Data._arrStatusData.First(static status => status._uRemoveConditionFlag == eStatusRemoveCondition.eSRCReturnCity)._id;
        // Lasts far longer than the test, so its end can come only from leaving the layer.
        _hero.GetRoleStatus().AddStatus(curse, durationOverride: 900, unsaved: false, skillOwner: null);
        // Health of 1 sets off the warning, which must be heard before its end can be tested.
        _hero.AddHp(1 - _hero.GetHp());
        Assert.Equal((false, false), (_game.Sound.Ambience.Silent, _game.Sound.Warning.Silent));
        _game.LeaveGame(bDead: false);
        // The sounds get two seconds to die away.
        Wait(2);
        Assert.Equal((true, true, false), (_game.Sound.Ambience.Silent, _game.Sound.Warning.Silent, _hero.GetRoleStatus().HasStatus(curse)));
        Assert.Equal((CommonDefine._maxGameResultLogAmount, 12u, true), (_hero._arrGameResultLog.Count, _hero._arrGameResultLog[^1].Layer, _hero._listPet.Count > 0));
    }

    [Fact]
    public void A_weak_hero_is_warned_at_the_first_blow_after_a_restart()
    {
        _game.EnterGame(12);
        // Leaves a twentieth of the full health: with 200 that is 10, and the blow after the
        // restart makes it 9. The warning has to start although the health was already low when
        // the game was loaded.
        _hero.AddHp(_hero.GetMaxHp() / 20 - _hero.GetHp());
        Restart().AddHp(-1);
        Assert.False(_game.Sound.Warning.Silent);
    }
}
