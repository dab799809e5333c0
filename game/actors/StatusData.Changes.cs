using static Gloamhold.eStatusType;

namespace Gloamhold;

public sealed partial class StatusData
{
    /// <summary>True if the status helps its owner.</summary>
    public bool IsBuff() => _uType is eStatusTypeContinueAddHp or eStatusTypeContinueAddMp or eStatusTypeAttrAddon or eStatusTypeMagicProtected
        or eStatusTypeInvisible or eStatusTypeMpShield or eStatusTypeGod or eStatusTypeAttAddon
        or (>= eStatusTypeMagicProtectedPhy and <= eStatusTypeMagicProtectedToxic);

    /// <summary>Returns a copy for <see cref="Add"/>, so that the shared row stays unchanged.</summary>
    public StatusData Copy()
    {
        var copy = (StatusData)MemberwiseClone();
        copy._attr = Sum(_attr, new());
        return copy;
    }

    /// <summary>Applies the changes that a talent or another advantage makes to this status: adds most numbers, and replaces the rest.</summary>
    public void Add(StatusData other)
    {
        _triggerSkill = [.. _triggerSkill, .. other._triggerSkill];
        (_triggerRate, _triggerInterval) = (other._triggerRate, other._triggerInterval);
        _uContinueSecond += other._uContinueSecond;
        _nEffectLoopSecond += other._nEffectLoopSecond;
        _fEffectData += other._fEffectData;
        (_uEffectData, _strEffectData, EffectIds) = (other._uEffectData, other._strEffectData, other.EffectIds);
        if (other._uGroup.Length > 0)
            _uGroup = other._uGroup;
        _szClearGroup = _szClearGroup.With(other._szClearGroup);
        _fHurtBack = other._fHurtBack;
        (_uNatureFihish, _strNatrueFinish) = (other._uNatureFihish, other._strNatrueFinish);
        (_uUnnatureFihish, _strUnnatrueFinish) = (other._uUnnatureFihish, other._strUnnatrueFinish);
        _attr = Sum(_attr, other._attr);
        _elementDamageAddonRate = Sum(_elementDamageAddonRate, other._elementDamageAddonRate);
        _elementDamageEffectRate = Sum(_elementDamageEffectRate, other._elementDamageEffectRate);
        _ignoreElementEscapeHurtRate = Sum(_ignoreElementEscapeHurtRate, other._ignoreElementEscapeHurtRate);
        _elementEscapeHurtLimit = Sum(_elementEscapeHurtLimit, other._elementEscapeHurtLimit);
        _duntHurtLimitRate += other._duntHurtLimitRate;
        _baseAttrAddonEffectLimit += other._baseAttrAddonEffectLimit;
        _removeStatusByMpCondition += other._removeStatusByMpCondition;
        _allDunt = other._allDunt;
        _hitRate += other._hitRate;
        _damageRate += other._damageRate;
        _speedAdd += other._speedAdd;
        _damageToHp += other._damageToHp;
        _duntLimit += other._duntLimit;
        _hpPerToDamPer = (_hpPerToDamPer.Step + other._hpPerToDamPer.Step, _hpPerToDamPer.Rate + other._hpPerToDamPer.Rate);
        _elementHurtAddon = Sum(_elementHurtAddon, other._elementHurtAddon);
        _hurtAddonNormal += other._hurtAddonNormal;
        _hurtAddonDunt += other._hurtAddonDunt;
        _disableHPRecover |= other._disableHPRecover;
        _elementAddon = Sum(_elementAddon, other._elementAddon);
        _addonNormal += other._addonNormal;
        _addonDunt += other._addonDunt;
        _recoverHpPer += other._recoverHpPer;
        _recoverMpPer += other._recoverMpPer;
        _duntRandomLimit += other._duntRandomLimit;
        _scaleObject += other._scaleObject;
    }

    static float[] Sum(float[] one, float[] other) => [.. one.Zip(other, (a, b) => a + b)];

    static RoleAttr Sum(RoleAttr one, RoleAttr other)
    {
        var sum = new RoleAttr();
        sum.Equip(one);
        sum.Equip(other);
        return sum;
    }
}
