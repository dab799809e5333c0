using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public abstract partial class IRole
{
    /// <summary>The skills that the actor can cast in a fight.</summary>
    protected virtual IEnumerable<Skill> Castable => [];

    /// <summary>Returns for how many seconds the mana lasts if the actor casts each skill as soon as it is ready.</summary>
    public double CastsFor(int mana) => mana / Math.Max(.001, Castable.Sum(skill => skill._data.GetConsumeMP((int)GetLevel()) / skill.Pause));

    double Critical => 1 + Math.Clamp(_roleAttr.GetVal(eRADuntRate), 0, 1) * (GetHuntAddonPercent() - 1);

    /// <summary>Returns the average damage per second of the actor's plain attacks on another actor.</summary>
    public double BlowsAgainst(IRole other)
    {
        double blow = (_roleAttr.GetVal(eRAAttackMinVal) + _roleAttr.GetVal(eRAAttackMaxVal)) / 2 * Slowness * (1 - other.GetPhysicEscapeHurtRate(this)) * GetDamageRate() * Critical;
        foreach (var element in DamageShares.Elements)
            blow -= other.CalculateElementDamage(this, element, true, 0);
        float hits = Math.Clamp(CommonDefine._fDefaultHitRatePercent + _roleAttr.GetVal(eRAHitRatePercent) - other._roleAttr.GetVal(eRADodgeRating), LeastHitChance, 1);
        return Math.Max(1, blow) * hits * 1000 / GetAttackSpeedMS();
    }

    /// <summary>Returns the average damage per second of the actor's skills on another actor.</summary>
    public double SkillsAgainst(IRole other) => Castable.Sum(skill => (skill.BlowAgainst(other) * Critical + skill.LeftOn(other)) / skill.Pause);

    /// <summary>Returns how much of an expected loss of health the actor's barriers and healing make up for.</summary>
    public double SavedFrom(IRole other, double seconds, double lost) => Castable.Sum(skill => skill.SavedFrom(other, seconds, lost));
}
