using System.Text.Json.Nodes;

namespace Gloamhold.Bench;

/// <summary>Makes the hero whom the balance expects on a layer: a real one, who owns real things.</summary>
public sealed class TypicalHero(BalanceModel model)
{
    const int Sockets = 3;
    const uint Jewels = 301000, RoyalJewels = 301061, PetKinds = 10000;
    const int JewelKinds = 4, PlainJewels = 15;

    /// <summary>The places for gear in the order in which he fills them: he has a blade, an armour and gloves from the start.</summary>
    static readonly int[] _places = [9, 1, 5, 7, 6, 0, 3, 2, 4, 8];

    /// <summary>The pets that wait for everybody, and the first one that he can afford, with the layers on which he has them.</summary>
    static readonly (uint Kind, int Layer)[] _pets = [(100, 10), (101, 50), (110, 80)];

    /// <summary>One of each two skills, the talents that go well with them, and then all others.</summary>
    static readonly uint[] _skills = [1, 3, 5, 7, 9];
    static readonly uint[] _talents = [11, 12, 14, 13, 15, 16, 51, 53, 59, 21, 22, 24, 23, 25, 26, 55, 41, 42, 44, 43, 45, 46];

    public Player Make(int layer)
    {
        var hero = new Player();
        hero.Create(null);
        uint level = (uint)model.Whole("heroLevel", layer), points = (level - 1) * 4;
        (hero._uLevel.data, hero._uStrVal.data, hero._uVitVal.data, hero._uMaxMapLevel.data) = (level, points / 2, points - points / 2, (uint)layer);
        Learn(hero, level);
        Dress(hero, layer);
        foreach (var (kind, from) in _pets)
            if (layer >= from)
                Tame(hero, kind, layer);
        Fly(hero, model.Whole("wingSteps", layer));
        if (layer >= 100)
            Equip(hero, layer);
        hero.OnChangeFollowPet();
        hero._equipPackage.UpdateEquipmentAttr();
        hero.CalaculatePlayerAttr();
        hero.ResetPackageOpenFlag(true);
        return hero;
    }

    static void Learn(Player hero, uint level)
    {
        foreach (uint family in _skills.Concat(_talents))
            while (hero._playerSkill.LearnSkillByGround(family, level) is not null)
            {
            }
    }

    void Dress(Player hero, int layer)
    {
        int tier = model.Whole("tier", layer), step = layer < 15 ? 0 : model.Whole("jewelStep", layer), recasts = model.Whole("recasts", layer);
        int fresh = model.Whole("newGear", layer);
        foreach (var (place, slot) in _places.Index())
        {
            hero._arrEquipmentStrengthen[slot] = (uint)model.Whole("strengthenLevel", layer);
            hero._arrEquipmentDemonLev[slot] = (uint)model.Whole("enchantLevel", layer);
            hero._arrEquipmentDemonType[slot] = (uint)slot % 2;
            uint grade = (uint)(place < fresh ? tier : tier - 1);
            if (grade == 0)
                continue;
            uint id = (uint)(slot == 9 ? 111 : 101 + slot) * 1000 + grade;
            var gear = Enumerable.Range(0, recasts).Select(_ => Find(id, hero)).MaxBy(static item => IPlayer.CalaculateFightValue(item._itemAttr, true))!;
            for (int socket = 0; socket < Sockets && step > 0; socket++)
                gear._arrGem[socket] = Jewel((slot * Sockets + socket) % JewelKinds, step);
            hero._equipPackage.SetItem(slot, gear);
        }
    }

    static Item Find(uint id, Player hero)
    {
        var item = new Item();
        item.Create(id, hero);
        item.GenerateRandomAttr(Item.Properties, hero);
        return item;
    }

    static uint Jewel(int kind, int step) => (uint)(step > PlainJewels ? RoyalJewels + kind * 3 + step - PlainJewels - 1 : Jewels + kind * PlainJewels + step);

    // He trains a pet until it has as much again as its grade gives.
    void Tame(Player hero, uint kind, int layer)
    {
        if (DataManager.Instance().GetPetData(kind * PetKinds + (uint)model.Whole("petGrade", layer)) is not { } data)
            return;
        var pet = new Pet(hero);
        uint[] values = [data._id, data._uHP.data, data._uMP.data, data._uAtk.data, data._uDef.data, hero._listPet.Count == 0 ? 1u : 0];
        pet.UnpackFromJsonData(new JsonArray([.. values.Select(static value => JsonValue.Create(value.ToString()))]));
        hero._listPet.Add(pet);
    }

    static void Fly(Player hero, int steps)
    {
        if (steps > 0)
            (hero._uWingLevel, hero._uWingStars, hero._uCornerLevel) = ((uint)((steps - 1) / 30 + 1), (uint)((steps - 1) % 30 / 6 + 1), (uint)((steps - 1) % 6));
    }

    void Equip(Player hero, int layer)
    {
        int order = model.Whole("artifactOrder", layer);
        var (least, most) = DataManager.Instance().GetArtifactData(1)!._attrsForOrders[order - 1];
        var artifact = new Artifact();
        uint[] values = [1, 1, (uint)order, 0, 0, 0, 0, 0, 0, 0, 0, .. Enumerable.Repeat((least + most) / 2, 5)];
        artifact.UnpackFromJsonData(new JsonArray([.. values.Select(static value => JsonValue.Create(value.ToString()))]));
        hero._dicArtifactLevel[1] = model.Whole("artifactLevel", layer);
        hero.MountArtifact(artifact);
    }
}
