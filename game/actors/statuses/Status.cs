using static Gloamhold.eStatusType;

namespace Gloamhold;

/// <summary>Something that affects an actor for a time, such as a soup, a burn or a barrier.</summary>
public sealed partial class Status(IRole owner, IRole? skillOwner)
{
    StatusData? p_data;
    uint _ownerDataFlag, _skillDataFlag;

    /// <summary>The changes that the status has made to its owner, so that its end can undo them.</summary>
    int _freezeCount;
    float _addedCoolDown, _addedScale;
    readonly List<uint> _forbiddenSkills = [];
    int _triggerCount;

    /// <summary>The caster's attack or poison damage at the time of the cast, for damage over time that is based on it.</summary>
    uint _uDecHPBaseVal;

    public uint _id { get; private set; }

    /// <summary>Seconds until the next effect; 0 if there is none.</summary>
    public float _fEffectLeaveTimeSec { get; private set; }

    /// <summary>Seconds until the status ends; 0 if it has no time limit.</summary>
    public float _fLeaveTimeSec { get; private set; }

    /// <summary>Seconds until the first effect.</summary>
    public float _delayEffect { get; private set; }

    /// <summary>The damage that a barrier can still absorb. For a status that records damage, the sum so far.</summary>
    public long _nMagicProtectedVal;
    public long _nMagicProtectedValMax;

    /// <summary>The mana that a mana shield costs for each point of damage.</summary>
    public float _fMpShieldVal;

    /// <summary>True if the status has ended and is removed in the next step.</summary>
    public bool _bDestoryFlag;

    /// <summary>True if the status isn't saved, because its source adds it again.</summary>
    public bool _templeStatus;

    /// <summary>The element, for a status that draws a random one.</summary>
    public eRoleAttr _elementType { get; private set; }

    /// <summary>The status's row with the changes by the talents of owner and caster.</summary>
    public StatusData _data
    {
        get
        {
            if (p_data is null || owner._statusEffectFlag != _ownerDataFlag || skillOwner is not null && skillOwner._statusEffectFlag != _skillDataFlag)
                RefreshStatusData();
            return p_data!;
        }
    }

    /// <summary>Starts the status. Returns false if the id is unknown.</summary>
    public bool Create(uint id, uint uDecHPBaseVal, float sec)
    {
        if (DataManager.Instance().GetStatusData(id) is null)
            return false;
        (_id, _uDecHPBaseVal) = (id, uDecHPBaseVal);
        _fLeaveTimeSec = sec == 0 ? _data._uContinueSecond : sec;
        _fEffectLeaveTimeSec = _data._nEffectLoopSecond;
        _delayEffect = _data._delayEffect;
        Begin();
        return true;
    }

    public void RefreshStatusData()
    {
        var shared = DataManager.Instance().GetStatusData(_id)!;
        var data = ApplyTalents(shared, owner, shared);
        if (skillOwner is not null && skillOwner != owner)
            data = ApplyTalents(data, skillOwner, shared);
        if (data._uType == eStatusTypeAttAddon) // turns the row's shares of magic and maximum mana into attack
        {
            data = data == shared ? shared.Copy() : data;
            var percent = data._attr._arrAttrPercent;
            float attack = owner.GetAttr().GetVal(eRoleAttr.eRAMagicVal) * percent[(int)eRoleAttr.eRAMagicVal] + percent[(int)eRoleAttr.eRAMpVal] * owner.GetMaxMp();
            data._attr._arrAttrVal[(int)eRoleAttr.eRAAttackMinVal] = data._attr._arrAttrVal[(int)eRoleAttr.eRAAttackMaxVal] = attack;
            percent[(int)eRoleAttr.eRAMagicVal] = percent[(int)eRoleAttr.eRAMpVal] = 0;
        }
        p_data = data;
        _ownerDataFlag = owner._statusEffectFlag;
        _skillDataFlag = skillOwner?._statusEffectFlag ?? 0;
    }

    public void Update(float dt)
    {
        if (_fLeaveTimeSec > 0 && !_bDestoryFlag && (_fLeaveTimeSec = Math.Max(0, _fLeaveTimeSec - dt)) == 0)
        {
            _bDestoryFlag = true;
            Finish(_data._uNatureFihish, _data._strNatrueFinish, natural: true);
        }
        if (_delayEffect > 0)
        {
            _delayEffect -= dt;
            if (_delayEffect <= 0)
            {
                EffectOnceTime();
                owner.SetAttrNeedCalculate();
            }
        }
        else if (_fEffectLeaveTimeSec > 0)
        {
            _fEffectLeaveTimeSec -= dt;
            if (_fEffectLeaveTimeSec <= 0)
            {
                _fEffectLeaveTimeSec += _data._nEffectLoopSecond;
                EffectOnceTime();
            }
        }
        if (!_bDestoryFlag && _data._removeStatusByMpCondition > 0)
            _bDestoryFlag = owner.GetMp() / (float)owner.GetMaxMp() < _data._removeStatusByMpCondition;
    }

    /// <summary>Undoes the changes to the owner, after the status was removed from the list.</summary>
    public void OnRemoved()
    {
        if (_data._weaponEffect.Length > 0)
            owner.RemoveWeaponEffect(_data._weaponEffect, _eWeaponEffect.RUNE);
        if (!owner.GetRoleStatus().HasStatus(_id))
            owner.GetRoleStatus().ShowEffect(_id, null);
        if (_delayEffect > 0)
            return;
        for (; _freezeCount > 0; _freezeCount--)
            owner.OnFreeze(false);
        foreach (uint skill in _forbiddenSkills)
            owner.OnSkillForbit(skill, false);
        _forbiddenSkills.Clear();
        owner._fMainSkillCDAddon -= _addedCoolDown;
        if (_addedScale != 0)
            owner.OnScaleObject(-_addedScale);
        (_addedCoolDown, _addedScale) = (0, 0);
        if (_data._uType != eStatusTypeRecordDamage || _fLeaveTimeSec > 0 || owner.GetHp() < 1)
            return;
        long damage = (long)(_data._fEffectData * _nMagicProtectedVal);
        long change = owner.AddHp(damage);
        owner.ShowDamageEffect(damage, DamageKind.Status, critical: false, missed: false, instantKill: false);
        if (change < 0)
            owner.ReportDamage(change);
    }

    /// <summary>Called when the owner takes damage. Only a status that records damage uses it.</summary>
    public void OnDamage(long val)
    {
        if (_data._uType == eStatusTypeRecordDamage)
            _nMagicProtectedVal += val;
    }

    public bool ShowWeaponEffect()
    {
        if (_data._weaponEffect.Length == 0)
            return false;
        owner.ShowWeaponEffect(_data._weaponEffect, 0, _eWeaponEffect.RUNE);
        return true;
    }

    /// <summary>Returns the row with the changes by an actor's talents. The shared row is never changed.</summary>
    StatusData ApplyTalents(StatusData data, IRole by, StatusData shared)
    {
        foreach (uint key in by._statusEffectAddon)
            if (DataManager.Instance().GetStatusDataFix(key) is { } change && change._id == _id)
            {
                if (data == shared)
                    data = shared.Copy();
                data.ApplyChanges(change);
            }
        return data;
    }

    void Begin()
    {
        ShowEffect(_data._startFX);
        if (_delayEffect <= 0)
            EffectOnceTime();
    }

    void ShowEffect(string fx)
    {
        if (fx.Length > 0)
            owner.GetRoleStatus().ShowEffect(_id, owner.PlayFX(fx, _data._fxLinkPoint));
    }
}
