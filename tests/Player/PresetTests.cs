/*
 * Loads the table of ready-made heroes and checks that its first row becomes one hero, handed out
 * again on the second call, whose level, pets and gear match the row.
 */
namespace Gloamhold.Tests;

/// <summary>The ready-made heroes of a table.</summary>
[Collection("game")]
public sealed class PresetTests : GameTests
{
    [Fact]
    public void A_preset_becomes_one_hero_with_all_that_it_lists()
    {
        _game.BeginAtOnce();
        var presets = new List<TestPlayerData>();
        Assert.True(TestPlayerData.Load(presets));
        var (preset, hero) = (presets[0], presets[0].GetPlayer());
        Assert.Same(hero, preset.GetPlayer());
        Assert.Equal(("PLAYERUUID_10000001", preset._uLevel, preset._uStrVal), (preset._uuid, hero.GetLevel(), hero._uStrVal.data));
        // Entry 0 of a pet's row is its id, and entry 5, when not zero, makes it follow the hero.
        Assert.Equal(preset._arrPetDATA.Select(static pet => (pet[0], pet[5] != 0)), hero._listPet.Select(static pet => (pet._idPetData, pet._bFollow)));
        Assert.All(hero.GetEquipPackage().Items.Index(), worn =>
        {
            // The slot number is the index into three parallel arrays of the preset.
            var (slot, gear) = worn;
            Assert.Equal((preset._arrEquipID[slot], preset._arrRandomAttrAmount[slot], preset._arrEquipStrengthenLev[slot]), (gear._idData, gear.GetItemColorLev(), hero.GetEquipmentStrengthen((uint)slot)));
            Assert.InRange(gear._uGemSlotCnt, 1u, 2u); // one jewel, and sometimes another socket
        });
    }
}
