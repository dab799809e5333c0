/*
 * Builds a ready-made hero from the first test preset and puts him in the place of the game's
 * current hero. Enter calls Make, which sets some fields directly, grants the rest through the
 * hero's own methods, adds the mines and recalculates his attributes at the end. FillBag is a
 * separate step that Make doesn't call, so a caller who wants a full bag runs it on the hero
 * afterwards.
 */
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A hero for screenshots, tests and benchmarks, who has something of everything.</summary>
public static class SampleHero
{
    const int EnchantmentSteps = 3, Rides = 3, Skins = 2, Skills = 12;

    /// <summary>Replaces the current hero with the sample hero.</summary>
    public static Player Enter(GameApplication game)
    {
        game.Data.Hero = Make(game.Data);
        game.Windows.Changed();
        return game.Data.Hero;
    }

    /// <summary>
    /// Takes the first entry of several tables, so the presets, artifacts, special levels and
    /// rights must not be empty.
    /// </summary>
    public static Player Make(DataManager data)
    {
        var presets = new List<TestPlayerData>();
        TestPlayerData.Load(presets);
        var hero = presets[0].GetPlayer();
        hero._uFace = IPlayer.FirstFace;
        (hero._idPlayer, hero._idServer, hero._sName) = (7, 3, "Ада \"小\" 🦔");
        (hero._uMaxMapLevel.data, hero._uLearnFlag) = (presets[0]._uFloor, ulong.MaxValue);
        Array.ForEach(Enum.GetValues<eUIGameWndType>(), hero.See);
        for (uint slot = 0; slot < IPlayer.GearSlots; slot++)
        {
            // Even slots get 0 and odd slots get 1, so both values occur.
            hero.ChangeEquimentDemon(slot, slot % 2);
            hero.AddEquimentDemonLv(slot, EnchantmentSteps);
        }
        hero.GetEquipPackage().UpdateEquipmentAttr();
        foreach (uint ride in data._dicRideData.Keys.Take(Rides))
            hero.OnGetRide(ride);
        foreach (uint skin in data._dicSkinData.Keys.Skip(1).Take(Skins))
            hero.OnGetSkin(skin);
        // Wears the skin gained last. PutOn would also call UpdateAndSave; setting the field
        // doesn't.
        hero._curSkin.data = hero._arrSkin[^1];
        hero.AddHeaderFrame(hero._uFrame = data._ListHeaderBoard.Last()._uID);
        foreach (var skill in data._arrSkillData.Where(static skill => SkillData.GetLevel(skill._id) == 2 && !skill._bPetSkill)
            .DistinctBy(static skill => SkillData.GetGroundID(skill._id)).Take(Skills))
            hero.GetPlayerSkill().LearnSkill(skill._id);
        (hero._uWingLevel, hero._uWingStars, hero._uCornerLevel, hero._idWingView) = (3, 2, 4, 2);
        var artifact = new Artifact();
        // As saved: instance id, kind, colour, flags, advantages and attributes.
        artifact.UnpackFromJsonData(new JsonArray("1", $"{data._dicArtifactData.Keys.First()}", "3", "0", "0", "0", "0", "0", "0", "0", "0", "5", "5", "5", "5", "5"));
        hero.MountArtifact(artifact);
        // Lies one past the instance id that the artifact already uses.
        hero._uArtifactInsIDParam.data = artifact._insID + 1;
        (hero._dicArtifactStar[artifact._id], hero._dicArtifactLevel[artifact._id]) = (4, 9);
        var race = new SpecialLevelRecordInfo();
        race._id.data = data._dicSpecialLevelData.Keys.First();
        race._uBestRecord.data = data._dicSpecialLevelData[race._id]._uTartget[1];
        race._uGetBox[0] = 1;
        hero.UpdateSpecialRecordInfo(race);
        hero.GetRoleRight().AddRight(data._dicRightData.Keys.First(), _eRightEvent.Ever);
        SetUpMines(hero);
        // Comes after the grants, so that nothing queued by them is presented to the player.
        hero.Newcomers.Clear();
        hero.CalaculatePlayerAttr();
        return hero;
    }

    /// <summary>Sets up three mines in different states: one lacks a miner, one is nearly full, one is being upgraded.</summary>
    static void SetUpMines(Player hero)
    {
        foreach (uint layer in (ReadOnlySpan<uint>)[4, 9, 14, 24])
            hero.OwnMine(layer, (uint)new MapLevelConfig(layer).Mine);
        hero._uMineWorkTotal.data = 12;
        // Spreads 11 of the 12 miners in turn: mines 0 and 1 are each given four, mine 2 only
        // three, and one miner is left over.
        for (uint i = 0; i < 11; i++)
            hero.AssignMineWorker(i % 3);
        hero.AddMoney(12000);
        hero.AddIron(2100);
        hero.AddTong(340);
        hero.Mines[(int)eMineType.eMineTong].DoUpgrade(true);
    }

    public static void FillBag(Player hero, DataManager data)
    {
        var things = data._arrItemData.DistinctBy(static item => (item._type, item._subType, item._effectType)).ToArray();
        // Starts again with the first thing when all have had a turn. The limit on attempts ends
        // the loop even if new items take up no empty slot, for example because they stack.
        for (int i = 0; hero.GetItemPackage().GetEmptySlotAmount() > 0 && i < CommonDefine._packageSize * 9; i++)
            hero.GetItemPackage().CreateNewItem(things[i % things.Length]._id, 1, out _);
    }
}
