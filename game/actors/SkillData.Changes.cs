namespace Gloamhold;

public sealed partial class SkillData
{
    /// <summary>Returns a copy for <see cref="ApplyChanges"/>, so that the shared row stays unchanged.</summary>
    public SkillData Copy() => (SkillData)MemberwiseClone();

    /// <summary>Applies the changes that a talent or another advantage makes to this skill: adds the numbers and statuses, and replaces the special effects.</summary>
    /// <param name="keepsSpecialEffects">True for a talent to which the changes pass from the skill that it replaces. It keeps its own special effects.</param>
    public void ApplyChanges(SkillData changes, bool keepsSpecialEffects = false)
    {
        _fCoolTimeSecond += changes._fCoolTimeSecond;
        _nMpConsume += changes._nMpConsume;
        _nHpDamage += changes._nHpDamage;
        _fHpRecoveryByMagicPercent += changes._fHpRecoveryByMagicPercent;
        _fDamageRecoveryPercent += changes._fDamageRecoveryPercent;
        _fAttackAddonPercent += changes._fAttackAddonPercent;
        _fAttackAsElement += changes._fAttackAsElement;
        _fFireDamagePercent += changes._fFireDamagePercent;
        _fIceDamagePercent += changes._fIceDamagePercent;
        _fThunderDamagePercent += changes._fThunderDamagePercent;
        _fToxicDamagePercent += changes._fToxicDamagePercent;
        _fAIConditionLowHP += changes._fAIConditionLowHP;
        _hpDamageByOwnerHpRate += changes._hpDamageByOwnerHpRate;
        _mpShieldRate += changes._mpShieldRate;
        _mpLimitForbit += changes._mpLimitForbit;
        _hpLimitForbit += changes._hpLimitForbit;
        _dunt += changes._dunt;
        _idSelfStatus = _idSelfStatus.With(changes._idSelfStatus);
        _idTargetStatus = _idTargetStatus.With(changes._idTargetStatus);
        _szClearGroup = _szClearGroup.With(changes._szClearGroup);
        if (keepsSpecialEffects)
            return;
        (_uMagicProtectedByWhat, _fMagicProtectedByPercent) = (changes._uMagicProtectedByWhat, changes._fMagicProtectedByPercent);
        _CantPause = changes._CantPause;
        _skillPlus = changes._skillPlus;
        (_uTransformType, _uTransformID) = (changes._uTransformType, changes._uTransformID);
        _randomStatus = changes._randomStatus;
        _unactiveSkill = changes._unactiveSkill;
    }
}
