/*
 * Turns one row of the testplayer table into a hero and checks which cell ends up where. The
 * household supplies the game data. Skills and pets are loaded before GetPlayer is called, since
 * the row names them only by id. Cells are addressed by position, so a shifted column of the table
 * breaks the numbers here.
 */
using static Gloamhold.Tests.Household;
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class TestPlayerTests : IDisposable
{
    const int Cells = 138, Weapon = 9;
    const uint Cat = 1000000;

    readonly Household _home = new();

    public void Dispose() => _home.Dispose();

    [Fact]
    public void A_row_becomes_a_hero()
    {
        _home.Put("@skill", [.. Enumerable.Range(100501, 3).Concat([200701, 200702]).Select(static id => Row(48, (0, $"{id}")))]);
        _home.Put("@pet", Row(47, (0, $"{Cat}"), (15, "5")));
        // A piece of equipment takes 8 cells, counted from cell 8, so slot 9 begins at 8 + 8 * 9 =
        // 80: the item is in cell 80, its strengthening in 81, its gems in 84 to 86 and its colour
        // in 87.
        _home.Put("@testplayer", Row(Cells, (0, "1"), (1, "Ada"), (2, "30"), (4, "12"),
            (8 + 8 * Weapon, $"{Blade}"), (9 + 8 * Weapon, "7"), (12 + 8 * Weapon, $"{Ruby}"), (13 + 8 * Weapon, $"{Ruby}"), (14 + 8 * Weapon, $"{Sapphire}"), (15 + 8 * Weapon, "2"),
            (89, "100501"), (94, "200701"), (95, "2"),
            (114, $"{Cat}"), (115, "100"), (116, "1"), (117, "1"), (118, "1"), (119, "1"), // and one that was never trained
            (120, "1010000"), (121, "100"), (122, "1"), (123, "1"), (124, "0")));
        var presets = new List<TestPlayerData>();
        Assert.True(SkillData.Load(_home.Data._arrSkillData) && PetData.Load(_home.Data._arrPetData) && TestPlayerData.Load(presets));

        var hero = Assert.Single(presets).GetPlayer();
        Assert.Same(hero, presets[0].GetPlayer());
        Assert.Equal(("Ada", 30u, 12u, 7u), (hero.GetName(), hero.GetLevel(), (uint)hero._uStrVal, hero.GetEquipmentStrengthen(Weapon)));
        var blade = hero.GetEquipPackage().GetItemByIdx(Weapon)!;
        Assert.Equal((Blade, 3u, 2u, true), (blade._idData, blade._uGemSlotCnt, blade.GetItemColorLev(), blade.HaveGem()));
        // Skill 200701 with a 2 in the next cell becomes 200702. The pet's 105 health below match
        // the 100 of cell 115 plus the 5 of its own table row.
        Assert.Equal([100501u, 200702u], hero.GetPlayerSkill().Learned.Select(static skill => skill._id));
        Assert.Equal((1, 105f), (hero.GetPetAmount(), hero.GetCurrentFollowPet()!.GetRoleAttr(false)._arrAttrVal[(int)eRoleAttr.eRAHpVal]));
    }
}
