using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public abstract partial class IRole
{
    protected virtual IEnumerable<Skill> CastableSkills => [];

    /// <summary>Returns for how many seconds the mana lasts if the actor casts each skill as soon as it is ready.</summary>
    public double GetCastingSeconds(int mana) => mana / Math.Max(.001, CastableSkills.Sum(skill => skill._data.GetConsumeMP((int)GetLevel()) / skill.CastInterval));

    double CriticalFactor => 1 + Math.Clamp(_roleAttr.GetVal(eRADuntRate), 0, 1) * (GetHuntAddonPercent() - 1);

    /// <summary>Returns the average damage per second of the actor's plain attacks on another actor.</summary>
    public double EstimateAttackDps(IRole other)
    {
        double blow = (_roleAttr.GetVal(eRAAttackMinVal) + _roleAttr.GetVal(eRAAttackMaxVal)) / 2 * SlowAttackFactor * (1 - other.GetPhysicEscapeHurtRate(this)) * GetDamageRate() * CriticalFactor;
        foreach (var element in DamageShares.Elements)
            blow -= other.CalculateElementDamage(this, element, enableDefault: true, blow: 0);
        float hits = Math.Clamp(CommonDefine._fDefaultHitRatePercent + _roleAttr.GetVal(eRAHitRatePercent) - other._roleAttr.GetVal(eRADodgeRating), LeastHitChance, 1);
        return Math.Max(1, blow) * hits * 1000 / GetAttackSpeedMS();
    }

    public double EstimateSkillDps(IRole other) => CastableSkills.Sum(skill => (skill.EstimateBlow(other) * CriticalFactor + skill.EstimateStatusDamage(other)) / skill.CastInterval);

    /// <summary>Returns how much of an expected loss of health the actor's barriers and healing make up for.</summary>
    public double EstimateSavedHealth(IRole other, double seconds, double lost) => CastableSkills.Sum(skill => skill.EstimateSavedHealth(other, seconds, lost));
}
