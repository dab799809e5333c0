using System.Globalization;
using System.Text.Json.Nodes;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

/// <summary>A pet that an actor owns. It doesn't fight: it gives attributes, advantages and a skill.</summary>
public sealed partial class Pet(IPlayer owner)
{
    const uint IdsPerFamily = 100, IdsPerKind = 10000;
    const int Slots = PetData.TRAIN_MAX_SLOT;

    public const int StarsPerTier = 6;

    RandomData._UINT _uHP, _uMP, _uAtk, _uDef; // the attributes that the pet has gained in earlier grades

    /// <summary>For each training slot: the attribute, its value, and how often the slot was trained.</summary>
    public readonly ArrayTemplate_UINT _arrTrainSlotAttrType = new(Slots), _arrTrainSlotAttrVal = new(Slots), _arrTrainTimes = new(Slots);

    public RandomData._INT64 _nCostPetFood, _nCostPetBall; // the food and pearls spent on the pet
    public RandomData._INT _nUnlock; // how many of the lockable slots of all grades are unlocked

    public uint _idPetData { get; private set; }

    public PetData? _data { get; private set; }

    /// <summary>True while the pet accompanies its owner.</summary>
    public bool _bFollow { get; private set; }

    /// <summary>The pet's stars in all colour tiers together, from 0.</summary>
    public int Grade => (int)(_idPetData % IdsPerFamily);

    public int GetStar() => Grade % StarsPerTier;

    public int GetColorLev() => Grade / StarsPerTier;

    /// <summary>Returns the id of a pet's first grade, which is common to all its grades.</summary>
    public static uint FamilyOf(uint id) => id - id % IdsPerFamily;

    public static uint KindOf(uint id) => id / IdsPerKind; // the same for all grades of a pet, like the family

    /// <summary>Returns the id of a saved pet; 0 if there is none.</summary>
    public static uint IdOf(JsonNode? saved) => (saved is JsonObject old ? old["ID"] : (saved as JsonArray)?.ElementAtOrDefault(0)).As(0u);

    /// <summary>Makes this the pet with the given id, and gives its owner the skill and advantages. Returns false if the id is unknown.</summary>
    public bool Initialize(uint idPet)
    {
        if (DataManager.Instance().GetPetData(idPet) is not { } data)
            return false;
        (_idPetData, _data) = (idPet, data);
        OnResetOwnerSkill();
        AddRight();
        return true;
    }

    /// <summary>Takes back the skill and advantages that the pet has given to its owner.</summary>
    public void Clear()
    {
        DelRight();
        if (_data is not null)
            owner.GetPlayerSkill().DeleteSkillByGround(SkillData.GetGroundID(_data._idSkill));
    }

    /// <summary>Replaces the skill that the pet has given to its owner by the current one.</summary>
    public void OnResetOwnerSkill()
    {
        if (_data is null || owner.GetPlayerSkill().GetCurrentPetSkill(_data._idSkill) is not null)
            return;
        owner.GetPlayerSkill().DeleteSkillByGround(SkillData.GetGroundID(_data._idSkill));
        owner.GetPlayerSkill().LearnSkill(_data._idSkill);
    }

    public void AddRight()
    {
        foreach (uint right in _data?._idRight ?? [])
            owner.GetRoleRight().AddRight(right, _eRightEvent.Temple);
    }

    public void DelRight()
    {
        foreach (uint right in _data?._idRight ?? [])
            owner.GetRoleRight().DelRight(right);
    }

    public void SetFollow(bool follow) => _bFollow = follow;

    /// <summary>Gives the statuses of an accompanying pet to its owner, or takes them back.</summary>
    public void OnFollow(bool follow)
    {
        foreach (uint status in _data?._followStatus ?? [])
            if (follow)
                owner.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, skillOwner: null);
            else
                owner.GetRoleStatus().RemoveStatus(status, count: 1);
    }

    /// <param name="JustCurrentStar">True for the values in the training slots alone.</param>
    public RoleAttr GetRoleAttr(bool JustCurrentStar)
    {
        var attr = JustCurrentStar || _data is null ? new() : _data.GetRoleAttr(_uHP, _uMP, _uAtk, _uDef);
        for (int i = 0; i < Slots; i++)
            attr._arrAttrVal[_arrTrainSlotAttrType[i]] += _arrTrainSlotAttrVal[i];
        return attr;
    }

    /// <summary>Returns the highest value of an attribute that training can give at this grade; 0 if it can't be trained.</summary>
    public uint GetMaxVaule(uint type) => _data is { } data ? ValuePerPoint(type) * (data._arrTrainBaseMul[PetData.TRAIN_MAX - 1] + data._arrTrainRndMul[PetData.TRAIN_MAX - 1] - 1) : 0;

    /// <summary>Returns all values of an attribute that training can give at this grade.</summary>
    public IEnumerable<uint> TrainableValues(uint type)
    {
        for (uint point = ValuePerPoint(type), value = point; value > 0 && value <= GetMaxVaule(type); value += point)
            yield return value;
    }

    public JsonArray PackJsonData()
    {
        var slots = new JsonArray();
        for (int i = 0; i < Slots; i++)
            foreach (uint number in new[] { _arrTrainSlotAttrType[i], _arrTrainSlotAttrVal[i], _arrTrainTimes[i] })
                slots.Add(number.ToString(CultureInfo.InvariantCulture));
        return
        [
            _idPetData.ToString(CultureInfo.InvariantCulture), _uHP.ToString(), _uMP.ToString(), _uAtk.ToString(), _uDef.ToString(),
            _bFollow ? "1" : "0", _nCostPetFood.ToString(), _nCostPetBall.ToString(), slots, _nUnlock.ToString(),
            .. PendingValue is var (slot, kind, value) ? (JsonNode[])[slot.ToJsonText(), kind.ToJsonText(), value.ToJsonText()] : [],
        ];
    }

    /// <summary>Reads a saved pet. Returns false if its id is unknown.</summary>
    public bool UnpackFromJsonData(JsonNode? saved)
    {
        if (!Initialize(IdOf(saved)))
            return false;
        var data = ToSavedList(saved);
        _uHP.data = At(1).As(0u);
        _uMP.data = At(2).As(0u);
        _uAtk.data = At(3).As(0u);
        _uDef.data = At(4).As(0u);
        _bFollow = At(5).As(0) == 1;
        _nCostPetFood.data = At(6).As((long)_data!._uResetGetFoods.data);
        _nCostPetBall.data = At(7).As((long)_data._uResetGetBall.data);
        _nUnlock.data = At(9).As(0);
        foreach (var (slot, values) in (At(8) as JsonArray ?? []).Chunk(3).Take(Slots).Index())
            if (values is [var type, var value, var times] && type.As(0u) is var kind and < (uint)eRAMax)
                (_arrTrainSlotAttrType[slot], _arrTrainSlotAttrVal[slot], _arrTrainTimes[slot]) = (kind, Math.Min(value.As(0u), Limit(kind)), times.As(0u));
        if (At(11).As(0u) is var drawn && Limit(drawn) is > 0 and var most)
            PendingValue = (Math.Clamp(At(10).As(0), 0, Slots - 1), drawn, Math.Min(At(12).As(0u), most));
        return true;

        JsonNode? At(int place) => data.ElementAtOrDefault(place);

        uint Limit(uint kind) => Math.Max(ValuePerPoint(kind) * PetData.QualityCount, GetMaxVaule(kind)); // a value that was possible once stays, even if training can't give it any more
    }

    /// <summary>Returns a saved pet as a list. The oldest saves name each value instead.</summary>
    static JsonArray ToSavedList(JsonNode? saved)
    {
        if (saved is not JsonObject old)
            return saved as JsonArray ?? [];
        string[] names = ["ID", "HP", "MP", "ATK", "DEF", "FF", "_nCostPetFood", "_nCostPetBall"];
        var slots = Enumerable.Range(0, Slots).SelectMany(static slot => new[] { $"ST{slot}", $"SV{slot}", $"TT{slot}" });
        return [.. names.Select(Of), new JsonArray([.. slots.Select(Of)])];

        JsonNode? Of(string name) => old[name]?.DeepClone();
    }
}
