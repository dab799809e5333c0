/*
 * Builds layers from the game's own tables and checks how GameMap reacts when the hero enters,
 * leaves or beats a block, how it finds paths, and how it saves and loads. xUnit creates an
 * instance of the class for each test case, so each one starts with its own RealGame and a new
 * hero, whom the constructor prepares. A typical test picks a block by its kind through FirstBlock
 * or FindLayerWith, passes it to OnEnter, OnLeave or OnBeaten, and then reads the block, the hero
 * or the events of the map. The tests of saves go through Pack and Unpack, and many edit the JSON
 * in between.
 */
using System.Text.Json.Nodes;
using Gloamhold.Desktop;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>The rules of a layer, tested on the game's own layers.</summary>
[Collection("game")]
public sealed class GameMapTests : IDisposable
{
    const uint NoCursesAdvantage = 63109, LightAdvantage = 70058; // advantages: chests without curses, and no dark layers

    /// <summary>The keys with which a saved layer begins, except for those of single blocks. All keys after them are optional.</summary>
    const string Keys = "_idMapLevel _idMapScene _special _specialTimeLeft _specialResourceID _specialResourceGot _superResourceStatus _changeResource _changeResourceTime "
        + "_bEnterSpecailFromSelectLevel posx posy posz clearblockamount _layerEventTriggerTimes _closeLayerEvent _layerEventSerialIDRecord _layerEventItemGroup _isFirstEvent "
        + "_uLastMulExpBase _uLastMulFoodBase _uLastMulCoinBase _bossId _richAddon _richAddonRight";

    readonly RealGame _real = new();
    readonly Player _hero = new();

    /// <summary>
    /// Runs before each test case, so the gold, statuses and advantages that the hero gains in one
    /// test do not reach the next.
    /// </summary>
    public GameMapTests()
    {
        _real.Data.Hero = _hero;
        _hero.Create(null);
    }

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Every_layer_has_a_way_in_a_way_down_and_only_what_the_tables_know()
    {
        var data = _real.Data;
        int newMonsters = 0;
        for (uint layer = 1; layer <= 600; layer++)
        {
            // The number of earlier entries affects which floor plan is drawn, so letting it grow
            // with the layer tries more than the plans of a first visit.
            var map = new GameMap(layer, earlierEntries: (int)layer * 7);
            Assert.True(map.IsBlockOpen(map.Start.X, map.Start.Y));
            Assert.Single(map.Blocks, static block => block.Kind == eBFTypeTransformPort);
            Assert.All(map.Blocks, block =>
            {
                // Zero means that the block holds no monster, so only other ids are looked up. The
                // same goes for runes.
                Assert.True(block.Monster == 0 || data.GetMonsterData(block.Monster) is not null, $"Layer {layer} knows no monster {block.Monster}.");
                Assert.True(block.Rune == 0 || data.GetStatusData(block.Rune) is not null, $"Layer {layer} knows no rune {block.Rune}.");
            });
            if (data.GetNewMonster(layer) is not { } newMonster)
                continue;
            newMonsters++;
            Assert.Equal(MonsterId.WithRank(newMonster._id, MonsterId.Gatekeeper), FirstBlock(map, eBFTypeMonsterDoor).Monster); // the player was told that the new monster guards the way down
        }
        // Shows that the comparison in the loop really ran. The number depends on the tables: a
        // new monster added to or removed from layers 1 to 600 changes it.
        Assert.Equal(30, newMonsters);
    }

    [Fact]
    public void No_layer_offers_one_advantage_in_two_sizes()
    {
        // The offer is drawn at random, hence a hundred draws for each layer. Two sizes of one
        // advantage share a _type, so an offer with both would leave fewer than three distinct
        // types.
        foreach (var layer in _real.Data._dicLayerRichData.Values)
            for (int i = 0; i < 100; i++)
                Assert.Equal(3, layer.RandomAddon()!.DistinctBy(id => _real.Data.GetRightData(id)!._type).Count());
    }

    [Fact]
    public void A_lever_opens_what_is_hidden_and_a_key_its_door()
    {
        var map = new GameMap(8, earlierEntries: 0);
        map = GameMap.Unpack(map.Pack(map.Start)).Map; // works on a loaded layer too
        // The wall must be looked up before the lever is used. Afterwards no block has the kind
        // eBFTypeHiddenArea, and FirstBlock would throw.
        var wall = FirstBlock(map, eBFTypeHiddenArea);
        var (lever, door) = (FirstBlock(map, eBFTypeOpenHiddenArea), FirstBlock(map, eBFTypeLockDoor));
        map.OnEnter(_hero, lever, bRealEnter: false);
        Assert.DoesNotContain(map.Blocks, static block => block.IsHidden || block.Kind == eBFTypeHiddenArea);
        Assert.True(wall.IsOpen);

        // The first attempt without a key must leave the door shut. Only after the monster with
        // the key is beaten does the same call open it.
        map.OnEnter(_hero, door, bRealEnter: false);
        Assert.False(door.IsOpen);
        map.OnBeaten(_hero, FirstBlock(map, eBFTypeMonsterKey));
        map.OnEnter(_hero, door, bRealEnter: false);
        // The key count is back at zero because opening the door uses up the key.
        Assert.Equal((true, 0u), (door.IsOpen, _hero._uLockDoorKey.data));
    }

    [Fact]
    public void Finds_are_taken_once_and_traps_hurt_each_time()
    {
        long gold = _hero.GetMoney();
        var map = new GameMap(1, earlierEntries: 0);
        var bag = FirstBlock(map, eBFTypeMoneyBag);
        map.OnEnter(_hero, bag, bRealEnter: true);
        // The bag's content is measured, not expected as a fixed sum. The second entry must then
        // leave the gold at exactly this gain above the start.
        long found = _hero.GetMoney() - gold;
        map.OnEnter(_hero, bag, bRealEnter: true);
        Assert.Equal((true, gold + found), (found > 0, _hero.GetMoney()));

        map = FindLayerWith(eBFTypeTrap);
        var trap = FirstBlock(map, eBFTypeTrap);
        // Ends when the hero has no health left. It cannot run forever, because a step that costs
        // no health fails the assertion.
        for (long health = _hero.GetHp(); health > 0; health = _hero.GetHp())
        {
            map.OnEnter(_hero, trap, bRealEnter: true);
            Assert.True(_hero.GetHp() < health);
        }
        // The loop above has used up the hero's health, so he is restored before he takes the
        // rune.
        _hero.RestoreHealthAndMana();

        var rune = map.Blocks.First(static block => block.Kind == eBFTypeStatusFlag);
        uint blessing = rune.Rune;
        map.OnEnter(_hero, rune, bRealEnter: true);
        Assert.Equal((1, true), (_hero.GetRoleStatus().GetStatusAmount(blessing), rune.IsCleared));

        map = new GameMap(200, earlierEntries: 0);
        // Takes the largest group of equal runes on the layer, because stacking can only be tested
        // with several of one kind. Bedsheets are left out.
        var alike = map.Blocks.Where(static block => block is { Kind: eBFTypeStatusFlag, Rune: not MapLevelConfig.Bedsheet }).GroupBy(static block => block.Rune).MaxBy(static kind => kind.Count())!.ToArray();
        blessing = alike[0].Rune;
        // The hero may already carry this blessing from the rune taken above, so the count does
        // not have to start at zero.
        int before = _hero.GetRoleStatus().GetStatusAmount(blessing);
        foreach (var one in alike)
            map.OnEnter(_hero, one, bRealEnter: true);
        // A status stacks up to five times. With one already there, three more give 4, but six
        // more give 5 and not 7.
        Assert.Equal(Math.Min(5, before + alike.Length), _hero.GetRoleStatus().GetStatusAmount(blessing));
        Assert.True(alike.Length > 1);
    }

    [Fact]
    public void Stones_teleport_the_hero_and_remove_only_ordinary_monsters()
    {
        var map = new GameMap(70, earlierEntries: 0);
        (int X, int Y) at = default;
        // RandomTransport only returns whether it worked. The target comes through the event, so
        // the handler has to be attached first.
        map.Teleported += (x, y) => at = (x, y);
        for (int i = 0; i < 20; i++)
        {
            Assert.True(map.RandomTransport(map.Start));
            // The target must lie more than five blocks away on both axes and belong to no block
            // with a function. From a start at 10, 10 the place 16, 4 would do, but 16, 12 would
            // not.
            Assert.True(map.IsBlockOpen(at.X, at.Y) && Math.Abs(at.X - map.Start.X) > 5 && Math.Abs(at.Y - map.Start.Y) > 5 && map.GetFuncMainBlock(at.X, at.Y) is null);
        }
        map.TransportNearEnter();
        Assert.NotNull(map.FindPath(at, map.Start));

        int beaten = 0;
        _hero.DeedDone += (deed, _, _) => beaten += deed == Deed.KilledCommon ? 1 : 0;
        // Each kind is paired with the expected outcome: the stone removes the ordinary monster
        // and gives experience for it, while the elite one stays and gives none.
        foreach (var (kind, goes) in new[] { (eBFTypeMonsterNormal, true), (eBFTypeMonsterElite, false) })
        {
            // The stone is thrown to the block two to the right of the monster, so the one between
            // them has to exist and be open.
            var foe = map.Blocks.First(block => block.Kind == kind && map.GetGameMapBlock(block.X + 1, block.Y) is { IsOpen: true });
            long exp = _hero.GetExp() + _hero.GetLevel();
            Assert.Equal((goes, goes), (map.FollowStone(_hero, (foe.X + 2, foe.Y)), foe.IsCleared));
            Assert.Equal(goes, _hero.GetExp() + _hero.GetLevel() > exp);
        }
        Assert.Equal(1, beaten);
    }

    [Fact]
    public void The_way_down_opens_when_its_gatekeeper_is_beaten()
    {
        int reached = 0, guarded = 0;
        var map = new GameMap(8, earlierEntries: 0);
        map.PortalReached += () => reached++;
        map.PortalGuarded += () => guarded++;
        var portal = FirstBlock(map, eBFTypeTransformPort);
        map.OnEnter(_hero, portal, bRealEnter: true);
        // Entering the portal raises one of two events. While the gatekeeper stands it is
        // PortalGuarded, and after his defeat PortalReached, with the other count unchanged.
        Assert.Equal((0, 1), (reached, guarded));
        map.OnBeaten(_hero, FirstBlock(map, eBFTypeMonsterDoor));
        map.OnEnter(_hero, portal, bRealEnter: true);
        Assert.Equal((1, 1), (reached, guarded));
    }

    [Fact]
    public void A_chest_can_hold_a_curse_or_a_sleeping_monster()
    {
        var opened = new List<Deed>();
        _hero.DeedDone += (deed, _, _) => opened.AddRange(deed is >= Deed.OpenedChest and <= Deed.OpenedFriendsChest ? [deed] : []);
        // Covers layers 11 to 50. Each block is kept with its map, since OnEnter must be called on
        // the map that owns it. ToArray is needed because a lazy query would build new maps with
        // unopened chests at each use.
        var chests = Enumerable.Range(11, 40).Select(static layer => new GameMap((uint)layer, earlierEntries: 0)).SelectMany(static map => map.Blocks.Select(block => (Map: map, Block: block)))
            .Where(static chest => chest.Block.Kind == eBFTypeChest).ToArray();
        Assert.All(chests, static chest => Assert.InRange(chest.Block.Chest, eChestType.eChestNormal, eChestType.eChestRMB)); // a trapped chest looks like any other
        var met = new List<GameMapBlock>();

        var (map, mimic) = chests.First(static chest => chest.Block.Monster != 0);
        map.Attacked += met.Add;
        map.OnEnter(_hero, mimic, bRealEnter: false);
        // The second entry must not wake the monster again, so Attacked is raised once for two
        // calls.
        map.OnEnter(_hero, mimic, bRealEnter: false);
        Assert.Equal([mimic], met);
        Assert.False(mimic.IsOpen || mimic.IsGuarded);

        uint curse = map.Config.Curse;
        // Two different chests are needed, one for the hero without the advantage and one for the
        // hero with it.
        var cursed = chests.Where(static chest => chest.Block.Rune != 0).Take(2).ToArray();
        cursed[0].Map.OnEnter(_hero, cursed[0].Block, bRealEnter: false);
        Assert.Equal(1, _hero.GetRoleStatus().GetStatusAmount(curse));
        // The first curse has to go before the second chest is opened. Otherwise the final count
        // of zero could not show that the advantage kept the new curse away.
        _hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCNextLevel);
        _hero.GetRoleRight().AddRight(NoCursesAdvantage, _eRightEvent.Ever);
        cursed[1].Map.OnEnter(_hero, cursed[1].Block, bRealEnter: false);
        Assert.Equal(0, _hero.GetRoleStatus().GetStatusAmount(curse));
        // Four calls on chests give three deeds, since entering the mimic a second time does not
        // count as opening it again.
        Assert.Equal([Deed.OpenedChest, Deed.OpenedChest, Deed.OpenedChest], opened); // chests with traps count as common ones, even if they looked silver or golden
    }

    [Fact]
    public void A_monster_that_appears_behind_the_hero_fights_only_if_he_turns_back()
    {
        var map = FindLayerWith(eBFTypeMonsterLeaveSpawn);
        var met = new List<GameMapBlock>();
        map.Attacked += met.Add;
        var place = FirstBlock(map, eBFTypeMonsterLeaveSpawn);
        map.OnEnter(_hero, place, bRealEnter: true);
        // The monster appears on leaving, not on entering. From then on the block is guarded and
        // closed.
        map.OnLeave(place);
        Assert.Equal((true, false), (place.IsGuarded, place.IsOpen));
        // Unlike an ordinary monster, this one does not claim the four blocks next to it, so the
        // hero can walk away without a fight.
        foreach (var (x, y) in ((int, int)[])[(place.X - 1, place.Y), (place.X + 1, place.Y), (place.X, place.Y - 1), (place.X, place.Y + 1)])
            Assert.NotEqual(place, map.GetFuncMainBlock(x, y));
        map.OnEnter(_hero, place, bRealEnter: false);
        // Only the last meeting is checked, because the first entry may already have raised
        // Attacked for a monster standing next to the place.
        Assert.Equal(place, met[^1]);
    }

    [Fact]
    public void The_hero_goes_round_a_trap_if_that_is_hardly_longer()
    {
        var map = FindLayerWith(eBFTypeTrap);
        map.UnmaskAllBlock();
        // Builds two ways round each trap, one from each side. For a trap at 10, 10 and side -1
        // that is 9,10 then 9,11 then 10,11 then 11,11 then 11,10. Only rounds whose five blocks
        // are free and empty are kept, so that nothing but the trap affects the path.
        var rounds = map.Blocks.Where(static block => block.Kind == eBFTypeTrap)
            .SelectMany(static trap => new[] { -1, 1 }.Select(side => ((int X, int Y)[])[
                (trap.X + side, trap.Y), (trap.X + side, trap.Y + 1), (trap.X, trap.Y + 1), (trap.X - side, trap.Y + 1), (trap.X - side, trap.Y)]))
            .Where(round => round.All(step => map.IsFree(step) && map.GetGameMapBlock(step.X, step.Y)!.Kind == eBFTypeNone)).ToArray();
        Assert.NotEmpty(rounds);
        // A path leaves out its start and includes its goal, hence steps 1 and 2 of the round.
        // From 9, 10 to 10, 11 the way over the trap at 10, 10 is just as long, so the trap alone
        // decides.
        Assert.All(rounds, round => Assert.Equal(round[1..3], map.FindPath(round[0], round[2])));
        Assert.All(rounds, round => Assert.Equal(4, map.FindPath(round[0], round[4])!.Count)); // the way over the trap has two steps
    }

    /// <summary>One trap fills the doorway, and two can be avoided.</summary>
    [Fact]
    public void The_hero_crosses_only_the_trap_that_he_cannot_avoid()
    {
        using var folder = new TempFolder();
        string drawn = folder.File("plan.txt");
        File.WriteAllText(drawn, "A try.\n\n#########\n#<^.^^.>#\n###.....#\n#########");
        var map = new GameMap(70, new LayerPlan(new CsvReader(drawn, FloorPlanConverter.Convert(drawn), decode: false), 0));
        // In the drawing the first trap fills the only passage. Behind it the hero steps into the
        // lower row, passes the other two traps and comes back up: eight steps with one trap,
        // where the straight way has six steps with three.
        var way = map.FindPath(map.Start, (FirstBlock(map, eBFTypeTransformPort).X, FirstBlock(map, eBFTypeTransformPort).Y))!;
        Assert.Equal((8, 1), (way.Count, way.Count(step => map.GetGameMapBlock(step.X, step.Y)!.Kind == eBFTypeTrap)));
    }

    [Fact]
    public void A_hero_hidden_by_a_bedsheet_meets_only_monsters_into_whom_he_bumps()
    {
        var map = new GameMap(70, earlierEntries: 0);
        // Looks for an ordinary monster with an open, empty block to its right, since standing
        // beside it is already enough to be attacked.
        var (foe, floor) = map.Blocks.Where(static block => block is { IsGuarded: true, Kind: eBFTypeMonsterNormal }).Select(foe => (foe, map.GetGameMapBlock(foe.X + 1, foe.Y))).First(static beside => beside.Item2 is { IsOpen: true, Kind: eBFTypeNone });
        var met = new List<GameMapBlock>();
        map.Attacked += met.Add;
        map.OnEnter(_hero, floor!, bRealEnter: true);
        Assert.Equal([foe], met);
        _hero.GetRoleStatus().AddStatus(MapLevelConfig.Bedsheet, durationOverride: 0, unsaved: false, skillOwner: null);
        _hero.CalaculatePlayerAttr();
        map.OnEnter(_hero, floor!, bRealEnter: true);
        // The hero stands on the same block again, but under the bedsheet this adds no second
        // meeting. Entering the monster's own block still does.
        Assert.Single(met);
        map.OnEnter(_hero, foe, bRealEnter: false);
        Assert.Equal([foe, foe], met);
        Assert.True(map.FollowStone(_hero, (foe.X + 2, foe.Y))); // the stone also works while the hero is invisible
    }

    [Fact]
    public void The_heros_path_has_as_few_turns_as_possible()
    {
        var map = new GameMap(5, earlierEntries: 0);
        var way = map.FindPath(map.Start, (23, 27))!;
        // Turns the path into directions, so that a turn is a pair of neighbouring steps that
        // differ: right, right, down, right has two. The step from the start to the first block is
        // not among them, as the path leaves out its start.
        var steps = way.Zip(way.Skip(1), static (from, to) => (to.X - from.X, to.Y - from.Y)).ToArray();
        Assert.Equal(2, steps.Zip(steps.Skip(1)).Count(static pair => pair.First != pair.Second)); // the way leads around a tomb
    }

    [Fact]
    public void Deep_layers_lie_in_the_dark_but_not_for_those_with_a_map()
    {
        Assert.True(IsDark(new(30, earlierEntries: 0)));
        Assert.False(IsDark(new(19, earlierEntries: 0)));
        // The advantage is added before the next map is built, and the check uses that new map,
        // not one made earlier.
        _hero.GetRoleRight().AddRight(LightAdvantage, _eRightEvent.Ever);
        Assert.False(IsDark(new(30, earlierEntries: 0)));

        // Hidden blocks are skipped, so a covered secret area does not by itself make a layer
        // count as dark.
        static bool IsDark(GameMap map) => map.Blocks.Any(block => !block.IsHidden && map.IsBlockMask(block.X, block.Y));
    }

    [Theory]
    [InlineData(eBFTypeMonsterLeaveSpawn)]
    [InlineData(eBFTypeLeaveDeleteBlock)]
    public void A_saved_layer_comes_back_as_it_was(eBlockFuncType left)
    {
        var map = FindLayerWith(left);
        // Brings the layer into a mixed state of opened, beaten, uncovered and left blocks, so
        // that a value lost in the save shows up. ToArray fixes the choice before OnEnter changes
        // the blocks.
        foreach (var block in map.Blocks.Where(static block => block.Kind is eBFTypeChest or eBFTypeMoneyBag).Take(3).ToArray())
            map.OnEnter(_hero, block, bRealEnter: false);
        map.OnBeaten(_hero, map.Blocks.First(static block => block.IsGuarded));
        map.RevealAround(map.Start.X + 3, map.Start.Y);
        map.OnLeave(FirstBlock(map, left));
        // The place to save has to be open floor, because a position without floor is replaced by
        // the start on loading, as the last assertion shows.
        var bag = map.Blocks.First(static block => block is { Kind: eBFTypeMoneyBag, IsOpen: true });
        map.RevealAround(bag.X, bag.Y);
        var (again, at) = GameMap.Unpack(map.Pack((bag.X, bag.Y)));
        Assert.Equal(((bag.X, bag.Y), map.Layer, map.IsWayOpen), (at, again.Layer, again.IsWayOpen));
        Assert.Equal(DescribeBlocks(map), DescribeBlocks(again));
        Assert.Equal(map.Start, GameMap.Unpack(map.Pack((0, 99))).At); // block 0, 99 has no floor

        // Lists each block as a tuple, which compares by value, so two maps are equal only if all
        // these values agree block by block and in the same order.
        static IEnumerable<object> DescribeBlocks(GameMap map) =>
            map.Blocks.Select(block => (object)(block.X, block.Y, block.Kind, block.IsOpen, block.IsHidden, block.IsCleared, block.Monster, block.Rune, block.Chest, map.IsBlockMask(block.X, block.Y)));
    }

    /// <summary>Loads a save without the optional keys: used blocks stay used, and all that is missing is as on a new layer.</summary>
    [Theory]
    [InlineData("_special", "true", "0")]
    [InlineData("_closeLayerEvent", "10", "1")]
    [InlineData("_layerEventSerialIDRecord", "null", "0")]
    [InlineData("_arrRichAddonRight", "\"5;7;12\"", "5;7;12")]
    [InlineData("_richAddonRight", "\"5\"", "5")]
    [InlineData("_uLastMulCoinBase", "\"70\"", "70")]
    public void A_layer_is_read_without_the_optional_keys_of_its_save(string key, string written, string read)
    {
        var map = new GameMap(8, earlierEntries: 0);
        var used = new[] { eBFTypeChest, eBFTypeMoneyBag, eBFTypeMonsterDoor }.Select(kind => FirstBlock(map, kind)).ToArray();
        foreach (var block in used)
            map.OnBeaten(_hero, block);
        var saved = (JsonObject)JsonNode.Parse(map.Pack(map.Start))!;
        // The order of keys in the save matters here: whatever comes before "entries" is required,
        // and "entries" and the rest are optional.
        string[] keys = [.. saved.Select(static part => part.Key)], requiredKeys = [.. keys.TakeWhile(static name => name != "entries")];
        // Keys of single blocks end in a digit, such as cbx0, and are left out of the comparison.
        Assert.Equal(Keys.Split(' '), requiredKeys.Where(static name => !char.IsAsciiDigit(name[^1])));
        // There is one mask key for each of the 50 by 50 blocks. The start is uncovered and has 0,
        // while a missing key would be read as -1.
        Assert.Equal((2500, 0), (requiredKeys.Count(static name => name.StartsWith("maskx", StringComparison.Ordinal)), saved[$"maskx{map.Start.X}y{map.Start.Y}"].As(-1)));
        // The cleared blocks are stored as numbered pairs from cbx0 and cby0 up to
        // clearblockamount - 1, in the order of Blocks.
        Assert.Equal(map.Blocks.Where(static block => block.IsCleared).Select(static block => (block.X, block.Y)),
            Enumerable.Range(0, saved["clearblockamount"].As(0)).Select(i => (saved[$"cbx{i}"].As(-1), saved[$"cby{i}"].As(-1))));
        foreach (string optionalKey in keys[requiredKeys.Length..])
            saved.Remove(optionalKey);
        // The key under test is set only after the removal, since it can be an optional one that
        // would otherwise be deleted again.
        saved[key] = JsonNode.Parse(written);

        var (again, at) = GameMap.Unpack(saved.ToJsonString());
        // The value is checked by packing the layer again, so it may come back in another form:
        // true for _special is saved as 0, and 10 for _closeLayerEvent as 1.
        Assert.Equal((map.Start, true, read), (at, again.IsWayOpen, JsonNode.Parse(again.Pack(at))![key].Text()));
        Assert.All(used, block => Assert.Equal((true, block.IsOpen), (again.GetGameMapBlock(block.X, block.Y)!.IsCleared, again.IsBlockOpen(block.X, block.Y))));
        Assert.Contains(again.Blocks, static block => block.IsGuarded);
    }

    [Fact]
    public void A_layer_with_or_without_an_event_is_saved_the_same_after_a_restart()
    {
        for (uint layer = 1; layer <= 60; layer++)
        {
            var map = new GameMap(layer, earlierEntries: 1);
            // The meeting is chosen before packing, so that the save contains a settled event.
            // Comparing the whole text of both saves then covers all keys at once.
            map.ChooseMeeting();
            string kept = map.Pack(map.Start);
            var (again, at) = GameMap.Unpack(kept);
            Assert.Equal(kept, again.Pack(at));
        }
    }

    [Fact]
    public void A_layer_that_an_older_build_has_saved_can_be_continued()
    {
        var fresh = new GameMap(30, earlierEntries: 2);
        var bag = FirstBlock(fresh, eBFTypeMoneyBag);
        byte[] used = new byte[313]; // a bit for each of the 2500 blocks
        // The bit number is X * Size + Y. For a block at 3, 7 that is 157, so byte 19 gets bit 5,
        // which is the value 32.
        used[(bag.X * GameMap.Size + bag.Y) / 8] = (byte)(1 << (bag.X * GameMap.Size + bag.Y) % 8);
        // With two dollar signs only double braces insert a value, so single ones remain JSON. The
        // closing braces at the end are therefore kept apart by a space.
        var (map, at) = GameMap.Unpack($$"""
            {"race":null,"layer":30,"entries":2,"x":{{fresh.Start.X}},"y":{{fresh.Start.Y}},"free":true,"seen":"","used":"{{Convert.ToBase64String(used)}}","holds":[],
            "event":{"id":0,"first":false,"closed":false,"page":0,"at":-1,"done":[],"sockets":2},"rights":{"drawn":true,"offer":[5,7,12],"chosen":7} }
            """);
        Assert.Equal((30u, fresh.Start, 2, 7u), (map.Layer, at, map.SocketsToOpen, map.RichAddonRight));
        // Exactly this one block may be cleared. Had X and Y been swapped in reading the bits,
        // another block would appear here.
        Assert.Equal([(bag.X, bag.Y)], map.Blocks.Where(static block => block.IsCleared).Select(static block => (block.X, block.Y)));
    }

    [Fact]
    public void A_race_that_an_older_build_has_saved_can_be_continued()
    {
        var race = GameMap.Unpack("""{"race":[2,33.5,52,3,12.0,1279],"layer":1,"seen":"","used":"","holds":[],"event":{},"rights":{} }""").Map.Race!;
        // The old save keeps the race as a list without names, so this fixes the meaning of its
        // positions: level, seconds left, amount collected, state of the treasure and rich seconds
        // left.
        Assert.Equal((2u, 33.5f, 52u, TreasureState.Taken, 12f), (race.Level._id, race.SecondsLeft, race.Collected, race.Treasure, race.RichSecondsLeft));
    }

    [Fact]
    public void A_hero_whose_layer_was_redrawn_meanwhile_begins_it_anew()
    {
        var old = new GameMap(400, earlierEntries: 1);
        var saved = (JsonObject)JsonNode.Parse(old.Pack(old.Start))!;
        saved["entries"] = 0; // another floor plan, as if a new build had changed it
        var (map, at) = GameMap.Unpack(saved.ToJsonString());
        Assert.Equal((map.Start, false), (at, map.IsWayOpen));
        // If the old state of the blocks were laid over the new plan, blocks that used to be floor
        // could open a wall. Cells with Build 1 or 3 must therefore stay closed.
        Assert.All(map.Blocks, static block => Assert.False(block.IsOpen && block.Cell.Build is 1 or 3, $"He can walk through the wall at {block.X}, {block.Y}."));
        Assert.Contains(map.Blocks, static block => block.IsGuarded);
        saved["open"] = true;
        Assert.True(GameMap.Unpack(saved.ToJsonString()).Map.IsWayOpen); // the gatekeeper stays beaten
    }

    [Fact]
    public void A_hero_goes_on_where_only_a_monster_has_become_a_gilded_one()
    {
        var old = new GameMap(150, earlierEntries: 0);
        var bag = old.Blocks.First(static block => block is { Kind: eBFTypeMoneyBag, IsOpen: true });
        var saved = (JsonObject)JsonNode.Parse(old.Pack((bag.X, bag.Y)))!;
        saved["plan"] = 3201009072; // the checksum of the same floor plan with a common monster
        // Loading at the bag shows that the save was accepted as it is, since a layer begun anew
        // would put the hero at the start.
        Assert.Equal((bag.X, bag.Y), GameMap.Unpack(saved.ToJsonString()).At);
    }

    [Fact]
    public void A_saved_monster_that_the_tables_no_longer_know_is_replaced()
    {
        var old = new GameMap(14, earlierEntries: 0);
        var saved = (JsonObject)JsonNode.Parse(old.Pack(old.Start))!;
        foreach (var held in saved["holds"]!.AsArray())
            held![1] = 77777777;
        var map = GameMap.Unpack(saved.ToJsonString()).Map;
        Assert.All(map.Blocks.Where(static block => block.Monster != 0), block => Assert.NotNull(_real.Data.GetMonsterData(block.Monster)));
        // Merely dropping the unknown monsters would also satisfy the check above, so some block
        // must still be guarded.
        Assert.Contains(map.Blocks, static block => block.IsGuarded);
    }

    /// <summary>
    /// Builds layers 11 to 600 one after the other and stops at the first that has a block of this
    /// kind. Throws if there is none.
    /// </summary>
    static GameMap FindLayerWith(eBlockFuncType kind) =>
        Enumerable.Range(11, 590).Select(static layer => new GameMap((uint)layer, earlierEntries: 3)).First(map => map.Blocks.Any(block => block.Kind == kind));

    /// <summary>
    /// Returns the first match in the order of Blocks and throws if there is none. As the kind of a
    /// block can change during play, look a block up before the action that changes it.
    /// </summary>
    static GameMapBlock FirstBlock(GameMap map, eBlockFuncType kind) => map.Blocks.First(block => block.Kind == kind);
}
