using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public sealed partial class Skill
{
    /// <summary>The blow of a skill lands, on one foe or on all that stand with him.</summary>
    /// <returns>What the last one lost.</returns>
    public long OnSkillAttack(IRole? target, out bool bDunt, out bool bSeckill)
    {
        (bDunt, bSeckill) = (false, false);
        foreach (var (group, count) in _data._szClearGroup)
            owner.GetRoleStatus().RemoveStatusByGroup(group, count);
        if (_data._skillRandom[2] == 0 && !owner.IsRandomReplaceSkill(_data.GetSkillGroundID()))
            owner.OnSkillCounter();
        owner._bCantPauseSkill = false;
        if (target is null)
            return 0;

        bool ignored = target.GetRoleStatus().IgnoreThisDamage();
        bSeckill = owner.PreCalculateSeckill();
        bool? critical = null; // one roll for all
        long result = 0;
        for (uint i = 0, count = _data._bAOESkill ? target.GetTeamMemberAmount() : 1; i < count; i++)
        {
            var member = _data._bAOESkill ? target.GetTeamMemberByIdx(i) : target;
            if (member.GetHp() == 0)
                continue; // nobody falls twice
            result = Strike(member, target, ignored, bSeckill, ref critical);
            Leave(member, ignored);
        }
        bDunt = critical == true;
        owner.GetRoleStatus().OnAttackTrigger(eStatusType.eStatusTypeSkillAttack, _id);
        GoOn();
        if (_data._uTransformID != 0)
            owner.OnTransform(_data._uTransformType, _data._uTransformID);
        return result;
    }

    long Strike(IRole member, IRole target, bool ignored, bool kills, ref bool? critical)
    {
        long raw = -(long)(owner.GetDamageRate() * Raw(member, target));
        if (raw >= 0)
            return 0;
        bool regains = !owner.GetRoleStatus().IsDisableHPRecover();
        if (kills && !ignored)
        {
            long health = member.GetHp();
            if (health == 0)
                return 0;
            long lost = member.AddHp(-health);
            member.Suffer(lost, owner);
            if (regains)
                owner.DamageToHp(lost);
            member.ShowDamageEffect(-health, DamageKind.Kill, false, false, true);
            return health;
        }

        critical ??= _data._dunt >= 1 || owner.PreCalculatePhysicDamageDunt();
        bool heavy = critical.Value;
        var (hurt, dealt) = (target.GetRoleStatus(), owner.GetRoleStatus());
        float more = heavy ? owner.GetHuntAddonPercent() * (1 + hurt.GetHurtAddonDunt() + dealt.GetAddonDunt()) : 1 + hurt.GetHurtAddonNormal() + dealt.GetAddonNormal();
        if (heavy && owner.GetHuntAddonPercent() > 3)
            owner.ShowWeaponEffect(IRole.s_duntEffect, owner.GetAnimContinueTime(), _eWeaponEffect.DUNT);
        var hit = new DamageShares { Physic = ignored ? 0 : (long)(more * raw) };
        if (hit.Physic < 0)
            foreach (var element in DamageShares.Elements)
                hit[element] = member.CalculateElementDamage(owner, element, false, hit.Physic);

        hit = member.Weigh(hit, owner);
        long before = hit.Total;
        hit = hit.Through(member.GetRoleStatus());
        long meant = hit.Total;
        if (_data._bPetSkill)
            meant = owner.GetRoleRight().Effect(meant, eAddonEffectType.eAETPetSkillAddDamage);
        long change = member.AddHp(meant);
        member.Suffer(change, owner);
        if (regains)
            owner.DamageToHp(change);
        hit = hit.Sum(change);
        if (change < 0)
            member.StrikeBack(hit, change, owner, heavy, false);
        if (hit.Physic != 0 && owner.GetHp() > 0)
        {
            if (regains && _data._fDamageRecoveryPercent != 0)
            {
                long heal = (long)(_data._fDamageRecoveryPercent * -hit.Physic * dealt.GetRecoverHpPer());
                owner.AddHp(heal);
                owner.ShowDamageEffect(heal, DamageKind.Health, false, false, false);
            }
            member.ShowDamageEffect(hit.Physic, DamageKind.Kill, heavy, false, false);
        }
        member.ShowElements(hit, owner, regains);
        if (before < meant && !member.GetRoleStatus().IsGodStatus() && member.GetHp() > 0)
            member.ShowDamageEffect(meant - before, DamageKind.Absorbed, false, false, false);
        return -hit.Total;
    }

    /// <summary>What the skill is worth against a member, by the first kind of damage that its row names.</summary>
    float Raw(IRole member, IRole target)
    {
        var attr = owner.GetAttr();
        foreach (var element in DamageShares.Elements)
            if (Percent(element) is not 0 and var percent)
                return (1 - member.GetElementEscapeHurtRate(element, owner)) * (attr.GetVal(element) * percent + _data._nHpDamage)
                    * (1 + target.GetRoleStatus().GetElementHurtRate(element) + owner.GetRoleStatus().GetElementRate(element));
        float left = 1 - member.GetPhysicEscapeHurtRate(owner);
        if (_data._fAttackAddonPercent != 0)
        {
            float low = attr.GetVal(eRAAttackMinVal), high = attr.GetVal(eRAAttackMaxVal);
            return left * (_data._fAttackAddonPercent * MathF.Floor(GameApplication.Instance.Chance.Between(Math.Min(low, high), Math.Max(low, high))) + _data._nHpDamage);
        }
        return _data._hpDamageByOwnerHpRate > 0 ? left * (_data._hpDamageByOwnerHpRate * owner.GetMaxHp()) : 0;
    }

    float Percent(eRoleAttr element) => element switch
    {
        eRAFireDamage => _data._fFireDamagePercent,
        eRAIceDamage => _data._fIceDamagePercent,
        eRAThunderDamage => _data._fThunderDamagePercent,
        _ => _data._fToxicDamagePercent,
    };

    /// <summary>What stays after the blow: statuses, an effect, or a beaten foe.</summary>
    void Leave(IRole member, bool ignored)
    {
        if (_data._statusRecord > 0)
            owner.StatusStackRecover();
        if (member.GetHp() == 0)
            owner.OnKillTarget(member);
        if (ignored)
            owner.ShowDamageEffect(0, DamageKind.Physic, false, true, false);
        else
        {
            foreach (var (id, count) in _data._idTargetStatus)
                for (int i = 0; i < count; i++)
                    member.GetRoleStatus().AddStatus(id, 0, true, owner);
            AddByRight(eAddonEffectType.eAETPetSkillAddTargetStatus, member, owner);
            AddRandom(member);
        }
        member.PlayFX(_data._targetFX, "");
    }

    /// <summary>Draws one of the statuses by weight. Each is written "weight_who_status_copies", and who 1 is the caster.</summary>
    void AddRandom(IRole member)
    {
        int total = 0;
        foreach (string entry in _data._randomStatus)
            total += Number(entry, 0);
        int drawn = GameApplication.Instance.Chance.Whole(0, total);
        foreach (string entry in _data._randomStatus)
            if (drawn >= Number(entry, 0))
                drawn -= Number(entry, 0);
            else
            {
                for (int i = 0; i < Number(entry, 3); i++)
                    (Number(entry, 1) == 1 ? owner : member).GetRoleStatus().AddStatus((uint)Number(entry, 2), 0, true, owner);
                return;
            }
    }

    /// <summary>Lets the chain of follow-ups go on.</summary>
    void GoOn()
    {
        var root = _ownSkill ?? this;
        if (_ownSkill is null)
            _plusSkill = null;
        owner.SetSkillPlus(root.GetPlusSkill(_ownSkill is not null) is null ? null : root);
    }

    static int Number(string entry, int part) => entry.Split('_') is var parts && part < parts.Length && int.TryParse(parts[part], out int number) ? number : 0;
}
