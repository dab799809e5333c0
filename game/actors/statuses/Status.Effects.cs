/*
 * Applies what a status does to its owner: health and mana changes, freezes, barriers, cooldowns
 * and statuses that it passes on. Begin and Update call EffectOnceTime, at the start or after the
 * delay and then once per loop, so an effect can be applied several times. Changes that must end
 * with the status are added up in fields, from which OnRemoved undoes them. Health effects run
 * through Hurt or Heal, which report a real loss through ReportLoss. OnAttackTrigger and Finish
 * instead react to blows and to the end of the status.
 */
using static Gloamhold.eStatusType;

namespace Gloamhold;

public sealed partial class Status
{
    void EffectOnceTime()
    {
        float amount = _data._fEffectData;
        switch (_data._uType)
        {
            case eStatusTypeContinueDecHp:
                Hurt((long)ToAmount(amount, owner.GetMaxHp()));
                break;
            // The condition covers both types. With a base value of 0 neither costs health.
            case eStatusTypeContineDecHpByAttack or eStatusTypeContinueDecHpByToxic when _uDecHPBaseVal > 0:
                Hurt((long)(amount * _uDecHPBaseVal));
                break;
            case eStatusTypeContinueAddHp:
                Heal((long)ToAmount(amount, owner.GetMaxHp()));
                break;
            case eStatusTypeContinueDecMp:
                owner.AddMp(-(int)ToAmount(amount, owner.GetMaxMp()));
                break;
            case eStatusTypeContinueAddMp:
                owner.AddMp((int)ToAmount(amount, owner.GetMaxMp()));
                break;
            case eStatusTypeCannotFighting:
                // Counts only the freezes that OnFreeze confirmed, because OnRemoved calls
                // OnFreeze(false) once for each.
                _freezeCount += owner.OnFreeze(true) ? 1 : 0;
                break;
            case eStatusTypeContinueDecHpByElement:
                HurtByElement((long)ToAmount(amount, owner.GetMaxHp()));
                break;
            case eStatusTypeAddStatus:
                owner.GetRoleStatus().AddStatusDelay(_data._uEffectData, owner);
                break;
            case >= eStatusTypeMagicProtectedPhy and <= eStatusTypeMagicProtectedToxic:
                // Each application refills the barrier, so UnpackFromJsonData puts the saved rest
                // back after Begin.
                _nMagicProtectedVal = _nMagicProtectedValMax = Barrier();
                break;
            case eStatusTypeMainSkillCDAddon:
                owner._fMainSkillCDAddon += amount;
                _addedCoolDown += amount;
                break;
            case eStatusTypeForbitSkill:
                foreach (uint skill in _data.EffectIds)
                    owner.OnSkillForbit(skill, true);
                // Repeated effects add the same ids again, so that OnRemoved releases each skill
                // as often as it was forbidden.
                _forbiddenSkills.AddRange(_data.EffectIds);
                break;
        }
        ShowEffect(_data._continueFX);
        if (_data._scaleObject != 0)
        {
            owner.OnScaleObject(_data._scaleObject);
            _addedScale += _data._scaleObject;
        }
    }

    /// <summary>Counts a blow or a skill of the owner, and rolls at intervals whether it triggers other statuses.</summary>
    public void OnAttackTrigger(eStatusType type, uint skillid)
    {
        // A skill counts only if the row lists its id or 0, which stands for any skill. Other
        // types ignore the id.
        if (_data._uType != type || type == eStatusTypeSkillAttack && !_data._triggerSkill.AsSpan().ContainsAny(0u, skillid))
            return;
        // With an interval of 3, two calls only count and the third rolls. The count restarts even
        // if the roll fails.
        if (++_triggerCount < _data._triggerInterval)
            return;
        _triggerCount = 0;
        if (GameApplication.Instance.Chance.Between(0, 1) >= _data._triggerRate)
            return;
        var target = _data._triggerTarget switch { 1 => owner, 2 => owner.GetAttackTarget(), _ => null };
        if (target is null || target.GetHp() == 0)
            return;
        foreach (uint id in _data.EffectIds)
            target.GetRoleStatus().AddStatusDelay(id, target == owner ? null : owner);
    }

    /// <summary>Applies the final effect, when the time is up or the barrier breaks.</summary>
    /// <param name="kind">1 changes the owner's health, 2 that of his target; 3 gives the owner a status, 4 his target.</param>
    internal void Finish(uint kind, string value, bool natural)
    {
        // Kinds 2 and 4 do nothing if the owner has no target.
        if (kind is 0 or > 4 || (kind is 2 or 4 ? owner.GetAttackTarget() : owner) is not { } target)
            return;
        if (kind > 2)
        {
            uint id = RecordCells.UintOr0(value);
            var caster = kind == 4 ? owner : null;
            if (natural)
                target.GetRoleStatus().AddStatusDelay(id, caster);
            else
                target.GetRoleStatus().AddStatus(id, durationOverride: 0, unsaved: false, caster);
            return;
        }
        if (target.GetHp() <= 0)
            return;
        // The value is a signed share of maximum health: -0.25 of 400 takes 100.
        long hp = (long)(RecordCells.FloatOr0(value) * target.GetMaxHp()), change = target.AddHp(hp);
        target.ShowDamageEffect(hp, DamageKind.Physic, critical: false, missed: false, instantKill: false);
        if (natural)
            ReportLoss(target, change);
    }

    /// <summary>
    /// OnDecHp takes and returns negative numbers; its result is what still reaches the owner.
    /// </summary>
    void Hurt(long damage) => Hurt(damage, owner.GetRoleStatus().OnDecHp(-damage), DamageKind.Status);

    void HurtByElement(long damage)
    {
        // The element is drawn once and saved, so all later effects keep it.
        if (_elementType == 0)
            _elementType = DamageShares.Elements[GameApplication.Instance.Chance.Whole(0, DamageShares.Elements.Length)];
        // At an escape rate of 0.25, 100 damage leaves -75, and the overload shows 25 as absorbed.
        Hurt(damage, (long)((1 - owner.GetElementEscapeHurtRate(_elementType, from: null)) * -damage), (uint)_elementType);
    }

    /// <param name="left">The damage that the owner's defence lets through, as a negative number.</param>
    void Hurt(long damage, long left, uint kind)
    {
        if (left != 0 && owner.GetHp() > 0)
        {
            long change = owner.AddHp(left);
            owner.ShowDamageEffect(left, kind, critical: false, missed: false, instantKill: false);
            ReportLoss(owner, change);
        }
        // left is negative, so the sum is the part that was held back.
        if (left + damage > 0)
            owner.ShowDamageEffect(left + damage, DamageKind.Absorbed, critical: false, missed: false, instantKill: false);
    }

    void Heal(long health)
    {
        if (owner.GetHp() < 1)
            return;
        // A negative result lowers health, and ReportLoss then treats it as damage.
        long change = owner.AddHp((long)(health * owner.GetRoleStatus().GetRecoverHpPer()));
        if (change > 0)
            owner.ShowDamageEffect(change, _id, critical: false, missed: false, instantKill: false);
        ReportLoss(owner, change);
    }

    // "3_0.12" means 12 % of the maximum health.
    long Barrier()
    {
        var (what, share) = RecordCells.ShareOr0(_data._strEffectData);
        // "3_0.12" with 1000 maximum health gives 0.12 * 1000 + 100 = 220.
        return BarrierOf(owner, what, share);
    }

    /// <summary>The damage that a barrier can absorb: 100 plus a share of the caster's magic (1), attack (2), maximum health (3) or maximum mana (4).</summary>
    internal static long BarrierOf(IRole caster, uint what, float share) => what switch
    {
        1 => (long)(share * caster.GetAttr().GetVal(eRoleAttr.eRAMagicVal) + 100),
        2 => (long)(share * caster.GetAttr().GetVal(eRoleAttr.eRAAttackVal) + 100),
        3 => (long)(share * caster.GetMaxHp() + 100),
        4 => (long)(share * caster.GetMaxMp() + 100),
        _ => 0,
    };

    /// <summary>
    /// Below 1 the amount is a share, so 0.25 of 800 is 200, but 1 is a single point. Negative
    /// amounts are shares too.
    /// </summary>
    static float ToAmount(float amount, float all) => amount < 1 ? amount * all : amount;

    static void ReportLoss(IRole role, long change)
    {
        if (change >= 0)
            return;
        role.ReportDamage(change);
        role.GetRoleStatus().OnDamage(change);
    }
}
