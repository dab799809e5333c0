using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public abstract partial class IPlayer
{
    const uint MaxWingStars = 5, MaxWingCorners = 5;

    /// <summary>The power of one point of each attribute, indexed by <see cref="eRoleAttr"/>.</summary>
    static readonly float[] _powerPerPoint = [5, 5, 0, 10, 5, 1, 1, 5, 5, 5000, 5, 1000, 5000, 10, 10, 10, 10, 10, 10, 10, 10, 0, 0, 0, 0, 0, 0, 0, 5000];

    /// <summary>The attributes from statuses that don't count as power.</summary>
    readonly RoleAttr _noFightAttr = new();

    /// <summary>The attributes from statuses that don't count as power, or that end with a fight or in town, such as runes.</summary>
    readonly RoleAttr _temporaryAttr = new();

    ((uint Level, uint Stars, uint Corner) Step, RoleAttr Attr) _wingCache = (default, new());

    public bool _bInvisibleStatus { get; private set; }

    /// <summary>Recalculates the hero's attributes from his level, gear, artifact, statuses, pets, rides and wings.</summary>
    public virtual void CalaculatePlayerAttr()
    {
        (_bAttrNeedCalculate, _bInvisibleStatus) = (false, false);
        var unusedRights = _roleRight.GetEquipmentRight(); // all that the gear gave before; those that it still gives are then taken off the list
        _roleAttr.Clear();
        _noFightAttr.Clear();
        _temporaryAttr.Clear();
        AddLevel();
        AddEquipment(unusedRights);
        AddArtifact(unusedRights);
        _roleRight.DelEquipmentRight(unusedRights);
        _roleStatus.RemoveUseless(GameSwitch._removeStatus);
        AddStatuses();
        foreach (var pet in _listPet)
            _roleAttr.Equip(pet.GetRoleAttr(JustCurrentStar: false));
        if (GameSwitch._rideSwitch)
            foreach (var ride in _dicRide.Values)
                _roleAttr.Equip(ride.GetRoleAttr());
        _roleAttr.Equip(GetWingAttr());
        var primary = new Primary(GetStrengthVal(), GetIntellectVal(), GetAgillityVal(), GetVitalityVal());
        AddStatusesByAttribute(primary);
        AddPrimary(primary);
        AddAttackStatuses();
        if (GetHp() > GetMaxHp())
            ResetHp(GetMaxHp());
        if (GetMp() > GetMaxMp())
            ResetMp(GetMaxMp());
    }

    /// <summary>The hero's power: one number for all his lasting attributes.</summary>
    public virtual uint GetFightVaule() => GetPowerWithout(_noFightAttr);

    /// <summary>The hero's power for the server: without what he has only in a fight or until he returns to town, such as runes.</summary>
    public uint GetRankingPower() => GetPowerWithout(_temporaryAttr);

    /// <param name="bEquipment">True for a piece of gear. Its strength, intellect, agility and vitality are not yet converted into other attributes, so they have a power of their own.</param>
    public static uint CalaculateFightValue(RoleAttr attr, bool bEquipment)
    {
        float power = attr._arrAttrPercent[(int)eRAAttackSpeedMS] * 5000;
        for (uint i = 0; i < _powerPerPoint.Length; i++)
            power += attr.GetVal(i) * (bEquipment && i is >= (uint)eRAStrAttrVal and <= (uint)eRAVitAttrVal ? 40 : _powerPerPoint[i]);
        return (uint)Math.Max(0, power);
    }

    /// <summary>Returns the bonus for the lowest strengthening level among the ten gear slots; null if there is none yet.</summary>
    public StrengthenAddonData? GetCurStrengthenAddonData()
    {
        uint least = uint.MaxValue;
        for (int slot = 0; slot < GearSlots; slot++)
            least = Math.Min(least, _arrEquipmentStrengthen[slot]);
        return DataManager.Instance().GetStrengthenAddonData(least);
    }

    /// <summary>Returns the sum of all that the hero's wings have gained: a level has five stars, and a star five corners. The result is cached, so callers must not change it.</summary>
    public RoleAttr GetWingAttr()
    {
        if (_wingCache.Step == (_uWingLevel, _uWingStars, _uCornerLevel))
            return _wingCache.Attr;
        var attr = new RoleAttr();
        for (uint level = 1; _uWingStars > 0 && level <= _uWingLevel; level++)
            for (uint star = 1; star <= (level < _uWingLevel ? MaxWingStars : _uWingStars); star++)
                for (uint corner = 0; corner <= (level == _uWingLevel && star == _uWingStars ? _uCornerLevel : MaxWingCorners); corner++)
                    if (DataManager.Instance().GetWingData(level, star, corner) is { } step)
                        attr.Equip(step._attr);
        _wingCache = ((_uWingLevel, _uWingStars, _uCornerLevel), attr);
        return attr;
    }

    public uint GetAllRideFight() => (uint)_dicRide.Values.Sum(static ride => ride.GetFightVal());

    uint GetPowerWithout(RoleAttr excluded)
    {
        var lasting = new RoleAttr();
        lasting.Equip(_roleAttr);
        lasting.UnEquip(excluded);
        return CalaculateFightValue(lasting, bEquipment: false);
    }

    void AddLevel()
    {
        uint level = GetLevel();
        Add(eRAHpVal, 40 * level + 300);
        Add(eRAMpVal, 5 * level + 40);
        Add(eRAMagicVal, 2 * level + 10);
        Add(eRAAttackMinVal, 2 * level + 20);
        Add(eRAAttackMaxVal, 4 * level + 30);
    }

    void AddEquipment(List<Right> unusedRights)
    {
        for (int slot = 0; slot < GearSlots; slot++)
            if (_equipPackage.GetItemByIdx(slot) is { _itemData: { } data } item)
            {
                _roleAttr.Equip(item._itemAttr);
                KeepOrAddRight(item._uRightId, unusedRights);
                if (data._idSuit != 0 && DataManager.Instance().GetSuitData(data._idSuit, (uint)GetSuitCount(data._idSuit, slot + 1)) is { } step)
                    KeepOrAddRight(step._idRight, unusedRights); // this piece completes a step of its suit
            }
        if (GetCurStrengthenAddonData() is { } weakest)
        {
            _roleAttr.Equip(weakest.attr);
            KeepOrAddRight(weakest.idRight1, unusedRights);
            KeepOrAddRight(weakest.idRight2, unusedRights);
        }
    }

    void AddArtifact(List<Right> unusedRights)
    {
        if (_Artifact is not { _data: not null } artifact || !GameSwitch._bSwitchArtifact)
            return;
        int star = _dicArtifactStar.GetValueOrDefault(artifact._id);
        _roleAttr.Equip(artifact.GetAttr(star, _dicArtifactLevel.GetValueOrDefault(artifact._id, 1)));
        var active = DataManager.Instance().GetGameConfig()._ArtifactRightActive;
        for (int i = 0; i < artifact._rights.Count && i < active.Length; i++)
            if (star >= active[i])
                KeepOrAddRight(artifact._rights[i], unusedRights);
    }

    /// <summary>Adds an advantage of the hero's gear, unless he already has it. In that case, takes it off the list of those to be removed.</summary>
    void KeepOrAddRight(uint idRight, List<Right> unusedRights)
    {
        for (int i = 0; i < unusedRights.Count; i++)
            if (unusedRights[i]._id == idRight)
            {
                unusedRights.RemoveAt(i);
                return;
            }
        if (idRight != 0)
            _roleRight.AddRight(idRight, _eRightEvent.Equip);
    }

    void AddStatuses()
    {
        for (int i = 0; _roleStatus.GetStatusByIdx(i) is { } status; i++)
            if (status._delayEffect <= 0)
            {
                _bInvisibleStatus |= status._data._uType == eStatusType.eStatusTypeInvisible;
                if (status._data is { _baseAttrAddonEffectType: 0, _uType: not eStatusType.eStatusTypeAttAddon })
                    AddStatus(status._data, times: 1);
            }
    }

    /// <summary>Adds the statuses that count once for each point of strength, agility, vitality or intellect.</summary>
    void AddStatusesByAttribute(Primary points)
    {
        for (int i = 0; _roleStatus.GetStatusByIdx(i) is { _data: var data }; i++)
            if (data._baseAttrAddonEffectType != 0)
                AddStatus(data, data.GetMultiplier(points.Strength, points.Agility, points.Vitality, points.Intellect));
    }

    void AddPrimary(Primary points)
    {
        foreach (var (kind, value) in GainsOf(points))
            Add(kind, value);
    }

    /// <summary>Returns the attributes that one point of strength, intellect, agility or vitality adds.</summary>
    public static IEnumerable<(eRoleAttr Kind, float Value)> GainsOf(eRoleAttr point)
    {
        return GainsOf(new Primary(Is(eRAStrAttrVal), Is(eRAIntAttrVal), Is(eRAAgiAttrVal), Is(eRAVitAttrVal))).Where(static gain => gain.Value != 0);

        long Is(eRoleAttr which) => which == point ? 1 : 0;
    }

    /// <summary>Converts the four primary attributes into those that fights use.</summary>
    static (eRoleAttr Kind, float Value)[] GainsOf(Primary points)
    {
        var (strength, intellect, agility, vitality) = points;
        return
        [
            (eRAAttackMinVal, strength + agility), (eRAAttackMaxVal, agility + 2 * strength), (eRAHpVal, 5 * strength + 15 * vitality), (eRADefenseVal, vitality), (eRAHpRecovery, vitality),
            (eRAMagicVal, intellect), (eRAMpVal, 10 * intellect), (eRAMpRecovery, intellect), (eRADuntRate, strength * .001f), (eRAHitRatePercent, agility * .0015f), (eRADodgeRating, agility * .0015f),
        ];
    }

    /// <summary>Adds the statuses that turn magic and mana into attack. They come last, because they need the final values.</summary>
    void AddAttackStatuses()
    {
        for (int i = 0; _roleStatus.GetStatusByIdx(i) is { } status; i++)
            if (status._data._uType == eStatusType.eStatusTypeAttAddon)
            {
                status.RefreshStatusData();
                AddStatus(status._data, times: 1);
            }
    }

    void AddStatus(StatusData data, long times)
    {
        _roleAttr.Equip(data._attr, (int)times);
        if (data._noFightVal || (data._uRemoveConditionFlag & (eStatusRemoveCondition.eSRCLeaveFight | eStatusRemoveCondition.eSRCReturnCity)) != 0)
            _temporaryAttr.Equip(data._attr, (int)times);
        if (data._noFightVal)
            _noFightAttr.Equip(data._attr, (int)times);
    }

    void Add(eRoleAttr type, float amount) => _roleAttr._arrAttrVal[(int)type] += amount;

    readonly record struct Primary(long Strength, long Intellect, long Agility, long Vitality);
}
