namespace Gloamhold;

public sealed partial class SkillData
{
    /// <summary>Returns a copy for <see cref="Add"/>, so that the shared row stays unchanged.</summary>
    public SkillData Copy() => (SkillData)MemberwiseClone();

    /// <summary>Applies the changes that a talent or another advantage makes to this skill: adds the numbers and statuses, and replaces the special effects.</summary>
    /// <param name="keepsSpecialEffects">True for a talent to which the changes pass from the skill that it replaces. It keeps its own special effects.</param>
    public void Add(SkillData other, bool keepsSpecialEffects = false)
    {
        _fCoolTimeSecond += other._fCoolTimeSecond;
        _nMpConsume += other._nMpConsume;
        _nHpDamage += other._nHpDamage;
        _fHpRecoveryByMagicPercent += other._fHpRecoveryByMagicPercent;
        _fDamageRecoveryPercent += other._fDamageRecoveryPercent;
        _fAttackAddonPercent += other._fAttackAddonPercent;
        _fAttackAsElement += other._fAttackAsElement;
        _fFireDamagePercent += other._fFireDamagePercent;
        _fIceDamagePercent += other._fIceDamagePercent;
        _fThunderDamagePercent += other._fThunderDamagePercent;
        _fToxicDamagePercent += other._fToxicDamagePercent;
        _fAIConditionLowHP += other._fAIConditionLowHP;
        _hpDamageByOwnerHpRate += other._hpDamageByOwnerHpRate;
        _mpShieldRate += other._mpShieldRate;
        _mpLimitForbit += other._mpLimitForbit;
        _hpLimitForbit += other._hpLimitForbit;
        _dunt += other._dunt;
        _idSelfStatus = _idSelfStatus.With(other._idSelfStatus);
        _idTargetStatus = _idTargetStatus.With(other._idTargetStatus);
        _szClearGroup = _szClearGroup.With(other._szClearGroup);
        if (keepsSpecialEffects)
            return;
        (_uMagicProtectedByWhat, _fMagicProtectedByPercent) = (other._uMagicProtectedByWhat, other._fMagicProtectedByPercent);
        _CantPause = other._CantPause;
        _skillPlus = other._skillPlus;
        (_uTransformType, _uTransformID) = (other._uTransformType, other._uTransformID);
        _randomStatus = other._randomStatus;
        _unactiveSkill = other._unactiveSkill;
    }
}
