/*
 * Turns a table row into a playable hero. The constructor only reads columns into fields; the hero
 * is built from them at the first GetPlayer call and then kept, so changes a caller makes to him
 * are seen by later callers. Building goes from level and attributes through gear, skills and pets
 * to a final recalculation.
 */
namespace Gloamhold;

/// <summary>A ready-made hero for tests, screenshots and benchmarks: his level, layer, gear, skills and pets.</summary>
public sealed class TestPlayerData(CsvRow row)
{
    const int Slots = IPlayer.GearSlots, Skills = 5, Talents = 10, Pets = 4;
    /// <summary>
    /// Gear slot s starts at column 8 + 8 * s, with the id at +0, the strengthening level at +1,
    /// three jewels from +4 and the number of properties at +7. Slot 2 thus reads 24, 25, 28 to 30
    /// and 31. Talents are pairs of id and times, ten from 94 to 113, so the pets start right
    /// behind them at 114.
    /// </summary>
    const int FirstGearColumn = 8, ColumnsPerGear = 8, FirstSkillColumn = 89, FirstTalentColumn = 94, FirstPetColumn = 114, ColumnsPerPet = 6;
    const int Faces = 12;
    const int FreeSocketChance = 20; // percent, for gear with few jewels

    Player? _player;

    public readonly string _uuid = $"PLAYERUUID_{10000000 + row.Uint(0)}";
    public readonly string _sName = row.Text(1);
    public readonly uint _uLevel = row.Uint(2);
    public readonly uint _uFloor = row.Uint(3);
    public readonly uint _uStrVal = row.Uint(4), _uIntVal = row.Uint(5), _uAgiVal = row.Uint(6), _uVitVal = row.Uint(7);
    public readonly uint[] _arrEquipID = ReadColumns(row, FirstGearColumn, Slots, ColumnsPerGear);
    public readonly uint[] _arrEquipStrengthenLev = ReadColumns(row, FirstGearColumn + 1, Slots, ColumnsPerGear);
    public readonly uint[][] _arrEquipGems = [.. Enumerable.Range(0, Slots).Select(slot => ReadColumns(row, FirstGearColumn + 4 + slot * ColumnsPerGear, count: 3, step: 1))];
    public readonly uint[] _arrRandomAttrAmount = ReadColumns(row, FirstGearColumn + 7, Slots, ColumnsPerGear);
    public readonly uint[] _arrLearnActiveSkill = ReadColumns(row, FirstSkillColumn, Skills, step: 1);
    public readonly (uint Skill, uint Times)[] _arrLearnNoactiveSkill = [.. ReadColumns(row, FirstTalentColumn, Talents, step: 2).Zip(ReadColumns(row, FirstTalentColumn + 1, Talents, step: 2))];

    /// <summary>For each pet: id, trained health, mana, attack and defence, and 1 if it accompanies the hero.</summary>
    public readonly uint[][] _arrPetDATA = [.. Enumerable.Range(0, Pets).Select(pet => ReadColumns(row, FirstPetColumn + pet * ColumnsPerPet, ColumnsPerPet, step: 1))];

    /// <summary>Loads the ready-made heroes. The game itself doesn't need them.</summary>
    public static bool Load(List<TestPlayerData> list) => Records.Load("@testplayer", list, row => new(row));

    /// <summary>Returns the hero, always the same object.</summary>
    public Player GetPlayer() => _player ??= Make();

    Player Make()
    {
        var dice = GameApplication.Instance.GetRandom();
        var hero = new Player();
        hero.Create(null);
        (hero._uFace, hero._sName, hero._uLevel.data) = ((uint)dice.Whole(0, Faces), _sName, _uLevel);
        (hero._uStrVal.data, hero._uIntVal.data, hero._uAgiVal.data, hero._uVitVal.data) = (_uStrVal, _uIntVal, _uAgiVal, _uVitVal);
        // An id of 0 means that the row has no gear for this slot, and Wear is skipped.
        for (uint slot = 0; slot < Slots; slot++)
            if (_arrEquipID[slot] != 0)
                Wear(hero, slot, dice.Whole(0, 100) < FreeSocketChance);
        // The table names a skill by id, but learning goes by family and level, so the id is
        // converted first. The result is ignored: a skill that can't be learned is left out
        // without an error.
        foreach (uint skill in _arrLearnActiveSkill.Where(static skill => skill != 0))
            hero.GetPlayerSkill().LearnSkillByGround(SkillData.GetGroundID(skill), hero.GetLevel());
        // Each call learns one step, so a pair with times 3 makes three calls for the same family.
        foreach (var (skill, times) in _arrLearnNoactiveSkill.Where(static talent => talent.Skill != 0))
            for (uint time = 0; time < times; time++)
                hero.GetPlayerSkill().LearnSkillByGround(SkillData.GetGroundID(skill), hero.GetLevel());
        // Only the last value, the accompanying flag, may be 0. A 0 in the id or in any of the
        // four trained values drops the whole pet.
        foreach (uint[] pet in _arrPetDATA.Where(static pet => !pet[..^1].Contains(0u)))
            if (hero.OnGetPet(pet[0]))
            {
                // Relies on OnGetPet having added the new pet at the end of the list.
                hero._listPet[^1].SetEarlierGains(pet[1], pet[2], pet[3], pet[4]);
                if (pet[^1] != 0)
                    hero.SetPetFollow(pet[0]);
            }
        // Must stay last, so that the attributes take in the gear, skills and pets given above.
        hero.CalaculatePlayerAttr();
        return hero;
    }

    /// <summary>Gives the hero the gear of a slot, with its jewels and properties.</summary>
    /// <param name="addsFreeSocket">True to add a free socket if the gear has few jewels.</param>
    void Wear(Player hero, uint slot, bool addsFreeSocket)
    {
        // Strengthening belongs to the slot, not to the piece, so it is set on the hero.
        hero.SetEquipmentStrengthen(slot, _arrEquipStrengthenLev[slot]);
        // Clears the slot first, because the new piece is created in exactly this one.
        hero.GetEquipPackage().RemoveItemBySlot(slot);
        var gear = hero.GetEquipPackage().CreateNewItem(_arrEquipID[slot], 1, out _, idxFixSlot: (int)slot)!;
        for (int i = 0; i < _arrEquipGems[slot].Length; i++)
            gear._arrGem[i] = _arrEquipGems[slot][i];
        gear._uGemSlotCnt = (uint)_arrEquipGems[slot].Count(static jewel => jewel != 0);
        // The limit keeps the sockets at three at most: two jewels and a free socket give 3, while
        // three jewels stay at 3.
        gear._uGemSlotCnt += gear._uGemSlotCnt <= 2 && addsFreeSocket ? 1u : 0;
        for (uint property = 0; property < _arrRandomAttrAmount[slot]; property++)
            gear.GenerateRandomAttr(property, hero);
        gear.UnlockEquipmentRandomProperty(0); // one property is always unlocked
        // Comes after the jewels and properties, which it has to count.
        gear.ReCalaculateAttr(hero);
    }

    /// <summary>
    /// Reads count cells that lie step columns apart: first 94, count 10 and step 2 give 94, 96 and
    /// so on to 112.
    /// </summary>
    static uint[] ReadColumns(CsvRow row, int first, int count, int step) => [.. Enumerable.Range(0, count).Select(i => row.Uint(first + i * step))];
}
