/*
 * Reads items from several forms of save data and checks the rules for sockets, rare finds,
 * chests, VIP advantages and cool-downs. Each test case gets its own Household, changes its hero
 * and bag directly and reads the result back. A test with tables of its own has to Put the rows
 * first and then call the matching Load, before it makes anything that depends on them. The "game"
 * collection keeps these tests from running at the same time as others that use
 * GameApplication.Instance.
 */
using System.Text.Json.Nodes;
using static Gloamhold.Tests.Household;
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class ItemTests : IDisposable
{
    const uint NobleJewel = 301043;

    readonly Household _home = new();

    Player Hero => _home.Hero;

    ItemPackage Bag => _home.Hero.GetItemPackage();

    public void Dispose() => _home.Dispose();

    /// <summary>Older saves of gear have more fields: an enchantment, and one or two without a meaning.</summary>
    [Theory]
    [InlineData("""["7",2,"111001","1","1","2","301001","0","0",PROPERTIES,"0","3","0","0","0","0","0","1","0","9"]""", 9)]
    [InlineData("""["7",1,"111001","1","1","2","5.5","0","2","301001","0","0",PROPERTIES,"0","3","0","0","0","0","0","1","0"]""", 0)]
    [InlineData("""["7",0,"111001","1","1","x","2","5.5","0","2","301001","0","0","x",PROPERTIES,"0","3","0","0","0","0","0","1"]""", 0)]
    [InlineData("""["7","111001","1","1","x","2","5.5","0","2","301001","0","0","x",PROPERTIES,"0","3","0","0","0","0","0","1"]""", 0)]
    [InlineData("""{"id":111001,"Cnt":1,"LK":1,"StrLev":4,"DT":2,"DV":5.5,"DP":0,"GSCnt":2,"G0":301001,"G1":0,"G2":0,"RT0":5,"RV0":12,"RP0":0,"RT1":5,"RV1":0,"RP1":0.05}""", 0)]
    public void Gear_of_any_save_is_read(string saved, uint instance)
    {
        var item = new Item();
        // The word PROPERTIES becomes six groups of type, value and percent: type 5 with value 12,
        // type 5 with percent 0.05, and four groups of zeros. The row in object form lacks the
        // word, so Replace changes nothing there, and its RT, RV and RP fields give the same two
        // properties.
        item.UnpackFromJsonData(JsonNode.Parse(saved.Replace("PROPERTIES", """ "5","12.0000","0.0000","5","0.0000","0.0500","0","0","0","0","0","0","0","0","0","0","0","0" """))!, Hero);
        Assert.Equal((Blade, 1u, 1, 2u, Ruby, 2u, instance), (item._idData, item._uOverlayCnt, item._nEquitLock, item._uGemSlotCnt, item._arrGem[0], item.GetItemColorLev(), item._uInstanceID));
        Assert.Equal((12f, .05f), (item._arrRandomVal[0], item._arrRandomPercent[1]));
        Assert.Equal((true, saved[0] == '[' ? 3u : 0u), (item.IsEquipmentRandomPropertyUnlock(0), item._arrRandomFlashTimes[0])); // one property is always unlocked
    }

    [Theory]
    [InlineData("""["7",3,"111001","1","1"]""")]
    [InlineData("""["7",2,"999","1","1"]""")]
    [InlineData("""["7"]""")]
    [InlineData("5")]
    public void An_unknown_item_in_a_save_leaves_its_slot_empty(string saved)
    {
        // A known blade whose row breaks off, an unknown id, a row with a single field and a bare
        // number must all end in an empty item, without an exception.
        var item = new Item();
        item.UnpackFromJsonData(JsonNode.Parse(saved)!, Hero);
        Assert.True(item.IsEmpty);
    }

    [Fact]
    public void A_jewel_leaves_its_socket_only_if_there_is_room()
    {
        var blade = Bag.CreateNewItem(Blade, 1, out _)!;
        blade._arrGem[1] = Ruby;
        // The ruby went straight into the array, so the attributes are computed again before its 5
        // magic is checked.
        blade.ReCalaculateAttr(Hero);
        Assert.False(blade.UnmountGem(Hero, idx: 0, tryTemp: false));
        while (Bag.CreateNewItem(Coat, 1, out _) is not null) ;
        Assert.False(blade.UnmountGem(Hero, idx: 1, tryTemp: false));
        Assert.Equal(5, blade._itemAttr.GetVal(eRoleAttr.eRAMagicVal));
        // With the bag full of coats, the jewel can leave only into the temporary package. The
        // refused try before must not have cost the blade its magic.
        Assert.True(blade.UnmountGem(Hero, idx: 1, tryTemp: true));
        Assert.Equal((0f, false, $"1×{Ruby}"), (blade._itemAttr.GetVal(eRoleAttr.eRAMagicVal), blade.HaveGem(), DescribeSlots(Hero.GetTempPackage(), 0, 80)));
    }

    [Fact]
    public void Rare_things_are_counted_for_good_and_jewels_also_in_gear()
    {
        Hero.AddGameItemRecord(NobleJewel, 2, bIAP: true);
        Hero.AddGameItemRecord(301013, 1, bIAP: false);
        Hero.AddGameItemRecord(Ore, 9, bIAP: true);
        // Two bought jewels and one found make 3; the nine pieces of ore raise neither count.
        Assert.Equal((3u, 2u, 0u), (Hero.GetTotal(Treasure.NobleGem), Hero.GetBoughtTotal(Treasure.NobleGem), Hero.GetTotal(Treasure.Scale)));

        Bag.CreateNewItem(Blade, 1, out _)!._arrGem[2] = NobleJewel;
        Hero.GetEquipPackage().CreateNewItem(Coat, 1, out _, 1)!._arrGem[0] = 301028;
        Assert.Equal((1u, 1u, 0u), (Hero.GetGemByID(NobleJewel), Hero.GetGemByID(301028), Hero.GetGemByID(301014)));
    }

    [Fact]
    public void A_chest_is_used_up_only_after_the_players_choice()
    {
        const uint Chest = 408201;
        _home.Put("@item", Row("item", ("id", $"{Chest}"), ("kind", "2"), ("stack", "10"), ("use", "18")));
        Assert.True(ItemData.Load(_home.Data._arrItemData));
        var opened = new List<uint>();
        GameApplication.Instance.ChestOpened += opened.Add;
        Hero.Gain(Chest, 2);
        Assert.True(Bag.UseItem(Hero, Chest));
        Assert.Equal([Chest], opened);
        // UseItem has returned true, but it only raised ChestOpened, so both chests are still
        // there.
        Assert.Equal(2u, Bag.GetItemOverlayAmount(Chest, onlyOpen: true));
    }

    [Fact]
    public void The_advantages_of_VIP_levels_count_after_a_restart_too()
    {
        _home.Put("@right", Arena.AdvantageRow(4, eAddonEffectType.eAETADDEXTEXP, .5f));
        _home.Put("@viplevel", "1,10,1_5,4,0", "2,20,1_5,4,0", "3,30,1_5,4,0");
        Assert.True(RightData.Load(_home.Data._dicRightData) && CVipLevelData.Load(_home.Data._dicVipLevelData));
        Hero.Create(null);
        Hero._uVipRewardLv.data = 2;
        var again = new Player();
        again.Create(Hero.PackToJsonData(bSynch: false));
        // Level 2 counts 0.5 twice, for levels 1 and 2 but not for 3. Only the level was set on
        // the first hero, so the advantage has to follow from the saved level.
        Assert.Equal(1, again.GetRoleRight().GetAddVauleByType(eAddonEffectType.eAETADDEXTEXP));
    }

    [Fact]
    public void A_used_potion_has_a_cool_down()
    {
        Hero.SetItemCoolTime(3, 2);
        Hero.SetItemCoolTime(99, 2);
        Hero.UpdateFix(1.5f);
        // Number 3 goes from 2 to 0.5 seconds and then stops at 0 instead of falling below it; for
        // 99 nothing is kept.
        Assert.Equal((.5f, 0f), (Hero.GetItemCoolTime(3), Hero.GetItemCoolTime(99)));
        Hero.UpdateFix(1.5f);
        Assert.Equal(0, Hero.GetItemCoolTime(3));
    }
}
