using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A ready-made hero for tests and tools: what he is, wears, has learned and leads. The game itself has none.</summary>
public sealed class TestPlayerData(CsvRow row)
{
    const int FirstNumber = 10000000, GearCells = 8, PetCells = 6, OneMoreSocket = 20; // in 100

    Player? _player;

    public readonly string _uuid = $"PLAYERUUID_{FirstNumber + row.Index}";
    public readonly string _sName = row.Text(1);
    public readonly uint _uLevel = row.Uint(2);
    public readonly uint _uStrVal = row.Uint(4);
    public readonly uint _uIntVal = row.Uint(5);
    public readonly uint _uAgiVal = row.Uint(6);
    public readonly uint _uVitVal = row.Uint(7);
    public readonly uint[] _arrEquipID = row.Block(8, IPlayer.Slots, GearCells);
    public readonly uint[] _arrEquipStrengthenLev = row.Block(9, IPlayer.Slots, GearCells);
    public readonly uint[][] _arrEquipGems = [.. Enumerable.Range(0, IPlayer.Slots).Select(slot => row.Block(12 + slot * GearCells, Item.Sockets))];
    public readonly uint[] _arrRandomAttrAmount = row.Block(15, IPlayer.Slots, GearCells);
    public readonly uint[] _arrLearnActiveSkill = row.Block(89, 5);
    public readonly (uint Skill, uint Times)[] _arrLearnNoactiveSkill = [.. Enumerable.Range(0, 10).Select(i => (row.Uint(94 + 2 * i), row.Uint(95 + 2 * i)))];
    public readonly uint[][] _arrPetDATA = [.. Enumerable.Range(0, 4).Select(pet => row.Block(114 + pet * PetCells, PetCells))]; // as a save writes them

    public static bool Load(List<TestPlayerData> list) => Records.Load("@testplayer", list, static row => new(row));

    /// <summary>The hero, made when he is first asked for.</summary>
    public Player GetPlayer() => _player ??= Make();

    Player Make()
    {
        var hero = new Player();
        hero.SetName(_sName);
        (hero._uLevel.data, hero._uStrVal.data, hero._uIntVal.data, hero._uAgiVal.data, hero._uVitVal.data) = (_uLevel, _uStrVal, _uIntVal, _uAgiVal, _uVitVal);
        for (int slot = 0; slot < IPlayer.Slots; slot++)
            if (_arrEquipID[slot] != 0)
                Equip(hero, slot);
        foreach (var (skill, times) in _arrLearnActiveSkill.Select(static skill => (skill, 1u)).Concat(_arrLearnNoactiveSkill))
            for (uint i = 0; skill != 0 && i < times; i++)
                hero._playerSkill.LearnSkillByGround(SkillData.GetGroundID(skill), _uLevel);
        foreach (uint[] pet in _arrPetDATA)
            if (!pet[..^1].Contains(0u) && !hero.HasPetType(pet[0]) && new Pet(hero) is var one && one.UnpackFromJsonData(new JsonArray([.. pet.Select(static value => JsonValue.Create(value))])))
                hero._listPet.Add(one);
        hero.OnChangeFollowPet();
        hero.CalaculatePlayerAttr();
        return hero;
    }

    void Equip(Player hero, int slot)
    {
        var item = new Item();
        item.Create(_arrEquipID[slot], hero);
        hero.SetEquipmentStrengthen((uint)slot, _arrEquipStrengthenLev[slot]);
        for (int i = 0; i < Item.Sockets; i++)
            item._arrGem[i] = _arrEquipGems[slot][i];
        item._uGemSlotCnt = (uint)_arrEquipGems[slot].Count(static gem => gem != 0);
        if (item._uGemSlotCnt < Item.Sockets && GameApplication.Instance.GetRandom().Whole(0, 100) < OneMoreSocket)
            item._uGemSlotCnt++;
        for (uint i = 0; i < Math.Min(Item.Properties, _arrRandomAttrAmount[slot]); i++)
            item.GenerateRandomAttr(i, hero);
        item.ReCalaculateAttr(hero);
        hero._equipPackage.SetItem(slot, item);
    }
}
