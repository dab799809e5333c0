/*
 * Checks how the hero's things are stacked, sorted, moved, used and removed. One ItemPackage holds
 * both the bag for the dungeon, in the slots below FirstStorageSlot, and the storage at home, from
 * that slot on. ResetPackageOpenFlag decides which of them is open, and so where Gain puts things
 * and what onlyOpen counts. The tests compare slots as text: DescribeSlots writes count×id for a
 * filled slot and a dash for an empty one, and leaves out empty slots at the end.
 */
using static Gloamhold.Tests.Household;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class PackageTests : IDisposable
{
    const int FirstStorageSlot = CommonDefine._packageSize;

    readonly Household _home = new();

    Player Hero => _home.Hero;

    ItemPackage Bag => _home.Hero.GetItemPackage();

    public void Dispose() => _home.Dispose();

    [Fact]
    public void A_tidy_bag_has_whole_stacks_in_order()
    {
        Hero.ResetPackageOpenFlag(bInGame: true);
        foreach (var (place, id, count) in new[] { (1, Potion, 15u), (3, Ruby, 2u), (4, Sapphire, 1u), (6, Potion, 10u), (8, Ore, 3u), (9, Blade, 1u) })
        {
            var item = new Item();
            item.Create(id, Hero);
            item._uOverlayCnt = count;
            Bag.SetItem(place, item);
        }
        Bag.Cleanup(true);
        // The stacks of 15 and 10 potions become a full one of 20 and a rest of 5, and the gaps
        // between the slots are closed.
        Assert.Equal($"1×{Blade} 3×{Ore} 1×{Sapphire} 2×{Ruby} 20×{Potion} 5×{Potion}", DescribeSlots(Bag, 0, FirstStorageSlot));
    }

    [Fact]
    public void Things_go_where_they_are_needed()
    {
        Hero.Gain(Potion, 25);
        Hero.Gain(Ore, 4);
        Assert.Equal($"20×{Potion} 5×{Potion} 4×{Ore}", DescribeSlots(Bag, FirstStorageSlot, 9));

        Hero.ResetPackageOpenFlag(bInGame: true);
        Bag.ReadyForExplore();
        // Only the potions move into the bag. The ore keeps its storage slot, hence the two dashes
        // before it.
        Assert.Equal(($"20×{Potion} 5×{Potion}", $"- - 4×{Ore}"), (DescribeSlots(Bag, 0, FirstStorageSlot), DescribeSlots(Bag, FirstStorageSlot, 9)));

        Hero.Gain(Ore, 130); // far more than the bag can hold
        Assert.Equal(130u, Bag.GetItemOverlayAmount(Ore, onlyOpen: true));
        // The 130 pieces of ore make 13 full stacks of 10, which fill the bag together with the
        // two stacks of potions. The 4 in the closed storage don't count, and the next 7 have to
        // go to the temporary package.
        Assert.Equal(15, Bag.Items.Take(FirstStorageSlot).Count(static item => !item.IsEmpty));
        Hero.Gain(Ore, 7);
        Assert.Equal($"7×{Ore}", DescribeSlots(Hero.GetTempPackage(), 0, 80));
        Hero.CleanupToStorepackage();
        Assert.Equal($"7×{Ore}", DescribeSlots(Hero.GetTempPackage(), 0, 80)); // nothing gets into the storage while the hero is in the dungeon

        Hero.ResetPackageOpenFlag(bInGame: false);
        Hero.CleanupToStorepackage();
        // At home the 4, 130 and 7 pieces of ore come together as 141 in the storage, while the
        // potions stay in the bag for the next trip.
        Assert.Equal((141u, 0, $"20×{Potion} 5×{Potion}"), (Bag.GetItemOverlayAmount(Ore, onlyOpen: true), Hero.GetTempPackage().Items.Count(static item => !item.IsEmpty), DescribeSlots(Bag, 0, FirstStorageSlot)));
    }

    [Fact]
    public void Gear_only_goes_where_it_fits()
    {
        Bag.CreateNewItem(Blade, 1, out _);
        Bag.CreateNewItem(Coat, 1, out _);
        Hero.CalaculatePlayerAttr();
        long before = Hero.GetMaxHp();
        Hero.SpawnItem(bSrcEquipmentPackage: false, FirstStorageSlot, bTagEquipmentPackage: true, 1); // the wrong slot for a blade
        // The slot is the right one for a blade, but there is nothing in the source slot to put
        // on.
        Hero.SpawnItem(bSrcEquipmentPackage: false, FirstStorageSlot + 5, bTagEquipmentPackage: true, 9);
        Assert.Equal("", DescribeSlots(Hero.GetEquipPackage(), 0, 10));
        Hero.SpawnItem(bSrcEquipmentPackage: false, FirstStorageSlot, bTagEquipmentPackage: true, 9);
        // The blade adds 90 health. Nothing here calls CalaculatePlayerAttr again, so SpawnItem
        // itself must bring the attributes up to date.
        Assert.Equal((before + 90, $"- 1×{Coat}"), (Hero.GetMaxHp(), DescribeSlots(Bag, FirstStorageSlot, 9)));
        Hero.SpawnItem(bSrcEquipmentPackage: false, FirstStorageSlot + 5, bTagEquipmentPackage: true, 9); // an empty slot can't replace the coat
        Hero.SpawnItem(bSrcEquipmentPackage: true, 9, bTagEquipmentPackage: false, FirstStorageSlot + 1); // would put the coat into the slot of the blade
        Hero.SpawnItem(bSrcEquipmentPackage: true, 9, bTagEquipmentPackage: false, FirstStorageSlot);
        Assert.Equal((before, $"1×{Blade} 1×{Coat}"), (Hero.GetMaxHp(), DescribeSlots(Bag, FirstStorageSlot, 9)));
    }

    [Fact]
    public void A_used_item_is_gone_only_if_it_had_an_effect()
    {
        Hero.Gain(Potion, 2);
        Hero.Gain(Bread, 4);
        Hero.CalaculatePlayerAttr();
        Hero.ResetHp(1);
        Assert.True(Bag.UseItem(Hero, Potion));
        // From 1 health the potion adds 30 percent of the maximum, cut to a whole number, and
        // another 50.
        Assert.Equal(1 + (long)(.3 * Hero.GetMaxHp()) + 50, Hero.GetHp());

        // Zero fills the health up here, whereas ResetHp(1) above left the hero with 1.
        Hero.ResetHp(0);
        Assert.False(Bag.UseItem(Hero, Potion)); // the hero has full health
        Assert.False(Bag.UseItem(Hero, Ore));
        Assert.True(Bag.UseItem(Hero, Bread)); // the item is used up, although this depth has no prize
        Hero.SetMaxMapLev(30);
        Assert.True(Bag.UseItem(Hero, Bread));
        // One potion is left after the first use, and the prize of the second bread adds 4. Both
        // breads are gone, also the one without a prize.
        Assert.Equal((5u, 2u), (Bag.GetItemOverlayAmount(Potion, onlyOpen: true), Bag.GetItemOverlayAmount(Bread, onlyOpen: true)));

        while (Hero.Gain(Blade, 1)) ;
        // These 15 fill the open stack of 5 up to 20, so that the prize can't join it either.
        Bag.CreateNewItem(Potion, 15, out _);
        Assert.False(Bag.UseItem(Hero, Bread)); // the prize would have no room
        Assert.Equal((20u, 2u), (Bag.GetItemOverlayAmount(Potion, onlyOpen: true), Bag.GetItemOverlayAmount(Bread, onlyOpen: true)));
    }

    [Fact]
    public void A_full_bag_does_not_choose_what_a_parcel_brings()
    {
        const uint Parcel = 402052;
        _home.Put("@item",
            TableRows.Row("item", ("id", $"{Parcel}"), ("kind", $"{(int)eItemType.eItemTypeConsume}"), ("stack", "20"), ("use", "15"), ("effect", $"1_99_1_{Resource.Gems}_5_1_{Ore}_1")),
            TableRows.Row("item", ("id", $"{Ore}"), ("kind", $"{(int)eItemType.eItemTypeMaterial}"), ("stack", "1")));
        Assert.True(ItemData.Load(_home.Data._arrItemData));
        Hero.SetMaxMapLev(30);
        Hero.Gain(Parcel, 20);
        while (Bag.CreateNewItem(Ore, 1, out _) is not null) ;
        // The gems would need no slot, yet every try must fail. Otherwise a player with a full bag
        // could repeat the draw until it brings gems.
        Assert.All(Enumerable.Range(0, 20), _ => Assert.False(Bag.UseItem(Hero, Parcel)));
        Assert.Equal((0L, 20u), (Hero.GetGem(), Bag.GetItemOverlayAmount(Parcel, onlyOpen: true)));

        // Ore has a stack size of 1 here, so this frees exactly one slot, enough for either prize.
        Bag.DelItem(Ore, 1);
        var seen = new List<Item>();
        GameApplication.Instance.Unwrapped += seen.AddRange;
        Assert.True(Bag.UseItem(Hero, Parcel));
        // The draw is random, so the hero's gems tell which of the two prizes to expect: 5 gems or
        // 1 piece of ore.
        Assert.Equal(Hero.GetGem() > 0 ? (Resource.Gems, 5u) : (Ore, 1u), (seen.Single()._idData, seen.Single()._uOverlayCnt));
    }

    [Theory]
    [InlineData("use", "9", Resource.Souls)]
    [InlineData("exchange", "49_7", 49)]
    public void A_token_is_exchanged_with_its_whole_stack(string column, string text, uint becomes)
    {
        const uint Token = 402060;
        _home.Put("@item", TableRows.Row("item", ("id", $"{Token}"), ("kind", $"{(int)eItemType.eItemTypeConsume}"), ("stack", "20"), ("effect", "7"), (column, text)));
        Assert.True(ItemData.Load(_home.Data._arrItemData));
        Hero.Gain(Token, 30);
        Assert.True(Bag.UseItem(Hero, Token));
        // One use takes all 30 tokens, more than a stack of 20 can hold, and gives 7 for each:
        // 210.
        Assert.Equal((210L, 0u), (Hero.GetItemAmount(becomes), Bag.GetItemOverlayAmount(Token, onlyOpen: false)));
    }

    [Fact]
    public void Items_are_taken_from_the_last_open_slots_first()
    {
        foreach (var (place, count) in new[] { (4, 7u), (110, 3u), (118, 4u) }) // one slot in the bag, which is closed at home, and two in the storage
            Bag.CreateNewItem(Ore, count, out _, place);
        Assert.True(Bag.DelItem(Ore, 5));
        // Slot 118 gives its 4 first and slot 110 the fifth piece; the closed slot 4 is untouched.
        Assert.Equal((7u, 2u, 0u), (CountAt(4), CountAt(110), CountAt(118)));
        Assert.False(Bag.DelItem(Ore, 1, disappearTime: 500));
        // Slot 110 has only 2 left, so the third piece comes from the closed slot 4.
        Assert.True(Bag.DelItem(Ore, 3));
        Assert.False(Bag.DelItem(Ore, int.MaxValue)); // takes all that is left, but returns false
        Assert.Equal((0u, 0u, 0u), (CountAt(4), CountAt(110), CountAt(118)));

        uint CountAt(uint place) => Bag.GetItemByIdx((int)place)!._uOverlayCnt;
    }
}
