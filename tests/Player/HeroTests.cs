/*
 * Checks the hero's state and his save: what a new hero owns, how he grows, and what loading does
 * with missing, damaged or impossible data. Create(null) makes a new hero, while Create with a
 * text loads one, and PackToJsonData writes that text. The tests of saves start from FullHero,
 * which fills many fields with values that a new hero doesn't have. All heroes here work with the
 * small tables of Household, so a change to those tables changes the expected numbers.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using static Gloamhold.Tests.Household;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class HeroTests : IDisposable
{
    readonly Household _home = new();

    public void Dispose() => _home.Dispose();

    [Fact]
    public void A_new_hero_sets_out_with_what_everybody_gets()
    {
        var hero = _home.Hero;
        hero.Create(null);
        var config = _home.Data.GetGameConfig();
        Assert.Equal((config._uInitCoin.data, config._uInitGem.data + 100, config._uEnergyMax.data), (hero.GetMoney(), hero.GetGem(), hero.GetEnergy()));
        // The places in the first text are the slots of the gear rows: coat 1, gloves 5 and blade
        // 9, with a dash for each empty slot between. The potions lie at index 100 of the item
        // package.
        Assert.Equal(($"- 1×{Coat} - - - 1×{Gloves} - - - 1×{Blade}", $"5×{Potion}"), (DescribeSlots(hero.GetEquipPackage(), 0, 10), DescribeSlots(hero.GetItemPackage(), 100, 20)));
        Assert.Equal((hero.GetMaxHp(), hero.GetMaxMp()), (hero.GetHp(), hero.GetMp()));
        Assert.Equal((5L, uint.MaxValue, 20, 1u), (hero.GetPVPToken(), hero._uPVPRank.data, hero._uRefreshTimes[(int)_eRefreshType.Slot], hero._uContinuousLogin.data));
    }

    [Fact]
    public void Experience_raises_the_heros_level()
    {
        (_home.Data._arrExp[0], _home.Data._arrExp[1], _home.Data._arrExp[2]) = (100, 200, 300);
        var hero = _home.Hero;
        hero.Create(null);
        // Energy and health are lowered first, to show what a new level does to them: health is
        // filled up, energy is not.
        hero.AddEnergy(-5);
        hero.ResetHp(1);
        // The levels cost 100, 200 and 300, so 650 lifts the hero from level 1 to 4 and leaves 50.
        // Three levels at 4 points each make the 12 free points.
        Assert.Equal(650, hero.AddExp(650));
        Assert.Equal((4u, 50L, 12u, hero.GetMaxHp()), (hero.GetLevel(), hero.GetExp(), hero._uLeaveAttrPoints.data, hero.GetHp()));
        Assert.Equal(hero.GetEnergyMax() - 4, hero.GetEnergy());
        (hero._uLeaveAttrPoints.data, hero._uStrVal.data) = (0, 12);
        // All 12 spent points become free again.
        hero.ResetAttrPoint();
        Assert.Equal((12u, 0u), (hero._uLeaveAttrPoints.data, hero._uStrVal.data));

        hero.AddDoubleExpTime(60);
        Assert.Equal((20L, 10L), (hero.AddExp(10), hero.AddExp(10, appliesBonuses: false)));
        // The sum of both calls is far beyond what a long can hold. The experience must stop at
        // the maximum and not wrap around to a negative number.
        hero.AddExp(long.MaxValue);
        hero.AddExp(long.MaxValue); // the hero has the highest level
        Assert.Equal((4u, long.MaxValue), (hero.GetLevel(), hero.GetExp()));
    }

    [Fact]
    public void Changed_attributes_count_at_once()
    {
        var hero = _home.Hero;
        hero.Create(null);
        long before = hero.GetMaxHp();
        hero._uVitVal.data = 2;
        hero.SetAttrNeedCalculate(); // as after a change of pets, rides, artifacts or statuses
        // The flag only asks for the calculation, which has been done by the end of this update.
        // The two points then bring 30 more health.
        hero.UpdateFix(.02f);
        Assert.Equal(before + 30, hero.GetMaxHp());
    }

    /// <summary>A table that lost its rows, for example in a bad patch, must not cost the hero anything.</summary>
    [Fact]
    public void Things_that_the_tables_lack_for_a_while_stay_in_the_save()
    {
        // The things are described while the tables are still full, as the measure for the
        // comparison at the end.
        string save = FullHero().PackToJsonData(bSynch: false), things = DescribeItems(save);
        // A copy is needed, because Clear empties the very list that the game uses.
        var rows = _home.Data._arrItemData.ToArray();
        _home.Data._arrItemData.Clear();
        var poor = new Player();
        poor.Create(save);
        Assert.Equal("", DescribeSlots(poor.GetEquipPackage(), 0, 10));
        _home.Data._arrItemData.AddRange(rows);
        // The rows must be back before this, since DescribeItems loads the save into another hero
        // who needs them to know his things.
        Assert.Equal(things, DescribeItems(poor.PackToJsonData(bSynch: false)));

        static string DescribeItems(string save)
        {
            var hero = new Player();
            hero.Create(save);
            return $"{hero.GetEquipPackage().PackJsonData()} {hero.GetItemPackage().PackJsonData()} {hero.GetTempPackage().PackJsonData()}";
        }
    }

    [Fact]
    public void Other_players_see_neither_the_heros_account_nor_his_gems()
    {
        // FullHero has an account and 77 gems, so their absence from the text means that they were
        // left out.
        string shown = FullHero().PackToJsonData(bSynch: true);
        Assert.DoesNotContain("ada@", shown);
        Assert.DoesNotContain("_nGem", shown);
    }

    [Fact]
    public void A_damaged_or_hostile_hero_is_refused()
    {
        var hero = FullHero();
        string save = hero.PackToJsonData(bSynch: false);
        // The replacements rely on the exact text of the save, such as the 77 gems from FullHero.
        // One that finds nothing leaves a good save, which Create accepts, and the test fails.
        string[] broken =
        [
            "{", "[]", "7", "{}", save[..^30], save.Replace("\"_nGem\":77", "\"_nGem\":\"many\""), save.Replace("\"_nGem\"", "\"_nJam\""), save.Replace("\"LEV\"", "\"LEF\""),
            save.Replace("\"mines\":[[", "\"mines\":[[],["),
            save.Replace("\"extdata\":{", "\"extdata\":[{").Replace("}}", "}]}"), """{"basedata":5,"extdata":5}""", """{"basedata":[],"extdata":[]}""",
        ];
        // Every kind of damage must end in a JsonException or a type derived from it. Any other
        // exception fails the test.
        foreach (string text in broken)
            Assert.ThrowsAny<JsonException>(() => new Player().Create(text));
        // The failed attempts must not have changed the hero who was there before.
        Assert.Equal(save, hero.PackToJsonData(bSynch: false));
    }

    [Fact]
    public void Impossible_values_in_a_save_are_corrected()
    {
        var save = JsonNode.Parse(FullHero().PackToJsonData(bSynch: false))!;
        var (build, own) = (save["basedata"]!, save["extdata"]!);
        (build["WLEV"], build["WSTARS"], build["STR"], own["_uPackageCnt"], own["_uStoreCnt"]) = (uint.MaxValue, uint.MaxValue, uint.MaxValue, 5000, 0);
        build["SK"] = JsonNode.Parse("""{"SKA":2000000000}""");
        build["pets"] = JsonNode.Parse("""[[],5,null,["x"]]""");
        // Only the last row shows up from slot 100 on, with its 4000000 potions cut down to a
        // stack of 20. The others have an index far too high, an unknown item, no row at all, or a
        // 9 where the good row has a 2.
        own["normalitems"] = JsonNode.Parse("""[["9999",2,"401001","1","0"],["3",2,"999","1","0"],7,["4",9,"401001","1","0"],["100",2,"401001","4000000","0"]]""");
        var hero = new Player();
        hero.Create(save.ToJsonString());
        // Impossible strength falls to 0 and its points are given back: level 3 is two levels
        // above the first, at 4 points each, which makes 8.
        Assert.Equal((17u, 5u, 0u, 8u, 100u), (hero._uWingLevel, hero._uWingStars, hero._uStrVal.data, hero._uLeaveAttrPoints.data, hero.GetPackageSize()));
        Assert.Equal($"20×{Potion}", DescribeSlots(hero.GetItemPackage(), 100, 350)); // a single slot holds no more
    }

    /// <summary>
    /// Returns the hero of the household himself, made new and then filled, so a second call in a
    /// test would overwrite the first result.
    /// </summary>
    Player FullHero()
    {
        var hero = _home.Hero;
        hero.Create(null);
        (hero._sName, hero._strAccID, hero._idPlayer) = ("Ада \"小\" 🦔", "ada@gloam.example", 7);
        // Level 3 goes with 8 points in all, here 5 in strength and 3 free. Another sum would not
        // fit the rule by which loading corrects points.
        hero._uLevel.data = 3;
        (hero._uStrVal.data, hero._uLeaveAttrPoints.data) = (5, 3);
        hero.GetPurse(Resource.Gems)!.Held = 77;
        // The amount is more than a uint can hold, so a purse cut down to 32 bits would show.
        foreach (uint id in new[] { Resource.Iron, Resource.Vouchers, 25u, 55u })
            hero.Gain(id, 1_000_000_000_000);
        hero.GetTempPackage().CreateNewItem(Ore, 3, out _);
        hero.Gain(Blade, 1);
        // The blade lies at 101, because the potions of a new hero already take slot 100.
        hero.GetItemPackage().GetItemByIdx(101)!.GenerateRandomAttr(Item.MaxProperties, hero);
        hero.AddMonsterChip(Ruby, 3);
        hero.AddHeaderFrame(22);
        hero._killTimes[9] = 1000;
        hero.SetTowerPveLev(12);
        hero.AddDoubleExpTime(12.5f);
        (hero._createTime.data, hero._uRoadOfHeroData3.data) = (5, 6);
        hero.SetRoadOfHeroData1Got(6, 5);
        hero.SetRoadOfHeroData2Count(6, 4, 3);
        hero.SetPopularStatus(2, 9);
        (hero._fGameTime, hero._nWingCost.data, hero._uLearnFlag) = (1e9 + .25, -7, ulong.MaxValue);
        (hero._arrShortcutBar[4], hero._uRefreshTimes[1], hero._oneKeySell[5], hero._arrCallShopItem[3]) = (Potion, 3, true, 1);
        hero.AddMailStatus(new() { uMailID = 12, nType = CMailStatus.Public, uGetTime = 7 });
        var record = new SpecialLevelRecordInfo();
        (record._id.data, record._uBestRecord.data, record._curBestRecord.data, record._uGetBox[2]) = (4, 900, 800, 1);
        hero.UpdateSpecialRecordInfo(record);
        // The attributes are calculated before the health is set, so that 123 is measured against
        // the final maximum.
        hero.CalaculatePlayerAttr();
        hero.ResetHp(123);
        return hero;
    }
}
