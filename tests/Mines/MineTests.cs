/*
 * Follows the hero's mines from winning a vein to hiring miners, digging, upgrading and saving.
 * OpenMine gives him a vein and miners, and PassTime moves the server clock and lets the hero
 * update once, which is when mines dig and upgrades finish. Yields and waiting times come from the
 * clock, so one call can stand for a year or go back in time. The constructor's handler records
 * the hero's deeds in a list, against which the tests compare what was reported.
 */
using static Gloamhold.eBlockFuncType;
using static Gloamhold.eMineType;

namespace Gloamhold.Tests;

/// <summary>The hero's mines: how he wins them on layers, and what they yield.</summary>
[Collection("game")]
public sealed class MineTests : IDisposable
{
    const uint Start = 1_800_000_000, Hour = 3600, Year = 365 * 24 * Hour;

    readonly RealGame _game = new();
    readonly Player _hero = new();
    readonly List<(Deed Deed, long Amount, uint What)> _deeds = [];

    public MineTests()
    {
        _game.Data.Hero = _hero;
        _hero.Create(null);
        _hero.AddGem(int.MaxValue); // pays miners and upgrades without gold
        // Attached after Create and AddGem, so nothing they report gets into the list.
        _hero.DeedDone += (deed, amount, what) => _deeds.Add((deed, amount, what));
        _game.Game.SetServerTime(Start);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_mine_can_have_all_its_veins_and_their_guards_are_there_on_every_visit()
    {
        var layers = Enumerable.Range(1, 600).Select(static layer => new MapLevelConfig((uint)layer)).ToLookup(static config => config.Mine, static config => config.Layer);
        for (var mine = eMineGold; mine < eMineTypeMax; mine++)
            Assert.Equal(CommonDefine._maxMinePointsAmount, layers[mine].Count());
        // The guard must be there however often the hero came before. Visit 0 uses layer - 1
        // earlier entries, such as 598 for layer 599, and the others use 1 to 59.
        foreach (uint layer in (uint[])[4, 9, 14, 19, 599])
            for (int visit = 0; visit < 60; visit++)
                Assert.Single(new GameMap(layer, earlierEntries: visit == 0 ? (int)layer - 1 : visit).Blocks, static block => block.Kind == eBFTypeMineMonster && block.Monster != 0);
        Assert.DoesNotContain(new GameMap(15, earlierEntries: 14).Blocks, static block => block.Kind == eBFTypeMineMonster);
    }

    [Fact]
    public void A_hero_who_beats_the_guard_of_a_vein_owns_it_for_good()
    {
        // Both maps are made before the win, so both have the guard. The second stands for an old
        // map on which the vein could be won again.
        GameMap map = new(4, earlierEntries: 3), before = new(4, earlierEntries: 3);
        var guard = Guard(map);
        map.OnBeaten(_hero, guard);
        Assert.Equal((true, true, 1u), (guard.IsOpen, _hero.HasMineLevel(4), _hero.Mines[(int)eMineIron]._uMineFieldAmount));
        Assert.Equal([(Deed.WonIronMine, 1L, 4u)], _deeds);
        Assert.DoesNotContain(new GameMap(4, earlierEntries: 3).Blocks, static block => block.Kind == eBFTypeMineMonster);
        before.OnBeaten(_hero, Guard(before)); // nobody wins a vein twice
        Assert.Equal((1u, 1), (_hero.Mines[(int)eMineIron]._uMineFieldAmount, _deeds.Count));

        static GameMapBlock Guard(GameMap map) => map.Blocks.First(static block => block.Kind == eBFTypeMineMonster);
    }

    [Fact]
    public void Miners_dig_by_the_clock_up_to_what_the_store_holds()
    {
        var copper = OpenMine(eMineTong, 14, workers: 1); // yields less than one piece a minute
        // Eleven short steps give 7 pieces. The ten hours below give 420, which is 0.7 a minute,
        // so 11 minutes make 7.7. Fractions must be carried over from step to step, or each minute
        // would yield nothing.
        for (int minute = 0; minute < 11; minute++)
            PassTime(60);
        Assert.Equal(7, copper.GetValue());
        Assert.Equal(7, _deeds.Where(static deed => deed.Deed == Deed.MinedCopper).Sum(static deed => deed.Amount));

        string save = _hero.PackToJsonData(bSynch: false);
        // Loads the save into the same hero. The copper variable is still used afterwards, so
        // loading must fill the existing mine and not replace it.
        _hero.Create(save);
        PassTime(10 * (int)Hour); // the game was closed meanwhile
        Assert.Equal(7 + 420, copper.GetValue());
        // After the step back, digging is counted from the earlier time: 30 hours at 42 pieces
        // make 1260, and the two years neither add nor block anything.
        PassTime(-2 * (int)Year);
        PassTime(30 * (int)Hour); // mining goes on although the clock was set back
        Assert.Equal(7 + 420 + 1260, copper.GetValue());
        PassTime((int)Year);
        Assert.Equal((copper.GetStoreValueMax(), true), (copper.GetValue(), copper.IsFull));
        Assert.True(_deeds.Sum(static deed => deed.Deed == Deed.MinedCopper ? deed.Amount : 0) < 3 * copper.GetStoreValueMax()); // what a full store can't take doesn't count as mined

        _hero.UnassignMineWoker((uint)eMineTong);
        copper.AddValue(-1000);
        PassTime((int)Hour);
        Assert.True(_hero.AssignMineWorker((uint)eMineTong));
        // Updates with the clock unmoved. The hour without a miner must not be credited to the one
        // who has just arrived.
        PassTime(0);
        Assert.Equal(copper.GetStoreValueMax() - 1000, copper.GetValue()); // no miner was there in that hour
    }

    [Fact]
    public void Finds_stop_at_the_limit_of_the_store_but_promised_gifts_do_not()
    {
        var gold = _hero.Mines[(int)eMineGold];
        // Leaves room for a single coin, so the bag's gold has to be cut off at the limit. The
        // gold mine's store is the hero's purse.
        _hero.AddMoney(gold.StoreRoom - 1);
        _hero.OnDropTable(new MapLevelConfig(1).MoneyBagDrop, "moneybag");
        Assert.Equal((gold.GetStoreValueMax(), 0L), (_hero.GetMoney(), gold.StoreRoom));

        long room = _hero.Mines[(int)eMineIron].GetStoreValueMax();
        _hero.AddIron(room - 10);
        _hero.GetReward(Resource.Iron, 30, "test");
        // Of 30 pieces, 10 fit. The promised 30 then go over the limit, and a later find adds
        // nothing but must not cut the surplus either, so taking 5 leaves 25 above it.
        Assert.Equal(room, _hero.GetItemAmount(Resource.Iron));
        _hero.GetReward(Resource.Iron, 30, "test", GainKind.Promised);
        Assert.Equal(room + 30, _hero.GetItemAmount(Resource.Iron));
        _hero.GetReward(Resource.Iron, 30, "test");
        _hero.GetReward(Resource.Iron, -5, "test");
        Assert.Equal(room + 25, _hero.GetItemAmount(Resource.Iron));
    }

    [Fact]
    public void Miners_cost_gold_and_each_vein_has_room_for_five()
    {
        Assert.False(_hero.AssignMineWorker((uint)eMineIron));
        // Sets the purse to exactly 150, enough for one miner but not for two.
        _hero.AddMoney(-_hero.GetMoney() + 150);
        Assert.True(_hero.BuyMineWorker(bOnekey: false)); // costs 100 gold
        Assert.False(_hero.BuyMineWorker(bOnekey: false));
        Assert.Equal((50L, 1u), (_hero.GetMoney(), _hero.GetMineTotalWorker()));
        Assert.False(_hero.AssignMineWorker((uint)eMineIron)); // the hero has no vein yet
        var iron = OpenMine(eMineIron, 4, workers: 7);
        // One miner was hired before and seven here, 8 in all. The vein takes five, and the other
        // 3 stay without work.
        Assert.Equal((5u, 3u, 8u), (iron.GetWorker(), _hero.GetMineTotalWorker(), _hero.GetEmpolyWorkerTotal()));
        decimal rate = (decimal)_game.Data.GetGameConfig()._fCoinExchangeGem.data;
        // The condition does the buying, so price and gems are noted before each purchase and
        // compared in the body after it. The loop ends when the hero is refused at 100 miners. His
        // 50 gold stay untouched, because these are paid with gems.
        for (var (gold, gems) = (_hero.GetWorkerPrice(), _hero.GetGem()); _hero.BuyMineWorker(bOnekey: true); (gold, gems) = (_hero.GetWorkerPrice(), _hero.GetGem()))
            Assert.InRange(gems - _hero.GetGem(), 1, Math.Max(1, gold * rate)); // never more than the gold is worth
        Assert.Equal((100u, 50L), (_hero.GetEmpolyWorkerTotal(), _hero.GetMoney()));
    }

    [Fact]
    public void An_upgrade_takes_gold_and_time_and_no_clock_makes_it_longer()
    {
        var iron = OpenMine(eMineIron, 4, workers: 0);
        uint price = iron.GetUpgradeNeedCoin(), seconds = iron.Data!._arrUpgradeNeedTimeSec[0];
        long before = iron.GetStoreValueMax();
        _hero.AddMoney(-_hero.GetMoney() + price - 1);
        // One coin short: the call returns the price and starts nothing. With the full price it
        // returns 0, takes the gold, and no further price is asked while the upgrade runs.
        Assert.Equal(price, iron.DoUpgrade(bOnekey: false));
        _hero.AddMoney(1);
        Assert.Equal((0u, 0L, 0u), (iron.DoUpgrade(bOnekey: false), _hero.GetMoney(), iron.GetUpgradeNeedCoin()));
        iron.DoUpgrade(bOnekey: true); // one upgrade at a time
        Assert.Equal(1u, _hero._uMineUpgradeCnt.data);

        // With the clock a year back, the finish time lies far ahead. The upgrade must still end
        // after its normal time, counted from the new clock: not one second before, but on the
        // last.
        PassTime(-(int)Year);
        PassTime((int)seconds - 1);
        Assert.Equal(1u, iron.Level);
        PassTime(1);
        Assert.Equal((2u, 0u, true), (iron.Level, iron._uLevelUpgradeFinishTime, iron.GetStoreValueMax() > before));
        Assert.Contains((Deed.UpgradedMine, 1L, 0u), _deeds);
        // Eighteen passes are more than the 13 steps from level 2 to 15. The extra ones show that
        // the highest level stays and has no price.
        for (int level = 2; level < 20; level++)
        {
            iron.DoUpgrade(bOnekey: true);
            PassTime((int)Year / 2);
        }
        Assert.Equal((15u, 0u), (iron.Level, iron.GetUpgradeNeedCoin()));
    }

    [Fact]
    public void Every_upgrade_makes_room_and_its_price_fits_into_the_purse()
    {
        var gold = _game.Data.GetMineData(eMineGold)!;
        Assert.All(_game.Data._arrMineData, mine =>
        {
            // Sorting without duplicates gives the same list only if each level holds more than
            // the one before: 100, 100, 200 would fail.
            Assert.Equal(mine._arrMineMaxStoreValue.Distinct().Order(), mine._arrMineMaxStoreValue);
            // Pairs each upgrade's price with the gold store of the same level. A higher price
            // could not be saved up, since finds stop at that limit.
            Assert.All(mine._arrUpgradeNeedGold.Zip(gold._arrMineMaxStoreValue), static step => Assert.True(step.First <= step.Second));
        });
    }

    [Fact]
    public void Mines_are_saved_and_older_saves_with_fewer_values_are_read()
    {
        var silver = OpenMine(eMineSilver, 19, workers: 4);
        silver.OwnMine(39);
        silver.DoUpgrade(bOnekey: true);
        silver.AddValue(77);
        string saved = silver.PackJsonData().ToJsonString();
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        Assert.Equal(saved, again.Mines[(int)eMineSilver].PackJsonData().ToJsonString());
        // Spells out the saved form, because the order of the values is what loading relies on.
        // Here it holds level 1, 4 miners, 77 silver and 2 veins, on layers 19 and 39.
        Assert.Equal($"""["1","{Start + 60}","4","77","{Start}","0","","0","2","19","39"]""", saved);

        // A short save with four values: the missing ones get defaults, and the fourth is the
        // hero's gold.
        again.Mines[0].UnpackFromJsonData(System.Text.Json.Nodes.JsonNode.Parse("""["1","0","0","860"]"""));
        Assert.Equal((860L, 0u, 1u), (again.GetMoney(), again.Mines[0].GetWorker(), again.Mines[0].Level));
        // Values out of range are cut back: level 900 to 15, and the miners to 5, the room of one
        // vein. Of the veins 9, 9 and x, the duplicate and the unreadable one are dropped, which
        // leaves one.
        again.Mines[0].UnpackFromJsonData(System.Text.Json.Nodes.JsonNode.Parse("""["900","0","4000000000","5","0","0","","0","2","9","9","x"]"""));
        Assert.Equal((15u, 5u, 1u), (again.Mines[0].Level, again.Mines[0].GetWorker(), again.Mines[0]._uMineFieldAmount));
    }

    Mine OpenMine(eMineType type, uint layer, int workers)
    {
        // The vein has to come first, since a miner can't be assigned without one. Refusals are
        // ignored, so miners beyond the room of the vein are hired but stay idle.
        _hero.OwnMine(layer, (uint)type);
        for (int i = 0; i < workers; i++)
        {
            _hero.BuyMineWorker(bOnekey: true);
            _hero.AssignMineWorker((uint)type);
        }
        return _hero.Mines[(int)type];
    }

    void PassTime(int seconds)
    {
        // Adding a signed number to the unsigned time is done in long, so negative seconds work as
        // a step back as long as the result stays above zero.
        _game.Game.SetServerTime((uint)(_game.Game.GetServerTime() + seconds));
        // The short step is the same for a minute or a year, so mines must take the passed time
        // from the clock and not from this argument.
        _hero.UpdateFix(.02f);
    }
}
