using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// Writes the build of a rival, in the format in which the game sends heroes: the gear, skills, pets and rides that are typical for his layer, with random differences.
/// The server runs on other threads than the game, so this class only reads the tables.
/// </summary>
public sealed class RivalBuild
{
    const int PointsPerLevel = 4, Sockets = Item.MaxSockets, JewelKinds = 4, PlainJewelLevels = 15, StepsPerWingStar = 6, StepsPerWingLevel = 30;
    const uint JewelBaseId = 301000, RoyalJewelBaseId = 301061, IdsPerPet = 10000, WeaponSlot = 9;

    /// <summary>The gear slots in the order in which rivals fill and improve them. Weapon, armour and gloves come first.</summary>
    static readonly uint[] _slots = [9, 1, 5, 7, 6, 0, 3, 2, 4, 8];

    /// <summary>The pets of rivals, with the layers from which they have them: the two that every hero finds, and the first that he can afford.</summary>
    static readonly (uint Kind, uint Layer)[] _pets = [(100, 10), (101, 50), (110, 80)];

    /// <summary>The skill families that rivals learn, in this order: one of each two alternatives, then the talents that go well with them.</summary>
    public static readonly uint[] SkillOrder = [1, 3, 5, 7, 9, 11, 12, 14, 13, 15, 16, 51, 53, 59, 21, 22, 23, 25, 26, 55, 41, 42, 44, 43, 45, 46];

    readonly DataManager _tables = DataManager.Instance();
    readonly Contender _rival;
    readonly TypicalHeroData _typical;
    readonly Dice _dice;

    RivalBuild(Contender rival) => (_rival, _typical, _dice) = (rival, _tables._arrTypicalHero[rival.GearLayer - 1], new((int)rival.Id));

    public static string Of(Contender rival) => rival is PlayedHero playedHero ? playedHero.Build : new JsonObject { ["basedata"] = new RivalBuild(rival).Write() }.Write();

    public static uint GearId(uint slot, uint tier) => (slot == WeaponSlot ? 111 : 101 + slot) * 1000 + tier; // 111 stands for weapons, 101 to 109 for the other slots

    public static uint WingLevel(TypicalHeroData typical) => (typical._wing - 1) / StepsPerWingLevel + 1;

    JsonObject Write()
    {
        uint points = (_typical._level - 1) * PointsPerLevel;
        var build = new JsonObject
        {
            ["buileVer"] = CommonDefine._buildversion,
            ["_idPlayer"] = _rival.Id,
            ["_idServer"] = Career.TownOf(_rival.Id),
            ["LEV"] = _typical._level,
            ["STR"] = points / 2,
            ["INT"] = 0,
            ["AGI"] = 0,
            ["VIT"] = points - points / 2,
            ["NAME"] = _rival.Name,
            ["FACE"] = _rival.Face,
            ["FRAME"] = _rival.Frame,
            ["viplv"] = _rival.Vip,
            ["strengthen"] = ToTextArray(_slots.Select(_ => _typical._strengthen)),
            ["demon"] = ToTextArray(_slots.Order().SelectMany(slot => new[] { _typical._enchant, slot % 2 })), // for each slot its enchantment, and which of two paths that has taken
            ["equipment"] = new JsonArray([.. _slots.Select((slot, i) => MakeGear(slot, i < _typical._fresh ? _typical._tier : _typical._tier - 1)).OfType<JsonArray>()]),
            ["SK"] = new JsonArray([.. LearnSkills().Select(static skill => new JsonArray(skill.ToJsonText()))]),
            ["pets"] = new JsonArray([.. _pets.Where(pet => _typical._layer >= pet.Layer).Select((pet, i) => MakePet(pet.Kind, i == 0)).OfType<JsonArray>()]),
            ["dicRide"] = RivalRides.Of(_rival),
            ["curskin"] = ChooseSkin(),
        };
        if (_typical._wing > 0)
        {
            uint step = _typical._wing - 1;
            (build["WLEV"], build["WSTARS"], build["WCORNER"]) = (WingLevel(_typical), step % StepsPerWingLevel / StepsPerWingStar + 1, step % StepsPerWingStar);
            (build["WVIEW"], build["WLOSES"]) = (WingLevel(_typical), 0);
        }
        if (_typical._artifact > 0 && _tables._dicArtifactData.Values.ElementAtOrDefault(_dice.Whole(0, _tables._dicArtifactData.Count)) is { } artifact)
        {
            var (least, most) = artifact._attrsForOrders[_typical._artifact - 1];
            var bonuses = Enumerable.Range(0, Artifact.RightCount).Select(place => artifact.DrawRight(_typical._artifact, place, _dice));
            build["artifact"] = ToTextArray([1, artifact.id, _typical._artifact, 0, .. bonuses, .. Enumerable.Repeat((least + most) / 2, Artifact.AttributeCount)]); // number, id, colour, marks, advantages, values
            build["artifactlevel"] = new JsonArray(artifact.id.ToJsonText(), _typical._polish);
        }
        return build;
    }

    /// <summary>Returns the best of several random pieces of gear, with jewels; null if there is none in this tier.</summary>
    JsonArray? MakeGear(uint slot, uint tier)
    {
        uint id = GearId(slot, tier);
        if (tier == 0 || _tables.GetItemData(id) is not { } data || _tables.GetRandomAttrData(data._uRandomAttrLevMax) is not { } range)
            return null;
        var best = Enumerable.Range(0, (int)_typical._rolls).Select(_ => Roll(data, range)).MaxBy(static roll => IPlayer.CalaculateFightValue(roll.Worth, bEquipment: true));
        uint right = data._strRight.Length > 0 && _dice.Between(0, 1) < data._rightRate ? data._strRight[_dice.Whole(0, data._strRight.Length)] : 0;
        // As in a save: id, count, lock, sockets, jewels, properties, expiry time, recasts of each property, opened properties, advantage, number.
        string[] cells =
        [
            $"{id}", "1", "0", $"{Sockets}", .. Enumerable.Range((int)slot * Sockets, Sockets).Select(socket => $"{GetJewelId((uint)socket % JewelKinds)}"),
            .. best.Properties, "0", .. Enumerable.Repeat("0", Item.MaxProperties), "0", $"{right}", "0",
        ];
        return new([slot.ToJsonText(), 2, .. cells.Select(static cell => JsonValue.Create(cell))]); // 2 is the version of this format
    }

    (string[] Properties, RoleAttr Worth) Roll(ItemData data, RandomAttrData range)
    {
        var worth = new RoleAttr();
        worth.Equip(data._attrBase);
        int[] kinds = [.. Enumerable.Range(0, (int)eRoleAttr.eRAMax).Where(kind => range._attrMin._arrAttrVal[kind] != 0 || range._attrMin._arrAttrPercent[kind] != 0)];
        int count = kinds.Length == 0 ? 0 : Math.Min(Item.MaxProperties, _dice.Whole((int)data._uRandomAttrCntMin, (int)data._uRandomAttrCntMax + 1));
        string[] cells = [.. Enumerable.Repeat("0", Item.MaxProperties * 3)]; // each property has its kind, value and percentage
        for (int i = 0; i < count; i++)
        {
            int kind = kinds[_dice.Whole(0, kinds.Length)];
            bool flat = range._attrMin._arrAttrVal[kind] != 0;
            var (least, most, into) = flat
                ? (range._attrMin._arrAttrVal, range._attrMax._arrAttrVal, worth._arrAttrVal)
                : (range._attrMin._arrAttrPercent, range._attrMax._arrAttrPercent, worth._arrAttrPercent);
            float value = _dice.Between(least[kind], most[kind]);
            value = flat && value > 1 ? MathF.Truncate(value) : value;
            into[kind] += value;
            (cells[i * 3], cells[i * 3 + (flat ? 1 : 2)]) = ($"{kind}", value.ToString("0.0000", CultureInfo.InvariantCulture));
        }
        return (cells, worth);
    }

    uint GetJewelId(uint kind) => _typical._jewel == 0 ? 0
        : _typical._jewel > PlainJewelLevels ? RoyalJewelBaseId + kind * 3 + _typical._jewel - PlainJewelLevels - 1 // royal jewels have three levels
        : JewelBaseId + kind * PlainJewelLevels + _typical._jewel;

    /// <summary>Returns a pet whose training has doubled its attributes.</summary>
    JsonArray? MakePet(uint kind, bool follows) => _tables.GetPetData(kind * IdsPerPet + _typical._petGrade) is { } data
        ? ToTextArray([data._id, data._uHP, data._uMP, data._uAtk, data._uDef, follows ? 1u : 0]) : null;

    /// <summary>Returns all skills that a rival of this level can have, learned in the order of <see cref="SkillOrder"/>.</summary>
    IEnumerable<uint> LearnSkills()
    {
        var known = new Dictionary<uint, uint>(); // the highest learned skill of each family
        uint talents = _tables.GetGiftPointData().GetTotalPoint(_typical._level);
        foreach (uint family in SkillOrder)
            while (GetNextSkill(family) is { } next && PlayerSkill.FindLack(next, known.Values, _typical._level, talents) == SkillLack.Nothing)
            {
                known[family] = next._id;
                talents -= PlayerSkill.IsGift(next._id) ? 1u : 0;
            }
        return known.Values;

        SkillData? GetNextSkill(uint family) => !known.TryGetValue(family, out uint last) ? _tables.GetSkillData(SkillData.GetFirstSkillIDByGroundID(family))
            : SkillData.GetLevel(last) < SkillData.GetSkillMaxLevel() ? _tables.GetSkillData(last + 1) : null;
    }

    /// <summary>Returns the plain skin for half of the rivals. The others draw from it and one more for every 50 layers. It is only a look, without the skin's bonuses.</summary>
    uint ChooseSkin() => (uint)(_dice.Whole(0, 2) == 0 ? 1 : 1 + _dice.Whole(0, 1 + Math.Min(_tables._dicSkinData.Count - 1, (int)_typical._layer / 50)));

    static JsonArray ToTextArray(IEnumerable<uint> numbers) => [.. numbers.Select(static number => number.ToJsonText())];
}
