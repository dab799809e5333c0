using static Gloamhold.eRoleAttr;
using static Gloamhold.eStatusType;

namespace Gloamhold;

// The sums over all statuses that fights need.
public sealed partial class RoleStatus
{
    public bool IsGodStatus() => Any(static data => data._uType == eStatusTypeGod);

    public bool IsDisableHPRecover() => Any(static data => data._disableHPRecover);

    /// <summary>Rolls whether a hit on the owner has no effect.</summary>
    public bool IgnoreThisDamage() =>
        Sum(static data => data._uType == eStatusTypeIgnoreAttack ? data._fEffectData : 0) is > 0 and var chance && GameApplication.Instance.Chance.Between(0, 1) < chance;

    /// <summary>1 if the owner's blows are never critical, 2 if they always are, 0 if they are rolled.</summary>
    public int IsDunt() => Any(static data => data._allDunt == 1) ? 1 : Any(static data => data._allDunt == 2) ? 2 : 0;

    /// <summary>The share of additional damage that the owner deals.</summary>
    public float GetHitRate() => Sum(static data => data._hitRate);

    /// <summary>The share of damage that the owner is spared.</summary>
    public float GetDamageRate() => Sum(static data => data._damageRate);

    public float GetDamageToHp() => Math.Max(0, Sum(static data => data._damageToHp));

    public float GetHurtAddonNormal() => Sum(static data => data._hurtAddonNormal);

    public float GetHurtAddonDunt() => Sum(static data => data._hurtAddonDunt);

    public float GetAddonNormal() => Sum(static data => data._addonNormal);

    public float GetAddonDunt() => Sum(static data => data._addonDunt);

    public float GetRecoverHpPer() => 1 + Sum(static data => data._recoverHpPer);

    public float GetRecoverMpPer() => 1 + Sum(static data => data._recoverMpPer);

    public float GetHurtBack() => Math.Max(0, Sum(static data => data._fHurtBack));

    /// <summary>The maximum chance of a critical blow.</summary>
    public float GetDuntRandomLimit() => Math.Max(0, .6f + Sum(static data => data._duntRandomLimit));

    /// <summary>The share of additional damage that a wounded actor deals.</summary>
    public float GetHpPerToDamPer(float healthShare)
    {
        float lost = 1 - healthShare, sum = 0;
        if (lost is <= 0 or >= 1)
            return 0;
        foreach (var status in _arrStatusList)
            if (status._data._hpPerToDamPer is { Step: > 0 } pair && lost > pair.Step)
                sum += pair.Rate * (int)(lost / pair.Step);
        return Math.Max(0, sum);
    }

    /// <summary>The maximum damage factor of a critical blow.</summary>
    public float GetDuntHurtLimit()
    {
        float set = 0, limit = 3;
        foreach (var status in _arrStatusList)
        {
            set = Math.Max(set, status._data._duntLimit);
            limit += status._data._duntHurtLimitRate * GetLimitFactor(status._data);
        }
        return set > 0 ? set : limit;
    }

    /// <summary>The maximum share of an element's damage that a defence can remove.</summary>
    public float GetElementEscapeHurtRateLimit(eRoleAttr e)
    {
        float limit = .700001f;
        if (GetElementIndex(e) is >= 0 and var slot)
            foreach (var status in _arrStatusList)
                limit += status._data._elementEscapeHurtLimit[slot] * GetLimitFactor(status._data);
        return Math.Min(1, limit);
    }

    public float GetElementDamageRate(eRoleAttr e) => Sum(e, static data => data._elementDamageAddonRate);

    public float GetIgnoreElementEscapeHurtRate(eRoleAttr e) => Sum(e, static data => data._ignoreElementEscapeHurtRate);

    /// <summary>The share of additional damage that the owner takes from an element.</summary>
    public float GetElementHurtRate(eRoleAttr e) => Sum(e, static data => data._elementHurtAddon);

    /// <summary>The share of additional damage that the owner deals with an element.</summary>
    public float GetElementRate(eRoleAttr e) => Sum(e, static data => data._elementAddon);

    /// <param name="effect">1 more damage, 2 health drained, 3 mana drained, 4 the chance to kill at once.</param>
    public float GetElementDamageEffect(eRoleAttr e, uint effect)
    {
        float sum = 0;
        if (GetElementIndex(e) is >= 0 and var slot)
            foreach (var status in _arrStatusList)
                if (status._data._elementDamageEffect[slot] == effect)
                    sum += status._data._elementDamageEffectRate[slot];
        return sum;
    }

    /// <summary>Tells all statuses that a blow or a skill of the owner has landed.</summary>
    public void OnAttackTrigger(eStatusType type, uint skillid)
    {
        for (int i = 0, count = _arrStatusList.Count; i < count && i < _arrStatusList.Count; i++)
            _arrStatusList[i].OnAttackTrigger(type, skillid);
    }

    /// <summary>Tells all statuses that the owner has taken damage.</summary>
    public void OnDamage(long val)
    {
        for (int i = 0, count = _arrStatusList.Count; val < 0 && i < count && i < _arrStatusList.Count; i++)
            _arrStatusList[i].OnDamage(val);
    }

    float Sum(Func<StatusData, float> part)
    {
        float sum = 0;
        foreach (var status in _arrStatusList)
            sum += part(status._data);
        return sum;
    }

    float Sum(eRoleAttr e, Func<StatusData, float[]> part)
    {
        float sum = 0;
        if (GetElementIndex(e) is >= 0 and var slot)
            foreach (var status in _arrStatusList)
                sum += part(status._data)[slot];
        return sum;
    }

    bool Any(Func<StatusData, bool> condition)
    {
        foreach (var status in _arrStatusList)
            if (condition(status._data))
                return true;
        return false;
    }

    /// <summary>The factor for a status's limits, some of which grow with a primary attribute of the hero.</summary>
    float GetLimitFactor(StatusData data) => data._baseAttrAddonEffectType switch
    {
        0 => 1,
        _ when owner is not IPlayer => 0,
        _ => data.GetMultiplier(owner.GetStrengthVal(), owner.GetAgillityVal(), owner.GetVitalityVal(), owner.GetIntellectVal()),
    };

    /// <summary>The index of an element in the arrays of <see cref="StatusData"/>; -1 for other attributes.</summary>
    static int GetElementIndex(eRoleAttr element) => element switch
    {
        eRAIceDamage => 0,
        eRAFireDamage => 1,
        eRAThunderDamage => 2,
        eRAToxicDamage => 3,
        _ => -1,
    };
}
