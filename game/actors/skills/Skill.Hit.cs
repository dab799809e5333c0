using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public sealed partial class Skill
{
    /// <summary>Called when the blow of the skill lands, on the target or on its whole group. Returns the damage to the last one hit.</summary>
    public long OnSkillAttack(IRole? target, out bool critical, out bool instantKill)
    {
        (critical, instantKill) = (false, false);
        foreach (var (group, count) in _data._szClearGroup)
            owner.GetRoleStatus().RemoveStatusByGroup(group, count);
        if (_data._skillRandom[2] == 0 && !owner.IsRandomReplaceSkill(_data.GetSkillGroundID())) // neither of the two skills that turn into each other
            owner.OnSkillCounter();
        owner._bCantPauseSkill = false;
        if (target is null)
            return 0;

        bool ignored = target.GetRoleStatus().IgnoreThisDamage();
        instantKill = owner.PreCalculateSeckill();
        bool? criticalRoll = null; // one roll for the whole group
        long result = 0;
        for (uint i = 0, count = _data._bAOESkill ? target.GetTeamMemberAmount() : 1; i < count; i++)
        {
            var member = _data._bAOESkill ? target.GetTeamMemberByIdx(i) : target;
            if (member.GetHp() == 0)
                continue;
            result = Strike(member, target, ignored, instantKill, ref criticalRoll);
            ApplyAftereffects(member, ignored);
        }
        critical = criticalRoll == true;
        owner.GetRoleStatus().OnAttackTrigger(eStatusType.eStatusTypeSkillAttack, _id);
        PrepareFollowUp();
        if (_data._uTransformID != 0)
            owner.OnTransform(_data._uTransformType, _data._uTransformID);
        return result;
    }

    /// <summary>Hits one foe, in the same order as <see cref="IRole.OnDamage"/>: damage, barriers, health, what either side regains or reflects. Returns the damage.</summary>
    long Strike(IRole member, IRole target, bool ignored, bool kills, ref bool? criticalRoll)
    {
        long raw = -(long)GetDamage(member, target);
        if (raw >= 0)
            return 0;
        bool canHeal = !owner.GetRoleStatus().IsDisableHPRecover();
        if (kills && !ignored)
            return Kill(member, canHeal);

        criticalRoll ??= _data._dunt >= 1 || owner.PreCalculatePhysicDamageDunt();
        bool heavy = criticalRoll.Value;
        var (targetStatuses, ownerStatuses) = (target.GetRoleStatus(), owner.GetRoleStatus());
        var element = Element;
        float takenBonus = element is not null ? 0 : heavy ? targetStatuses.GetHurtAddonDunt() : targetStatuses.GetHurtAddonNormal(); // physical damage only; for an element this is already included
        float more = heavy ? owner.GetHuntAddonPercent() * (1 + takenBonus + ownerStatuses.GetAddonDunt()) : 1 + takenBonus + ownerStatuses.GetAddonNormal();
        if (heavy && owner.GetHuntAddonPercent() > 3)
            owner.ShowWeaponEffect(IRole.s_duntEffect, owner.GetAnimContinueTime(), _eWeaponEffect.DUNT);
        var hit = member.AdjustHit(ignored ? default : SplitDamage((long)(more * raw), member), owner);
        long before = hit.Total;
        hit = hit.PassBarriers(member.GetRoleStatus());
        long meant = hit.Total;
        if (_data._bPetSkill)
            meant = owner.GetRoleRight().Effect(meant, eAddonEffectType.eAETPetSkillAddDamage);
        long change = member.AddHp(meant);
        member.RecordHit(change);
        if (canHeal)
            owner.DamageToHp(change);
        hit = hit.WithTotal(change);
        if (change < 0)
            member.ReflectDamage(hit, owner, heavy, missed: false);
        long own = element is { } kind ? hit[kind] : hit.Physic;
        if (own != 0 && owner.GetHp() > 0)
        {
            if (canHeal && _data._fDamageRecoveryPercent != 0)
            {
                long heal = (long)(_data._fDamageRecoveryPercent * -own * ownerStatuses.GetRecoverHpPer());
                owner.AddHp(heal);
                owner.ShowDamageEffect(heal, DamageKind.Health, critical: false, missed: false, instantKill: false);
            }
            if (element is null)
                member.ShowDamageEffect(own, DamageKind.SkillOrKill, heavy, missed: false, instantKill: false);
            else
                Impact.Of(member)?.ShowHit(own, DamageKind.SkillOrKill, heavy, missed: false); // shows the hit; the number comes with those of the elements
        }
        member.ShowElements(hit, owner, canHeal, heavy ? element : null);
        if (before < meant && !member.GetRoleStatus().IsGodStatus() && member.GetHp() > 0)
            member.ShowDamageEffect(meant - before, DamageKind.Absorbed, critical: false, missed: false, instantKill: false);
        return -hit.Total;
    }

    /// <summary>Takes all health from a foe and returns how much that was.</summary>
    long Kill(IRole member, bool canHeal)
    {
        long lost = member.AddHp(-member.GetHp());
        member.RecordHit(lost);
        if (canHeal)
            owner.DamageToHp(lost);
        member.ShowDamageEffect(lost, DamageKind.SkillOrKill, critical: false, missed: false, instantKill: true);
        return -lost;
    }

    /// <summary>Splits the blow into physical damage and elements, including those that the caster's statuses add.</summary>
    DamageShares SplitDamage(long blow, IRole member)
    {
        var hit = new DamageShares();
        foreach (var element in DamageShares.Elements)
            hit[element] = member.CalculateElementDamage(owner, element, enableDefault: false, blow);
        if (Element is { } own)
            hit[own] += blow;
        else
            hit.Physic = blow;
        return hit;
    }

    /// <summary>Returns the skill's damage for the current kind of fight.</summary>
    float GetDamage(IRole member, IRole target, bool average = false) =>
        owner.GetDamageRate() * owner.GetRoleRight().Effect((long)GetRawDamage(member, target, average), eAddonEffectType.eAETAddSkillDamagePercent);

    /// <summary>Returns the damage of the first kind that the row defines: an element, a share of the attack, or a share of the maximum health.</summary>
    float GetRawDamage(IRole member, IRole target, bool average)
    {
        var attr = owner.GetAttr();
        if (Element is { } element)
            return (1 - member.GetElementEscapeHurtRate(element, owner)) * (attr.GetVal(element) * Percent(element) + _data._nHpDamage + Blow(_data._fAttackAsElement))
                * (1 + target.GetRoleStatus().GetElementHurtRate(element) + owner.GetRoleStatus().GetElementRate(element));
        return (1 - member.GetPhysicEscapeHurtRate(owner))
            * (_data._fAttackAddonPercent != 0 ? Blow(_data._fAttackAddonPercent) + _data._nHpDamage : _data._hpDamageByOwnerHpRate * owner.GetMaxHp());

        float Blow(float share)
        {
            int least = (int)attr.GetVal(eRAAttackMinVal), most = (int)attr.GetVal(eRAAttackMaxVal);
            return share == 0 ? 0 : share * (average ? (least + most) / 2f : GameApplication.Instance.Chance.Whole(Math.Min(least, most), Math.Max(least, most)));
        }
    }

    /// <summary>The element of the skill; null for physical damage.</summary>
    eRoleAttr? Element
    {
        get
        {
            foreach (var element in DamageShares.Elements)
                if (Percent(element) != 0)
                    return element;
            return null;
        }
    }

    float Percent(eRoleAttr element) => element switch
    {
        eRAFireDamage => _data._fFireDamagePercent,
        eRAIceDamage => _data._fIceDamagePercent,
        eRAThunderDamage => _data._fThunderDamagePercent,
        _ => _data._fToxicDamagePercent,
    };

    /// <summary>Applies what follows the blow, such as statuses.</summary>
    void ApplyAftereffects(IRole member, bool ignored)
    {
        if (_data._statusRecord > 0)
            owner.StatusStackRecover();
        if (ignored)
            owner.ShowDamageEffect(0, DamageKind.Physic, critical: false, missed: true, instantKill: false);
        else
        {
            foreach (var (id, count) in _data._idTargetStatus)
                GiveStatus(member, id, count);
            AddByRight(eAddonEffectType.eAETPetSkillAddTargetStatus, member);
            AddRandom(member);
        }
        member.PlayFX(_data._targetFX, linkpoint: "");
    }

    void AddRandom(IRole member)
    {
        var drawn = WeightedChoice.Draw(_data._randomStatus, static one => one.Weight, GameApplication.Instance.Chance);
        GiveStatus(drawn.ToCaster ? owner : member, drawn.Status, drawn.Copies);
    }

    /// <summary>Gives an actor a status, unless it has just died: its death has already removed the statuses that end with it.</summary>
    void GiveStatus(IRole to, uint status, int copies)
    {
        for (int i = 0; i < copies && to.GetHp() > 0; i++)
            to.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, owner);
    }

    /// <summary>Prepares the next skill in the chain of follow-ups.</summary>
    void PrepareFollowUp()
    {
        var root = _ownSkill ?? this;
        if (_ownSkill is null)
            _plusSkill = null;
        owner.SetSkillPlus(root.GetPlusSkill(next: _ownSkill is not null) is null ? null : root);
    }
}
