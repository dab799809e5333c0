using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public abstract partial class IRole
{
    const float LeastHitChance = .5f, MostPhysicEscape = .95f;

    /// <summary>Whether the next blow is critical or kills at once. Rolled when the attack begins, because its clip shows it.</summary>
    bool _bPhysicAttackDunt, _bSeckill;

    /// <summary>The weapon effect of a critical blow with at least triple damage.</summary>
    public static string s_duntEffect => DataManager.Instance().GetGameConfig()._duntEffect;

    public bool IsPhysicDunt() => _bPhysicAttackDunt;

    public bool IsSeckill() => _bSeckill;

    public bool PreCalculatePhysicDamageDunt()
    {
        int rule = _roleStatus.IsDunt(); // 1 never, 2 always, 0 by chance
        _bPhysicAttackDunt = rule == 2;
        if (rule == 0 && GetAttackTarget() is not null)
        {
            float chance = Math.Min(Math.Max(_roleAttr.GetVal(eRADuntRate), 0), _roleStatus.GetDuntRandomLimit());
            _bPhysicAttackDunt = chance * 100 > GameApplication.Instance.GetRandom().Whole(0, 100);
        }
        return _bPhysicAttackDunt;
    }

    /// <summary>Rolls whether the next blow kills at once, which only statuses make possible: effect 4 of an element. It never happens outside the dungeon or to a boss.</summary>
    public bool PreCalculateSeckill()
    {
        _bSeckill = false;
        if (GetAttackTarget() is not { } target || !GameApplication.Instance.IsInGame || target is Monster { IsBoss: true })
            return false;
        foreach (var element in DamageShares.Elements)
            if (_roleStatus.GetElementDamageEffect(element, effect: 4) is > 0 and var percentPerIntellect && _roleAttr.GetVal(element) > 0
                && GameApplication.Instance.Chance.Between(0, 1) * 100 < percentPerIntellect * GetIntellectVal())
            {
                (_bSeckill, _bPhysicAttackDunt) = (true, false);
                break;
            }
        return _bSeckill;
    }

    /// <summary>The damage factor of a critical blow.</summary>
    public float GetHuntAddonPercent() => Math.Min(CommonDefine._fDefaultHuntPercent + _roleAttr.GetVal(eRAHuntAddonPercent), _roleStatus.GetDuntHurtLimit());

    /// <summary>The share of an attacker's physical damage that this actor's defence removes.</summary>
    public float GetPhysicEscapeHurtRate(IRole from)
    {
        float defence = Math.Max(0, _roleAttr.GetVal(eRADefenseVal) - from._roleAttr.GetVal(eRAPiercingForce));
        return Math.Min(defence / (defence + 200 + 20 * GetLevel()), MostPhysicEscape);
    }

    /// <summary>The share of an element's damage that this actor's defence removes.</summary>
    public float GetElementEscapeHurtRate(eRoleAttr type, IRole? from)
    {
        float defence = Math.Max(0, _roleAttr.GetVal(type - 1)); // in eRoleAttr, the defence against an element stands right before its damage
        float rate = defence / (defence + 330) - (from?._roleStatus.GetIgnoreElementEscapeHurtRate(type) ?? 0);
        return Math.Max(0, Math.Min(rate, GetElementEscapeHurtRateLimit(type)));
    }

    public float GetElementEscapeHurtRateLimit(eRoleAttr type) => _roleStatus.GetElementEscapeHurtRateLimit(type);

    /// <summary>Returns the damage that one of the attacker's elements adds to a blow, as a negative number.</summary>
    /// <param name="enableDefault">True for a plain attack, which always carries the attacker's elements. A skill only does so if a status says so.</param>
    public long CalculateElementDamage(IRole from, eRoleAttr type, bool enableDefault, long blow)
    {
        float escape = GetElementEscapeHurtRate(type, from), value = from._roleAttr.GetVal(type), slow = from.SlowAttackFactor;
        float taken = _roleStatus.GetElementHurtRate(type) + 1 + from._roleStatus.GetElementRate(type);
        if (blow < 0)
        {
            float rate = from._roleStatus.GetElementDamageRate(type); // ten-thousandths of the blow that each point of the element adds
            double grown = rate == 0 ? 0 : (double)blow * rate / 10000 * value - value * slow;
            if (from._roleStatus.GetElementDamageEffect(type, effect: 1) is > 0 and var more)
                grown *= more + 1;
            if (grown != 0)
                return (long)(grown * (1 - escape) * taken);
        }
        return enableDefault ? -(long)((1 - escape) * (value * slow) * taken) : 0;
    }

    /// <summary>Life steal: gives this actor a share of the health that its target has lost.</summary>
    public void DamageToHp(long damage)
    {
        if (damage < 0 && GetHp() > 0 && _roleStatus.GetDamageToHp() is > 0 and var share)
            ShowDamageEffect(AddHp((long)(share * -damage * _roleStatus.GetRecoverHpPer())), DamageKind.Health, critical: false, missed: false, instantKill: false);
    }

    /// <summary>Takes a blow and returns the change in health.</summary>
    public virtual long OnDamage(IRole from, out bool critical, out bool missed, out bool instantKill)
    {
        var hit = new DamageShares { Physic = CalculatePhysicDamage(from, out critical, out missed, out instantKill) };
        if (_roleStatus.IgnoreThisDamage())
            (missed, hit) = (true, default);
        else if (instantKill)
            return OnSeckill(from, hit.Physic, critical);
        else if (!missed)
            foreach (var element in DamageShares.Elements)
                hit[element] = CalculateElementDamage(from, element, enableDefault: true, hit.Physic);

        hit = AdjustHit(hit, from);
        long before = hit.Total;
        hit = hit.PassBarriers(_roleStatus);
        long meant = hit.Total, change = AddHp(meant);
        RecordHit(change);
        bool attackerCanHeal = !from._roleStatus.IsDisableHPRecover();
        if (attackerCanHeal)
            from.DamageToHp(change);
        hit = hit.WithTotal(change);
        if (change < 0)
            ReflectDamage(hit, from, critical, missed);
        if (hit.Physic != 0 || missed)
            ShowDamageEffect(hit.Physic, DamageKind.Physic, critical && hit.Physic != 0, missed, instantKill: false);
        ShowElements(hit, from, attackerCanHeal);
        if (meant > before && !_roleStatus.IsGodStatus() && GetHp() >= 1)
            ShowDamageEffect(meant - before, DamageKind.Absorbed, critical: false, missed: false, instantKill: false);
        from._roleStatus.OnAttackTrigger(eStatusType.eStatusTypeNormalAttack, skillid: 0);
        return change;
    }

    /// <summary>Shows a number over the actor, and adds damage to the actor's totals for this fight.</summary>
    public virtual void ShowDamageEffect(long val, uint kind, bool critical, bool missed, bool instantKill)
    {
        if (val < 0)
            CountLoss(val, kind);
        _numbers.Show(val, kind, critical, missed, instantKill);
    }

    void CountLoss(long val, uint kind)
    {
        switch (kind)
        {
            case (uint)eRAFireDamage:
                _damageFire = More(_damageFire);
                break;
            case (uint)eRAIceDamage:
                _damageIce = More(_damageIce);
                break;
            case (uint)eRAThunderDamage:
                _damageThrunder = More(_damageThrunder);
                break;
            case (uint)eRAToxicDamage:
                _damageToxic = More(_damageToxic);
                break;
            default:
                _damagePhy = More(_damagePhy);
                break;
        }

        long More(long sum) => sum > long.MaxValue + val ? long.MaxValue : sum - val;
    }

    /// <summary>The damage factor for the actor's own attack interval: slower attackers hit harder. Percent bonuses to attack speed don't count.</summary>
    float SlowAttackFactor => _roleAttr._arrAttrVal[(int)eRAAttackSpeedMS] is not 0 and var own ? own / DataManager.Instance().GetGameConfig()._fAttackSpeedBaseMS : 1;

    long CalculatePhysicDamage(IRole from, out bool critical, out bool missed, out bool instantKill)
    {
        (critical, missed, instantKill) = (false, false, false);
        var chance = GameApplication.Instance.Chance;
        float hits = Math.Max(LeastHitChance, CommonDefine._fDefaultHitRatePercent + from._roleAttr.GetVal(eRAHitRatePercent) - _roleAttr.GetVal(eRADodgeRating));
        if (hits * 100 <= chance.Whole(0, 100))
        {
            missed = true;
            return 0;
        }
        critical = from.IsPhysicDunt();
        if (from.IsSeckill())
        {
            instantKill = true;
            return -GetHp();
        }
        float low = from._roleAttr.GetVal(eRAAttackMinVal), high = from._roleAttr.GetVal(eRAAttackMaxVal);
        float raw = chance.Between(Math.Min(low, high), Math.Max(low, high)) * from.SlowAttackFactor;
        float more = critical ? _roleStatus.GetHurtAddonDunt() + 1 + from._roleStatus.GetAddonDunt() : _roleStatus.GetHurtAddonNormal() + 1 + from._roleStatus.GetAddonNormal();
        if (critical)
        {
            raw *= from.GetHuntAddonPercent();
            if (from.GetHuntAddonPercent() >= 3)
                from.ShowWeaponEffect(s_duntEffect, from.GetAnimContinueTime(), _eWeaponEffect.DUNT);
        }
        double damage = (1 - GetPhysicEscapeHurtRate(from)) * (raw * more) * (double)from.GetDamageRate();
        return -(long)Math.Max(1, damage);
    }

    long OnSeckill(IRole from, long all, bool critical)
    {
        long change = AddHp(all);
        ShowDamageEffect(change, DamageKind.SkillOrKill, critical, missed: false, instantKill: true);
        from.DamageToHp(change);
        (_hurtCount, _noHurtTime) = (0, 0);
        ReportDamage(change);
        return change;
    }

    /// <summary>Changes a hit by the statuses of both sides and the kind of fight, before barriers absorb a part of it.</summary>
    internal DamageShares AdjustHit(DamageShares hit, IRole from)
    {
        if (from._roleStatus.GetHpPerToDamPer((float)from.GetHpRate()) is > 0 and var more)
            hit = hit.Times(more + 1);
        if (GameApplication.Instance.Mode == FightMode.Duel)
            hit = hit.Times(DataManager.Instance().GetGameConfig()._pvpDamageRate.data);
        return hit.ScaleDamage(1 + from._roleStatus.GetHitRate() - _roleStatus.GetDamageRate());
    }

    /// <summary>Records a hit on this actor. A hit without damage resets the number of hits in a row.</summary>
    internal void RecordHit(long change)
    {
        ReportDamage(change);
        if (change < 0)
        {
            _hurtCount++;
            _noHurtTime = (float)GameApplication.Instance.Scene.Clock.Now;
            _roleStatus.OnDamage(change);
        }
        else
            _hurtCount = 0;
    }

    /// <summary>Reflects a share of the damage to the attacker, if a status says so.</summary>
    internal void ReflectDamage(DamageShares hit, IRole from, bool critical, bool missed)
    {
        if (_roleStatus.GetHurtBack() is not (> 0 and var share))
            return;
        var back = hit.Times(share);
        if (from.AddHp(back.Total) is not (< 0 and var lost))
            return;
        from.ReportDamage(lost);
        from._roleStatus.OnDamage(lost);
        back = back.WithTotal(lost);
        if (back.Physic != 0)
            from.ShowDamageEffect(back.Physic, DamageKind.Physic, critical, missed, instantKill: false);
        foreach (var element in DamageShares.Elements)
            if (back[element] != 0)
                from.ShowDamageEffect(back[element], (uint)element, critical: false, missed: false, instantKill: false);
    }

    /// <summary>Shows the damage by each element, and gives the attacker the health and mana that it drains with them.</summary>
    /// <param name="critical">The element whose number looks critical; null for none.</param>
    internal void ShowElements(DamageShares hit, IRole from, bool attackerCanHeal, eRoleAttr? critical = null)
    {
        double health = 0, mana = 0; // not long, because their sum could overflow
        foreach (var element in DamageShares.Elements)
            if (hit[element] is var share && share != 0)
            {
                ShowDamageEffect(share, (uint)element, element == critical, missed: false, instantKill: false);
                health += (long)(from._roleStatus.GetElementDamageEffect(element, effect: 2) * -share);
                mana += (long)(from._roleStatus.GetElementDamageEffect(element, effect: 3) * -share);
            }
        if (hit.DominantElement is { } strongest)
            from.ShowElementGlow(strongest);
        float rate = GameApplication.Instance.Mode == FightMode.Duel ? DataManager.Instance().GetGameConfig()._pvpRecoverHpRate.data : 1;
        if (health != 0 && attackerCanHeal && from.GetHp() >= 1)
        {
            long hp = (long)(from._roleStatus.GetRecoverHpPer() * (health * rate));
            from.AddHp(hp);
            from.ShowDamageEffect(hp, DamageKind.Health, critical: false, missed: false, instantKill: false);
        }
        if (mana != 0)
        {
            int mp = (int)(from._roleStatus.GetRecoverMpPer() * (mana * rate));
            from.AddMp(mp);
            from.ShowDamageEffect(mp, DamageKind.Mana, critical: false, missed: false, instantKill: false);
        }
    }

    void ShowElementGlow(eRoleAttr element)
    {
        var config = DataManager.Instance().GetGameConfig();
        var (effect, priority) = element switch
        {
            eRAFireDamage => (config._fireEffect, _eWeaponEffect.ELEMENT_FIRE),
            eRAIceDamage => (config._iceEffect, _eWeaponEffect.ELEMENT_ICE),
            eRAThunderDamage => (config._thunderEffect, _eWeaponEffect.ELEMENT_THUNDER),
            _ => (config._toxicEffect, _eWeaponEffect.ELEMENT_TOXIC),
        };
        ShowWeaponEffect(effect, GetAnimContinueTime(), priority);
    }
}
