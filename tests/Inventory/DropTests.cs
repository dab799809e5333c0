/*
 * Checks what drop tables, beaten monsters and events bring the hero, and when monsters are away.
 * Each test puts rows into a small game, loads them into the data lists, sets the dice or the
 * clock where the outcome depends on them, and then compares finds, bag slots or experience. Rows
 * take effect only through the Load call that follows them, so a test that puts new rows must load
 * that table again. Chance is tested either with certain drops or by counting over many draws
 * within a wide range.
 */
using static Gloamhold.Tests.Household;
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class DropTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of this class for each test, so every test has its
    /// own game and hero, and what one gains can't reach another.
    /// </summary>
    readonly Household _home = new();

    public DropTests()
    {
        // Chances are of 10000. An item from 1000 to 9999 is a group, from which one thing is drawn.
        _home.Put("@droptable",
            Row("droptable", ("id", "1"), ("goldmin", "10"), ("goldmax", "20"), ("foodmin", "3"), ("foodmax", "3"), ("chance1", "10000"), ("item1", "5001"), ("count1", "3"), ("chance2", "5000"), ("item2", $"{Blade}"), ("count2", "1")),
            Row("droptable", ("id", "2"), ("chance1", "10000"), ("item1", $"{Potion}"), ("count1", "3"), ("chance2", "0"), ("item2", $"{Ore}"), ("count2", "9"), ("when3", "1"), ("chance3", "10000"), ("item3", $"{Ore}"), ("count3", "9")),
            Row("droptable", ("id", "3"), ("chance1", "10000"), ("item1", "5002"), ("count1", "2")));
        // Group 5001 leaves out item3 and item4, so the tests also cover a group with gaps between
        // its entries.
        _home.Put("@droptablegroup",
            Row("droptablegroup", ("id", "5001"), ("item1", $"{Potion}"), ("item2", $"{Ore}"), ("item5", $"{Ruby}")),
            Row("droptablegroup", ("id", "5002"), ("item1", $"{Blade}"), ("item2", $"{Coat}")));
        Assert.True(DropTableData.Load(_home.Data._arrDropTableData));
        Assert.True(DropTableGroupData.Load(_home.Data._arrDropTableGroupData));
    }

    public void Dispose() => _home.Dispose();

    [Fact]
    public void The_same_dice_bring_the_same_finds()
    {
        string[] first = DropMany(5), second = DropMany(5);
        Assert.Equal(first, second);
        Assert.NotEqual(first, DropMany(6));
        // Gold is written as item 2 and pet food as item 3, and both come first. The pattern
        // allows 10 to 19 gold, so goldmax 20 is never reached, while equal bounds of 3 give
        // exactly 3 food.
        Assert.All(first, static find => Assert.Matches(@"^2:1\d 3:3 ", find));
        Assert.InRange(first.Count(static find => find.Contains($"{Blade}:1")), 60, 140); // about half of 200

        string[] DropMany(int seed)
        {
            // Seeding right before the 200 drops makes a run repeatable. A new player for each
            // drop keeps earlier finds out of the result.
            _home.Game.GetRandom().Seed(seed);
            return [.. Enumerable.Range(0, 200).Select(_ => Drop(new Player(), 1))];
        }
    }

    [Fact]
    public void Each_thing_from_a_group_is_drawn_separately()
    {
        _home.Game.GetRandom().Seed(1);
        // Two draws from two things give two blades in 1/2 × 1/2 of the cases, about 50 of 200. If
        // one draw decided both, it would be about 100 and fall outside the range.
        Assert.InRange(Enumerable.Range(0, 200).Count(_ => Drop(new Player(), 3) == $"{Blade}:1 {Blade}:1"), 30, 70); // about a quarter of 200
    }

    [Fact]
    public void A_small_advantage_raises_small_finds_now_and_then()
    {
        // Four percent of 10 to 19 gold is less than one coin, so plain rounding down would lose
        // it on every find. Only the sum over many finds shows whether the advantage arrives.
        _home.Put("@right", Arena.AdvantageRow(4, eAddonEffectType.eAETMonsterMoney, .04f));
        Assert.True(RightData.Load(_home.Data._dicRightData));
        long plain = Gold();
        _home.Hero.GetRoleRight().AddRight(4, _eRightEvent.Ever);
        Assert.InRange(Gold() / (double)plain, 1.03, 1.05);

        // Uses the same seed for both measurements and returns only the gain, since the hero keeps
        // the money of the first one.
        long Gold()
        {
            _home.Game.GetRandom().Seed(1);
            long before = _home.Hero.GetMoney();
            for (int i = 0; i < 2000; i++)
                _home.Hero.OnDropTable(1, "monster");
            return _home.Hero.GetMoney() - before;
        }
    }

    [Fact]
    public void Things_drop_by_their_chance_and_perishable_ones_have_stacks_of_their_own()
    {
        var hero = _home.Hero;
        // The ore stays out in both places: one entry has chance 0, and the other is certain by
        // its chance but has when3 set.
        Assert.Equal($"{Potion}:3", Drop(hero, 2));
        hero.OnDropTable(2, "", uDisppearTime: 500);
        hero.OnDropTable(2, "", uDisppearTime: 500);
        // There is no table 77, and an unknown table counts as success with nothing found.
        Assert.True(hero.OnDropTable(77, ""));
        // The 3 plain potions stay apart, while the two drops with the same time 500 share a stack
        // of 6.
        Assert.Equal($"3×{Potion} 6×{Potion}", DescribeSlots(hero.GetItemPackage(), CommonDefine._packageSize, 9));
    }

    [Fact]
    public void The_town_hears_of_a_golden_find_wherever_it_lay()
    {
        // The two items differ only in their number of properties, 6 against 5, and both drop for
        // certain. Only the one with 6 may be announced, even from a chest.
        const string Golden = "111008", Orange = "111009";
        _home.Put("@item", Gear(Golden, "6"), Gear(Orange, "5"));
        Assert.True(ItemData.Load(_home.Data._arrItemData));
        _home.Put("@droptable", Row("droptable", ("id", "9"), ("chance1", "10000"), ("item1", Golden), ("count1", "1"), ("chance2", "10000"), ("item2", Orange), ("count2", "1")));
        Assert.True(DropTableData.Load(_home.Data._arrDropTableData));
        var told = new List<string>();
        _home.Game.FeatAchieved += feat => told.Add($"{feat["action"]} {feat["what"]}");
        _home.Hero.OnDropTable(9, "chest");
        Assert.Equal([$"bossequip {Golden}"], told);

        // Equal lower and upper bounds take the chance out of the number of properties, so the
        // announcement can't depend on the dice.
        static string Gear(string id, string properties) => Row("item", ("id", id), ("kind", $"{(int)eItemType.eItemTypeEquip}"), ("stack", "1"),
            ("rollsmin", properties), ("rollsmax", properties), ("rolllevelmin", "1"), ("rolllevelmax", "1"));
    }

    [Fact]
    public void Things_that_the_bag_cannot_hold_go_into_a_second_one()
    {
        var hero = _home.Hero;
        hero.ResetPackageOpenFlag(bInGame: true);
        // One blade for each slot leaves the bag no room, so the 3 potions of table 2 must go to
        // the second bag, and the drop still succeeds.
        hero.Gain(Blade, hero.GetPackageSize());
        Assert.True(hero.OnDropTable(2, "chest"));
        Assert.Equal($"3×{Potion}", DescribeSlots(hero.GetTempPackage(), 0, 80));
        // The 17 potions join the 3 already there, and 79 blades take the other slots of the 80.
        // With both bags full, the things from table 1 have nowhere to go and the drop returns
        // false.
        hero.Gain(Potion, 17);
        hero.Gain(Blade, 79);
        Assert.False(hero.OnDropTable(1, "chest")); // gold and pet food need no room
        Assert.Equal(3, hero.GetPetFood());
    }

    [Fact]
    public void A_monster_that_was_beaten_lately_is_replaced_by_another()
    {
        const uint SlowMonster = 1110, QuickMonster = 1120; // both live on layer 11
        _home.Put("@monster", Row("monster", ("id", $"{SlowMonster}"), ("respawn", "60")), Row("monster", ("id", $"{QuickMonster}"), ("respawn", "30")));
        Assert.True(MonsterData.Load(_home.Data._arrMonsterData));
        // DrawMonster is not handed a hero, so the one whose kill times count is made the current
        // hero of the game data.
        var (hero, layer, dice) = (_home.Data.Hero = _home.Hero, new MapLevelConfig(11), new Dice(1));
        _home.Game.SetServerTime(1000);
        Assert.Equal([SlowMonster, QuickMonster], DrawnMonsters());
        hero._killTimes[SlowMonster] = hero._killTimes[QuickMonster] = 1000;
        Assert.Equal([0u], DrawnMonsters()); // no monster is left
        // After a kill at 1000 the quick monster is back at exactly 1000 + 30, while the slow one
        // stays away until 1060.
        _home.Game.SetServerTime(1030);
        Assert.Equal([QuickMonster], DrawnMonsters());

        // Draws 40 times so that chance hardly hides a monster that is available, then sorts so
        // that the order of the draws doesn't matter.
        uint[] DrawnMonsters() => [.. Enumerable.Range(0, 40).Select(_ => layer.DrawMonster(eBlockFuncType.eBFTypeMonsterNormal, dice)).Distinct().Order()];
    }

    /// <summary>
    /// Both limits belong to the monster's hours: it is there at 3600 and at 7200, and away one
    /// second before and one second after.
    /// </summary>
    [Theory, InlineData(3599, true), InlineData(3600, false), InlineData(7200, false), InlineData(7201, true)]
    public void A_monster_with_hours_goes_by_the_players_own_clock(uint second, bool away)
    {
        _home.Put("@monster", Row("monster", ("id", "9"), ("dayfrom", "3600"), ("dayto", "7200")));
        Assert.True(MonsterData.Load(_home.Data._arrMonsterData));
        _home.Game.SetServerTime(Calendar.StartOf(20_000) + second);
        Assert.Equal(away, _home.Hero.IsAway(_home.Data.GetMonsterData(9)!));
    }

    [Fact]
    public void A_beaten_monster_leaves_what_its_row_says_and_a_piece_of_its_card()
    {
        // Equal bounds for experience and a certain chance for the card piece make each kill bring
        // the same: 50 experience, 3 potions and one ruby while the card still needs pieces.
        _home.Put("@monster", Row("monster", ("id", "9"), ("level", "1"), ("xpmin", "50"), ("xpmax", "50"), ("drop", "2"), ("chip", $"{Ruby};10000"), ("respawn", "60")));
        _home.Put("@monstercard", Row("monstercard", ("id", "1"), ("monster", "9"), ("chip", $"{Ruby}"), ("chips", "2"), ("right", "4")));
        _home.Put("@right", Arena.AdvantageRow(4, eAddonEffectType.eAETADDEXTEXP, .5f));
        Assert.True(MonsterData.Load(_home.Data._arrMonsterData) && CMonsterCardData.Load(_home.Data._ListMonsterCardData) && RightData.Load(_home.Data._dicRightData));
        _home.Game.SetServerTime(1000);
        var hero = _home.Hero;
        var beaten = new List<Monster>();
        hero.Killed += beaten.Add;
        for (int i = 0; i < 3; i++)
            hero.OnKillTarget(new Monster(_home.Data.GetMonsterData(9)!));
        Assert.Empty(hero._killTimes); // only kills on a layer are recorded
        hero.DidKill(eBlockFuncType.eBFTypeMonsterNormal, beaten[0].GetMonsterData());
        // Three kills give 3 × 50 = 150 experience and 3 × 3 = 9 potions. DidKill has recorded the
        // time 1000 for monster 9.
        Assert.Equal((3, 150, 1000u, 9u), (beaten.Count, hero.GetExp(), hero._killTimes[9], hero.GetItemPackage().GetItemOverlayAmount(Potion, onlyOpen: true)));
        Assert.Equal($"{Potion}:3", DescribeDrops(hero)); // the third kill brings no piece, because the card is complete
        Assert.True(hero.IsAway(_home.Data.GetMonsterData(9)!));
        // The respawn time is over at exactly 1000 + 60.
        _home.Game.SetServerTime(1060);
        Assert.False(hero.IsAway(_home.Data.GetMonsterData(9)!));

        Assert.True(hero.HaveMonsterCardToGet());
        hero.ComponseMonster(Ruby);
        hero.OnKillTarget(new Monster(_home.Data.GetMonsterData(9)!));
        // The finished card grants advantage 4, which adds half to the experience: 50 × 1.5 = 75,
        // and 150 + 75 = 225. The card can't be claimed a second time.
        Assert.Equal((false, 225), (hero.HaveMonsterCardToGet(), hero.GetExp()));
    }

    [Fact]
    public void Events_add_to_what_a_fight_brings()
    {
        _home.Put("@monster", Row("monster", ("id", "9"), ("level", "1"), ("xpmin", "50"), ("xpmax", "50"), ("drop", "2")));
        Assert.True(MonsterData.Load(_home.Data._arrMonsterData));
        _home.Game.SetServerTime(1000);
        (_home.Game.Mode, _home.Data.Hero) = (FightMode.Dungeon, _home.Hero);
        // This event adds a drop of its own from table 2. Its time of 5000 lets BeatMonster tell
        // these potions from the monster's own.
        var drop = AddEvent(eEventType.eEventDropItem, 0, 0)._DropItemInfo;
        (drop._uDropTableID.data, drop._uNormalDropRate.data, drop._uDisappearTime.data) = (2, 10000, 5000);
        AddEvent(eEventType.eEventMulti, 300, 300); // counts only after the hero has claimed it
        var always = AddEvent(eEventType.eEventAllDayMulti, 250, 200);

        // The event that runs all day adds 200 percent to the experience, 50 + 100 = 150, and
        // doubles both kinds of potions from 3 to 6.
        Assert.Equal((6u, 6u, 150L), BeatMonster());
        Assert.Equal(10, _home.Hero.AddExp(10, appliesBonuses: false)); // events don't increase what a film has promised
        _home.Hero._fMultiEventTime.data = 60;
        // While claimed time remains, the 300 percent apply instead of the 200 and are not added
        // to them: 50 + 150 = 200, where both together would give 300.
        Assert.Equal((12u, 12u, 200L), BeatMonster());
        _home.Hero._fMultiEventTime.data = 0;
        // The clock stands at 1000. An event that ends at 1000 was still running, so one second
        // less is enough to end it.
        always._uEndTime = 999;
        Assert.Equal((3u, 3u, 50L), BeatMonster());
        // The events reach up to level 20, so at 21 the extra drop is gone too and only the
        // monster's own 3 potions remain.
        _home.Hero.SetMaxMapLev(21);
        Assert.Equal((3u, 0u, 50L), BeatMonster());

        // The event is returned after it has joined the list, so a test can still change its drop
        // or its end while the game uses it.
        CEventData AddEvent(eEventType kind, int loot, int exp)
        {
            var data = new CEventData { _uID = 70 + (uint)kind, _eEventType = kind, _uEndLevel = 20, _uStartTime = 900, _uEndTime = 1000, _ListServerID = { _home.Hero._idServer } };
            (data._nMulitDropItem.data, data._nMutliExp.data) = (loot, exp);
            _home.Data._ListEventData.Add(data);
            return data;
        }

        (uint Potions, uint Perishing, long Exp) BeatMonster()
        {
            var hero = _home.Hero;
            // Experience is set to zero here and the bag is emptied below, so each call reports
            // one kill alone.
            hero._uExp.data = 0;
            hero.OnKillTarget(new Monster(_home.Data.GetMonsterData(9)!));
            // Groups the stacks by their time: 0 for lasting things, 5000 for those of the event.
            // A lookup gives an empty group for a missing key, so a kill without perishable finds
            // counts as 0.
            var found = hero.GetItemPackage().Items.Where(static item => !item.IsEmpty).ToLookup(static item => item._uDisappearTime, static item => item._uOverlayCnt);
            var counts = ((uint)found[0].Sum(static count => count), (uint)found[5000].Sum(static count => count), hero.GetExp());
            foreach (var item in hero.GetItemPackage().Items)
                item.Clear();
            return counts;
        }
    }

    /// <summary>
    /// Clears the list of finds first, so the text describes this drop alone. The bag is not
    /// cleared and keeps what earlier drops brought.
    /// </summary>
    static string Drop(Player hero, uint table)
    {
        hero._dropItems.Clear();
        Assert.True(hero.OnDropTable(table, "monster"));
        return DescribeDrops(hero);
    }

    /// <summary>
    /// Keeps the order in which things were found and doesn't merge equal ones, so two separate
    /// blades read differently from a stack of two.
    /// </summary>
    static string DescribeDrops(Player hero) => string.Join(' ', hero._dropItems.Select(static item => $"{item._idData}:{item._uOverlayCnt}"));
}
