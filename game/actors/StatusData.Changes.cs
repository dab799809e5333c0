/*
 * Classifies a status as helpful or not by its type, and merges a row of changes into a status.
 * ApplyChanges writes to the object it is called on, so call Copy first and change only the copy.
 * The type and the other readonly fields remain those of the copied row. When several changes are
 * applied in turn, sums build up, while for replaced values the last change wins.
 */
using static Gloamhold.eStatusType;

namespace Gloamhold;

public sealed partial class StatusData
{
    /// <summary>True if the status helps its owner.</summary>
    public bool IsBuff() => _uType is eStatusTypeContinueAddHp or eStatusTypeContinueAddMp or eStatusTypeAttrAddon or eStatusTypeMagicProtected
        or eStatusTypeInvisible or eStatusTypeMpShield or eStatusTypeGod or eStatusTypeAttAddon
        or (>= eStatusTypeMagicProtectedPhy and <= eStatusTypeMagicProtectedToxic);

    /// <summary>Returns a copy for <see cref="ApplyChanges"/>, so that the shared row stays unchanged.</summary>
    public StatusData Copy()
    {
        // The clone is shallow and still shares its arrays with the row. That holds because
        // ApplyChanges assigns new arrays and never writes into the old ones.
        var copy = (StatusData)MemberwiseClone();
        copy._attr = Sum(_attr, new());
        return copy;
    }

    /// <summary>Applies the changes that a talent or another advantage makes to this status: adds most numbers, and replaces the rest.</summary>
    public void ApplyChanges(StatusData changes)
    {
        _triggerSkill = [.. _triggerSkill, .. changes._triggerSkill];
        (_triggerRate, _triggerInterval) = (changes._triggerRate, changes._triggerInterval);
        _uContinueSecond += changes._uContinueSecond;
        _nEffectLoopSecond += changes._nEffectLoopSecond;
        _fEffectData += changes._fEffectData;
        (_uEffectData, _strEffectData, EffectIds) = (changes._uEffectData, changes._strEffectData, changes.EffectIds);
        // Without groups of its own, a change keeps the current ones; otherwise its list replaces
        // them whole.
        if (changes._uGroup.Length > 0)
            _uGroup = changes._uGroup;
        _szClearGroup = _szClearGroup.With(changes._szClearGroup);
        _fHurtBack = changes._fHurtBack;
        (_uNatureFihish, _strNatrueFinish) = (changes._uNatureFihish, changes._strNatrueFinish);
        (_uUnnatureFihish, _strUnnatrueFinish) = (changes._uUnnatureFihish, changes._strUnnatrueFinish);
        _attr = Sum(_attr, changes._attr);
        _elementDamageAddonRate = Sum(_elementDamageAddonRate, changes._elementDamageAddonRate);
        _elementDamageEffectRate = Sum(_elementDamageEffectRate, changes._elementDamageEffectRate);
        _ignoreElementEscapeHurtRate = Sum(_ignoreElementEscapeHurtRate, changes._ignoreElementEscapeHurtRate);
        _elementEscapeHurtLimit = Sum(_elementEscapeHurtLimit, changes._elementEscapeHurtLimit);
        _duntHurtLimitRate += changes._duntHurtLimitRate;
        // Raises the cap in GetMultiplier: 100 with a change of 50 counts up to 150 points. Has no
        // effect if the status depends on no attribute.
        _baseAttrAddonEffectLimit += changes._baseAttrAddonEffectLimit;
        _removeStatusByMpCondition += changes._removeStatusByMpCondition;
        // A mode, not an amount: adding 1 (never) to 1 would give 2 (always).
        _allDunt = changes._allDunt;
        _hitRate += changes._hitRate;
        _damageRate += changes._damageRate;
        _speedAdd += changes._speedAdd;
        _damageToHp += changes._damageToHp;
        _duntLimit += changes._duntLimit;
        // Step and rate add up separately: 0.1;0.05 changed by 0;0.02 gives 7 % more damage for
        // each 10 % of lost health.
        _hpPerToDamPer = (_hpPerToDamPer.Step + changes._hpPerToDamPer.Step, _hpPerToDamPer.Rate + changes._hpPerToDamPer.Rate);
        _elementHurtAddon = Sum(_elementHurtAddon, changes._elementHurtAddon);
        _hurtAddonNormal += changes._hurtAddonNormal;
        _hurtAddonDunt += changes._hurtAddonDunt;
        // A change can forbid recovery but not allow it again.
        _disableHPRecover |= changes._disableHPRecover;
        _elementAddon = Sum(_elementAddon, changes._elementAddon);
        _addonNormal += changes._addonNormal;
        _addonDunt += changes._addonDunt;
        _recoverHpPer += changes._recoverHpPer;
        _recoverMpPer += changes._recoverMpPer;
        _duntRandomLimit += changes._duntRandomLimit;
        _scaleObject += changes._scaleObject;
    }

    /// <summary>
    /// Zip stops at the shorter array, so both need the same length to keep all elements.
    /// </summary>
    static float[] Sum(float[] one, float[] other) => [.. one.Zip(other, (a, b) => a + b)];

    static RoleAttr Sum(RoleAttr one, RoleAttr other)
    {
        var sum = new RoleAttr();
        sum.Equip(one);
        sum.Equip(other);
        return sum;
    }
}
