using static Gloamhold.eStatusType;

namespace Gloamhold;

/// <summary>Something that lies on an actor for a time: a soup, a burn, a barrier.</summary>
public sealed partial class Status(IRole owner, IRole? skillOwner)
{
    StatusData? p_data;
    uint _ownerDataFlag, _skillDataFlag;

    /// <summary>What it has done to its owner so far, to be taken back once.</summary>
    int _frozen;
    float _slowed, _grown;
    readonly List<uint> _forbidden = [];
    int _triggerCount;

    /// <summary>What the caster had when it was cast, for damage that follows his attack.</summary>
    uint _uDecHPBaseVal;

    public uint _id { get; private set; }

    /// <summary>Seconds until it works again; 0 if it worked once.</summary>
    public float _fEffectLeaveTimeSec { get; private set; }

    /// <summary>Seconds left; 0 if time doesn't end it.</summary>
    public float _fLeaveTimeSec { get; private set; }

    /// <summary>Seconds until it works for the first time.</summary>
    public float _delayEffect { get; private set; }

    /// <summary>What a barrier still takes; for a status that records, the damage so far.</summary>
    public long _nMagicProtectedVal;
    public long _nMagicProtectedValMax;

    /// <summary>Mana that a point of damage costs.</summary>
    public float _fMpShieldVal;

    /// <summary>It has ended, and goes with the next step.</summary>
    public bool _bDestoryFlag;

    /// <summary>It isn't saved: what gave it gives it again.</summary>
    public bool _templeStatus;

    /// <summary>The element of a status that draws one.</summary>
    public eRoleAttr _elementType { get; private set; }

    /// <summary>Its row, with what the talents of owner and caster change in it.</summary>
    public StatusData _data
    {
        get
        {
            if (p_data is null || owner._statusEffectFlag != _ownerDataFlag || skillOwner is not null && skillOwner._statusEffectFlag != _skillDataFlag)
                RefreshStatusData();
            return p_data!;
        }
    }

    /// <summary>Begins. False if there is no such status.</summary>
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
        var data = Fixed(shared, owner, shared);
        if (skillOwner is not null && skillOwner != owner)
            data = Fixed(data, skillOwner, shared);
        if (data._uType == eStatusTypeAttAddon)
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

    /// <summary>One fixed step.</summary>
    public void Update(float dt)
    {
        if (_fLeaveTimeSec > 0 && !_bDestoryFlag && (_fLeaveTimeSec = Math.Max(0, _fLeaveTimeSec - dt)) == 0)
        {
            _bDestoryFlag = true;
            Finish(_data._uNatureFihish, _data._strNatrueFinish, true);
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

    /// <summary>Undoes what it did, once the list has let go of it.</summary>
    public void OnRemoved()
    {
        if (_data._weaponEffect.Length > 0)
            owner.RemoveWeaponEffect(_data._weaponEffect, _eWeaponEffect.RUNE);
        if (!owner.GetRoleStatus().HasStatus(_id))
            owner.GetRoleStatus().ShowEffect(_id, null);
        if (_delayEffect > 0)
            return;
        for (; _frozen > 0; _frozen--)
            owner.OnFreeze(false);
        foreach (uint skill in _forbidden)
            owner.OnSkillForbit(skill, false);
        _forbidden.Clear();
        owner._fMainSkillCDAddon -= _slowed;
        if (_grown != 0)
            owner.OnScaleObject(-_grown);
        (_slowed, _grown) = (0, 0);
        if (_data._uType != eStatusTypeRecordDamage || _fLeaveTimeSec > 0 || owner.GetHp() < 1)
            return;
        long damage = (long)(_data._fEffectData * _nMagicProtectedVal);
        long change = owner.AddHp(damage);
        owner.ShowDamageEffect(damage, DamageKind.Status, false, false, false);
        if (change < 0)
            owner.Record(change);
    }

    /// <summary>Damage that the owner takes; only a status that records it cares.</summary>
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

    /// <summary>The row with what an actor's talents change in it. The shared row itself never changes.</summary>
    StatusData Fixed(StatusData data, IRole by, StatusData shared)
    {
        foreach (uint key in by._statusEffectAddon)
            if (DataManager.Instance().GetStatusDataFix(key) is { } change && change._id == _id)
            {
                if (data == shared)
                    data = shared.Copy();
                data.Add(change);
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
