using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

/// <summary>The game with its own tables.</summary>
sealed class RealGame : IDisposable
{
    readonly BareGame _game = new();

    public RealGame()
    {
        _game.Restart(() =>
        {
            foreach (string name in GameAssets.All.Names.Where(static name => name.StartsWith("tables/")))
                _game.Assets.Put(name, GameAssets.All.Bytes(name)!);
        });
        _game.Load();
    }

    public GameApplication Game => _game.Game;

    public DataManager Data => _game.Data;

    public void Dispose() => _game.Dispose();

    /// <summary>A hero who has one of everything, chosen from what there is.</summary>
    public Player Full()
    {
        var hero = new Player();
        hero.Create(null);
        (hero._idPlayer, hero._idServer, hero._sName) = (7, 3, "Ада \"小\" 🦔");
        (hero._uLevel.data, hero._uStrVal.data, hero._uIntVal.data, hero._uAgiVal.data, hero._uVitVal.data) = (40, 50, 30, 40, 36);
        foreach (var slot in Enum.GetValues<UIEquipmentType>().Where(static slot => slot < UIEquipmentType.eEquipMax))
        {
            uint id = Data._arrItemData.Last(item => item.isEquipment() && item._subType == (uint)slot)._id;
            hero.SetEquipmentStrengthen((uint)slot, 12);
            hero.ChangeEquimentDemon((uint)slot, (uint)slot % 2);
            hero.AddEquimentDemonLv((uint)slot, 3);
            hero.GetEquipPackage().RemoveItemBySlot((uint)slot);
            hero.GetEquipPackage().CreateNewItem(id, 1, out _, (int)slot)!.GenerateRandomAttr(Item.Properties, hero);
        }
        foreach (uint family in Data._arrPetData.Select(static pet => Pet.FamilyOf(pet._id)).Distinct().Take(5))
            hero.OnGetPet(Data._arrPetData.Last(pet => Pet.FamilyOf(pet._id) == family)._id);
        foreach (uint ride in Data._dicRideData.Keys.Take(3))
            hero.OnGetRide(ride);
        foreach (uint skin in Data._dicSkinData.Keys.Skip(1).Take(2))
            hero.OnGetSkin(skin);
        hero._curSkin.data = hero._arrSkin[^1];
        foreach (var skill in Data._arrSkillData.Where(static skill => SkillData.GetLevel(skill._id) == 2 && !skill._bPetSkill).DistinctBy(static skill => SkillData.GetGroundID(skill._id)).Take(12))
            hero.GetPlayerSkill().LearnSkill(skill._id);
        (hero._uWingLevel, hero._uWingStars, hero._uCornerLevel, hero._idWingView) = (3, 2, 4, 2);
        var artifact = new Artifact();
        artifact.UnpackFromJsonData(new JsonArray("1", $"{Data._dicArtifactData.Keys.First()}", "3", "0", "0", "0", "0", "0", "0", "0", "0", "5", "5", "5", "5", "5"));
        hero.MountArtifact(artifact);
        (hero._dicArtifactStar[artifact._id], hero._dicArtifactLevel[artifact._id]) = (4, 9);
        hero.GetRoleRight().AddRight(Data._dicRightData.Keys.First(), _eRightEvent.Ever);
        hero.CalaculatePlayerAttr();
        return hero;
    }
}
