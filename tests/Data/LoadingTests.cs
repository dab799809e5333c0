namespace Gloamhold.Tests;

[Collection("game")]
public sealed class LoadingTests : IDisposable
{
    readonly BareGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_game_loads_past_tables_that_are_missing_or_broken()
    {
        _game.Put("@badname", "who", "Ada", " ", "", "Grace");
        _game.Put("@exp", "1,2,3", "10,20,x");
        _game.Put("@player_name_zh_a", "id,name", "1,小", "two,大", "3,老");
        // The cell x costs just its own row: the rows around it still give 77 and 78, and the
        // table as a whole doesn't count as failed.
        _game.Put("@suit", "id,pieces,right,text", "4,2,77,0", "4,4,x,0", "5,2,78,0");
        var data = _game.Load();

        Assert.Equal(["Ada", "Grace"], data._arrBadName);
        Assert.Equal((20u, uint.MaxValue), (data.GetUpgradeNeedExp(2), data.GetUpgradeNeedExp(3))); // a level without a number is the last one
        Assert.Equal(["小", "老"], data._arrPlayerNameZhA);
        Assert.Equal((77u, 78u), (data.GetSuitData(4, 2)?._idRight, data.GetSuitData(5, 2)?._idRight));
        Assert.Contains("LoadItemData failed!", _game.Errors);
        Assert.Contains("@suit, row 2, column 2 (right): \"x\" is not what belongs here", _game.Errors);
        Assert.DoesNotContain("Load suit.txt failed!", _game.Errors);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(100)]
    public void The_config_table_is_read_by_row_numbers(int workers)
    {
        int tiers = 74 + workers; // the table has a price for each worker, which shifts all rows below
        string[] rows = [.. Enumerable.Range(0, tiers + 200).Select(row => row.ToString())]; // each row contains its own index
        // The prices start at row 71, one row for each worker. With 3 workers they fill rows 71 to
        // 73 and the pet reset price stands in row 74; with 100 they end at row 170 and it stands
        // in row 171.
        rows[31] = workers.ToString();
        rows[54] = "5;10;20";
        rows[tiers + 149] = "20_501;40_502;60";
        rows[tiers + 191] = "300_90.5_7001";
        rows[3] = "many";
        _game.Put("@config", rows);
        _game.Load();
        var config = _game.Data.GetGameConfig();

        Assert.Equal(70, config._maxPlayerLevel); // the default
        Assert.Contains("@config, row 3: \"many\" is not what belongs here; 70 holds instead", _game.Errors);
        // Index 7 lies past the three amounts and gets the last one, 20.
        Assert.Equal((5, 20, 20), (config.GetFillEnergyAmount(0), config.GetFillEnergyAmount(2), config.GetFillEnergyAmount(7)));
        Assert.Equal((71, 70 + workers), (config._arrMineworkerCostMoney[0], config._arrMineworkerCostMoney[workers - 1]));
        Assert.Equal((71 + workers, 73f + workers), (config._uPetResetGem.data, config._fPetFoodExchangeGem.data));
        Assert.Equal((uint)tiers + 37, config._arrContinueLevelStep[1]);
        Assert.Equal(((uint)tiers + 37 + 9, (uint)tiers + 37 + 10), (config._arrLoginRewardMixID[1, 1], config._arrLoginRewardMixCnt[1, 1]));
        // The third entry, 60, has no text id, so both arrays hold 0 there.
        Assert.Equal([20, 40, 0], config._arrEquipLayer);
        Assert.Equal([501, 502, 0], config._arrEquipLayerTxt);
        Assert.Equal((300u, 90.5f, 7001u), (config._crazyMap.data, config._crazyTime.data, config._crazyStatusID.data));
        Assert.Equal(tiers + 198, config._topbattleJew[0]);
    }
}
