/*
 * Plays seasons of the explorer pass, and the making of a monster card, with a hero who has
 * reached depth 20. ComeOnDay moves the server clock to a day counted from the constructor's day 0
 * and lets the hero notice it. DoTask reports deeds to the hero, which fill the tasks and raise
 * the level; GetReward then hands out the prizes. The order of the days matters within a test,
 * since the pass keeps its state from one to the next.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

/// <summary>The explorer pass and the monster cards, with the game's own tables.</summary>
[Collection("game")]
public sealed class PassTests : IDisposable
{
    const uint Wednesday = 20_040, Gear = 102001;

    readonly RealGame _game = new();
    readonly Player _hero = new();

    public PassTests()
    {
        _game.Data.Hero = _hero;
        _hero.Create(null);
        _hero.SetMaxMapLev(20);
        _game.Game.Windows.Show<uiNotify>();
        ComeOnDay(0);
    }

    ExploreTask Pass => _hero.GetExploreTask();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Done_tasks_raise_the_level_of_the_pass_and_each_prize_comes_once()
    {
        Assert.All(Pass.Tasks, static task => Assert.True(Tally.Of(task.Data.type)!.IsOpen(20)));
        Assert.False(Pass.HaveReward());
        var task = Pass.Tasks.First();
        DoTask(task.Data.type, task.Data.count.data - 1);
        Assert.Equal(0u, Pass.GetLevel());
        DoTask(task.Data.type, 1);
        Assert.Equal((1u, (100u - 54, 58u)), (Pass.GetLevel(), Pass.GetExp())); // the task brings 100 points; the first level needs 54, the second 58
        // This is far more than the task can take: its count stops at the limit, and 500 points at
        // 100 a round mean five rounds.
        DoTask(task.Data.type, 100_000);
        Assert.Equal((task.Data.Limit, 500u), (task.Count, task.GetExp()));

        long gems = _hero.GetGem();
        // Both packs are filled to the last slot with gear, so that a prize that needs a place has
        // nowhere to go.
        foreach (var item in _hero.GetItemPackage().Items)
            item.Clear(); // new potions must not join a stack
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(Gear, 1, out _);
        while (_hero.GetTempPackage().GetEmptySlotAmount() > 0)
            _hero.GetTempPackage().CreateNewItem(Gear, 1, out _);
        var got = Pass.GetReward();
        Assert.Equal(10, _hero.GetGem() - gems);
        Assert.DoesNotContain(got, static prize => prize._uItemID > CommonDefine._CalcuteMaxItemID);
        Assert.True(Pass.HaveReward()); // the items wait until there is room
        Assert.Empty(Pass.GetReward());
        for (int place = 0; place < 6; place++)
            _hero.GetItemPackage().RemoveItemBySlot((uint)Array.FindLastIndex([.. _hero.GetItemPackage().Items], static item => item._idData == Gear));
        // Both claims together must come to the prizes that need no pack, up to the level reached,
        // so none is lost or doubled.
        Assert.Equal(Pass.Prizes.Count(prize => !prize.NeedsPack && prize.Level <= Pass.GetLevel()), got.Count + Pass.GetReward().Count);
        Assert.False(Pass.HaveReward());
    }

    [Fact]
    public void A_pack_opens_the_second_row_and_the_next_season_begins_anew()
    {
        var box = _game.Data.GetGiftBoxByProductID("iap_explore5")!;
        Assert.NotNull(_hero.Buy(box));
        Assert.Null(_hero.Buy(box)); // the pack would bring nothing more
        Assert.Equal((7u, 14), (Pass.GetLevel(), Pass.GetReward().Count));

        // The prizes taken must be in the save as well, or loading it would let the hero take all
        // 14 again.
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        Assert.Equal(Pass.PackJsonData().ToJsonString(), again.GetExploreTask().PackJsonData().ToJsonString());
        Assert.Empty(again.GetExploreTask().GetReward());

        // A day before the start must not end the season; day 6 still belongs to it, and day 8 to
        // the next.
        ComeOnDay(-1);
        Assert.Equal((7u, false), (Pass.GetLevel(), Pass.HaveReward()));
        ComeOnDay(6);
        Assert.Equal(7u, Pass.GetLevel());
        ComeOnDay(8);
        Assert.Equal((0u, 0u, false), (Pass.GetLevel(), Pass.UnlockLevel, Pass.HaveReward()));

        // A clock that was wrong for a moment brings nothing twice, and takes nothing.
        DoTask(Pass.Tasks.First().Data.type, 100_000);
        int prizes = Pass.GetReward().Count;
        uint level = Pass.GetLevel();
        // Level 0 here shows that the far day has another season, so the level found again on day
        // 9 must have outlived the jump.
        ComeOnDay(4000);
        Assert.Equal(0u, Pass.GetLevel());
        ComeOnDay(9);
        Assert.Equal((level, false), (Pass.GetLevel(), Pass.HaveReward()));
        Assert.NotEqual(0, prizes);
        DoTask(Pass.Tasks.Last().Data.type, 100_000);
        long food = _hero.GetPetFood();
        // ToArray settles the list now; asked after day 15, CanTake would answer for the new
        // season.
        var left = Pass.Prizes.Where(Pass.CanTake).ToArray();
        ComeOnDay(15);
        Assert.Equal((0u, food + left.Where(static prize => prize.Id == Resource.PetFood).Sum(static prize => prize.Count)), (Pass.GetLevel(), _hero.GetPetFood())); // the hero gets the prizes that he had not taken
        Assert.Contains(left, static prize => prize.Id == Resource.PetFood);
    }

    [Fact]
    public void A_hero_with_the_lasting_pass_begins_each_season_at_a_higher_level()
    {
        _hero.GetRoleRight().AddRight(_game.Data._dicRightData.First(static right => right.Value._type == eAddonEffectType.eAETExploredForever).Key, _eRightEvent.Ever);
        // Days 1 and 2 share a season and day 8 lies in the next: the 15 levels are a start, not
        // something added day by day.
        foreach (int day in new[] { 1, 2, 8 })
        {
            ComeOnDay(day);
            Assert.Equal(15u, Pass.GetLevel());
        }
    }

    [Fact]
    public void Now_and_then_a_season_is_long_and_its_packs_follow_on_each_other()
    {
        const int LongSeasonDay = 38;
        Assert.Equal(20u, Pass.GetMaxLevel());
        ComeOnDay(LongSeasonDay);
        Assert.Equal(60u, Pass.GetMaxLevel());
        Assert.Equal(0u, Take("iap_newexplore5", unlocks: 20));
        // Each pack is offered from its own level on and lifts the pass by 15. Bought at 20 the
        // first leads to 35, so tasks must close the gap to 40 before the second.
        foreach (var (product, from) in new[] { ("iap_newexplore6", 20u), ("iap_newexplore10", 40u) })
        {
            Assert.Null(Pass.OfferedPack);
            while (Pass.GetLevel() < from)
                DoTask(Pass.Tasks.First(static task => !task.IsAllFinish()).Data.type, 1);
            Assert.Equal(15u, Take(product, unlocks: 60));
        }
        Assert.Null(Pass.OfferedPack);
        // Day 65 still lies in the long season, day 66 in an ordinary one that starts at level 0.
        ComeOnDay(LongSeasonDay + 27);
        Assert.Equal(60u, Pass.GetMaxLevel());
        ComeOnDay(LongSeasonDay + 28);
        Assert.Equal((20u, 0u), (Pass.GetMaxLevel(), Pass.GetLevel()));

        uint Take(string product, uint unlocks)
        {
            uint level = Pass.GetLevel();
            Assert.Equal(product, Pass.OfferedPack);
            Assert.NotNull(_hero.Buy(_game.Data.GetGiftBoxByProductID(product)!));
            Assert.Equal(unlocks, Pass.UnlockLevel);
            return Pass.GetLevel() - level;
        }
    }

    [Fact]
    public void The_pass_has_a_task_for_wings_only_if_they_can_grow_often_enough()
    {
        _hero.SetMaxMapLev(600);
        Assert.True(AsksForWings());
        (_hero._uWingLevel, _hero._uWingStars, _hero._uCornerLevel) = (_game.Data.GetGameConfig()._uWingMaxLv.data, 4, 1);
        Assert.True(AsksForWings()); // the wings can still grow ten times, and the task asks for ten
        _hero._uCornerLevel++;
        Assert.False(AsksForWings());

        // The command runs on each call, so that the tasks are chosen with the wings as they are
        // now.
        bool AsksForWings()
        {
            Commands.Find("EXPLORE")!.Run(_hero, new("EXPLORE 28")); // a season of 28 days has a task of every kind
            return Pass.Tasks.Any(static task => task.Data.type == _eExploreTaskType.WING);
        }
    }

    [Fact]
    public void Experience_from_a_task_that_no_longer_exists_still_counts()
    {
        // Text and plain numbers are mixed here. Of the four task entries, one of them shorter
        // than the rest and one no list at all, two tasks come out.
        Pass.UnpackFromJsonData(JsonNode.Parse("""{"startTime":5,"task":[["0","999","12"],["1","3","24"],["7","1"],5],"explorereward":[{"rewardtype":1,"days":"7","reward":"1_1_20_2;2_2;3_1_5"},{"rewardtype":2,"reward":"1_1_9"}],"extExp":3,"vip":"1"}""")!);
        Assert.Equal([500u, 200u], Pass.Tasks.Select(static task => task.GetExp()));
        Assert.Equal((20u, 14), (Pass.UnlockLevel, Pass.GetReward().Sum(static prize => prize._nItemNum)));
    }

    [Fact]
    public void A_monster_card_is_made_once_of_its_pieces_and_its_daily_bonus_comes_at_once()
    {
        _hero.UnlockFirstCards();
        var card = _game.Data._ListMonsterCardData[0];
        _game.Data._dicRightData[card._uRightID] = new() { _type = eAddonEffectType.eAETFreeFreshShop, _value = 1 };
        // One piece short makes no card. Three more give two above the price, and these two are
        // left after the making.
        _hero.GetReward(card._uMonstChipID, card._nMonstChipNum.data - 1, "test");
        Assert.False(_hero.ComponseMonster(card._uMonstChipID));
        _hero.GetReward(card._uMonstChipID, 3, "test");
        int refreshes = _hero._nFreeShopFreetime.data;
        Assert.True(_hero.HaveMonsterCardToGet() && _hero.ComponseMonster(card._uMonstChipID));
        Assert.Equal((refreshes + 1, 2), (_hero._nFreeShopFreetime.data, _hero.GetMonsterCardStatusByChipID(card._uMonstChipID)!._nChipNum));
        _hero.GetReward(card._uMonstChipID, 50, "test");
        Assert.False(_hero.HaveMonsterCardToGet() || _hero.ComponseMonster(card._uMonstChipID));
    }

    /// <summary>
    /// The time is ten hours into the day. A uint plus an int is computed as a long, so a negative
    /// day goes back instead of wrapping.
    /// </summary>
    void ComeOnDay(int day)
    {
        _game.Game.SetServerTime(Calendar.StartOf((uint)(Wednesday + day)) + 10 * 3600);
        _hero.UpdateTimeEvent();
    }

    /// <summary>
    /// Finds the first deed whose tally counts for this kind and reports it to the hero, so the
    /// task is reached through him and not written to directly. A kind without a deed throws.
    /// </summary>
    void DoTask(_eExploreTaskType kind, long times) => _hero.Did(Enum.GetValues<Deed>().First(deed => Tally.Of(deed).Pass == kind), times);
}
