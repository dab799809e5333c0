/*
 * Checks whether an actor may cast a skill and begins the cast: mana, copying, animation, healing,
 * the caster's own statuses and the cool-down. Cast repeats none of CanCast's checks, so callers
 * must make them first. A copying skill runs Cast again on the skill it copies and returns that
 * one's row, so that the caller can record what was really cast. OnSkillAttack deals the damage
 * later and ends the no-pause state that Cast may set.
 */
namespace Gloamhold;

public sealed partial class Skill
{
    public bool CanCast()
    {
        if (owner.GetHp() == 0 || IsInCoolTime() || IsForbit() || owner.GetMp() < _data.GetConsumeMP((int)owner.GetLevel()))
            return false;
        // For a hero, this answer is final: the health limits below are not checked for a copying
        // skill.
        if (_data._copyLastSkill && owner is IPlayer player)
            return player._playerSkill._idLastSkillCopy != 0;
        // A monster can't copy the copying skill itself; actors that are neither hero nor monster
        // can't copy at all.
        if (_data._copyLastSkill && (owner is not Monster monster || monster._lastSkill == this))
            return false;
        double health = owner.GetHpRate();
        return health >= _data._hpLimitForbit && health >= _data._mpLimitForbit;
    }

    /// <summary>Begins the skill. Its blow lands later, at the time set in the clip. Returns the skill that was actually cast, which can be a copied one.</summary>
    /// <param name="decMp">True to pay mana and start the cool-down; false for copies and follow-ups.</param>
    public SkillData Cast(IRole target, bool decMp)
    {
        if (decMp)
            owner.AddMp(-_data.GetConsumeMP((int)owner.GetLevel()));
        var result = _data;
        owner._bCantPauseSkill = _data._CantPause;
        // The copied skill applies its own healing and statuses first, without mana cost or
        // cool-down. Comparing with this skill prevents endless recursion.
        if (_data._copyLastSkill && FindCopiedSkill() is { } copied && copied != this)
            result = copied.Cast(target, decMp: false);
        owner.ResetRandomSkill(_data.GetSkillGroundID(), GetCoolTime());
        if (_data._castAudioName.Length > 0)
            GameApplication.Instance.Sound.Effects.Play(_data._castAudioName, owner.GetPosition());
        Heal();
        if (_data._skillAnim.Length > 0)
            owner.PlayAnim(_data._skillAnim, ghost: _data._bPetSkill);
        else if (!_data._copyLastSkill)
            owner.PlayAnim("SKILL1", ghost: _data._bPetSkill);
        if (_data._bPetSkill)
            owner.GetCurrentFollowPet()?.PlayAnim("ATTACK");
        owner.PlayFX(_data._selfFX, linkpoint: "");
        foreach (var (id, count) in _data._idSelfStatus)
            for (int i = 0; i < count; i++)
                SetBarrierStrength(owner.GetRoleStatus().AddStatus(id, durationOverride: 0, unsaved: true, owner));
        AddByRight(eAddonEffectType.eAETPetSkillAddSelfStatus, owner);
        // Replaces the common cool-down that UseSkill has just set, even with a shorter one: 0.5
        // overwrites 1. A cool time of 0 leaves it in place.
        if (decMp && GetCoolTime() is > 0 and var seconds)
            _fCoolLeaveTimeSec = seconds;
        owner.ShowWeaponEffect(_data._weaponEffect, owner.GetAnimContinueTime(), _eWeaponEffect.ACTIVE);
        // A root skill drops any pending chain; a follow-up must keep it.
        if (_ownSkill is not null)
            owner.OnFollowUp(this);
        else if (owner.GetSkillPlus() is not null)
            owner.SetSkillPlus(null);
        return result;
    }

    /// <summary>
    /// A hero's copy is looked up by family, so it has the level known now.
    /// </summary>
    Skill? FindCopiedSkill() => owner switch
    {
        IPlayer player when player._playerSkill._idLastSkillCopy is not 0 and var id => player._playerSkill.GetSkillByGroundID(SkillData.GetGroundID(id)),
        Monster monster => monster._lastSkill,
        _ => null,
    };

    /// <summary>The health that the caster gets at once.</summary>
    float Healing => _data._fHpRecoveryByMagicPercent == 0 ? 0
        : (_data._fHpRecoveryByMagicPercent * owner.GetAttr().GetVal(eRoleAttr.eRAMagicVal) + 50) * owner.GetRoleStatus().GetRecoverHpPer();

    /// <summary>
    /// With a share of 0.5, 200 magic and a recovery factor of 1, this heals 0.5 * 200 + 50 = 150.
    /// </summary>
    void Heal()
    {
        if (Healing is not 0 and var heal && owner.AddHp((long)heal) is > 0 and var gained)
            owner.ShowDamageEffect(gained, DamageKind.Health, critical: false, missed: false, instantKill: false);
    }

    /// <summary>The damage that the skill's barrier can absorb; 0 without a barrier.</summary>
    long Barrier => _data._fMagicProtectedByPercent == 0 ? 0 : Status.BarrierOf(owner, _data._uMagicProtectedByWhat, _data._fMagicProtectedByPercent);

    void SetBarrierStrength(Status? status)
    {
        if (status is null)
            return;
        // A damage barrier takes precedence over a mana shield, and starts full.
        if (_data._fMagicProtectedByPercent != 0)
            status._nMagicProtectedVal = status._nMagicProtectedValMax = Barrier;
        else if (_data._mpShieldRate != 0)
            status._fMpShieldVal = _data._mpShieldRate;
    }

    /// <summary>Adds the statuses with which advantages extend a pet skill.</summary>
    void AddByRight(eAddonEffectType type, IRole to)
    {
        if (!_data._bPetSkill)
            return;
        // Each matching advantage adds one copy; its value is the status id.
        foreach (var right in owner.GetRoleRight()._arrRightList)
            if (right._data._type == type)
                GiveStatus(to, (uint)right._data._value, copies: 1);
    }
}
