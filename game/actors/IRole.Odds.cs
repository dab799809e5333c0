using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public abstract partial class IRole
{
    /// <summary>What it can cast in a fight.</summary>
    protected virtual IEnumerable<Skill> Castable => [];

    /// <summary>For so many seconds it can cast whatever is ready with so much mana.</summary>
    public double CastsFor(int mana) => mana / Math.Max(.001, Castable.Sum(skill => skill._data.GetConsumeMP((int)GetLevel()) / skill.Pause));

    double Critical => 1 + Math.Clamp(_roleAttr.GetVal(eRADuntRate), 0, 1) * (GetHuntAddonPercent() - 1);

    /// <summary>The health that its plain blows take from another in a second, on average.</summary>
    public double BlowsAgainst(IRole other)
    {
        double blow = (_roleAttr.GetVal(eRAAttackMinVal) + _roleAttr.GetVal(eRAAttackMaxVal)) / 2 * Slowness * (1 - other.GetPhysicEscapeHurtRate(this)) * GetDamageRate() * Critical;
        foreach (var element in DamageShares.Elements)
            blow -= other.CalculateElementDamage(this, element, true, 0);
        float hits = Math.Clamp(CommonDefine._fDefaultHitRatePercent + _roleAttr.GetVal(eRAHitRatePercent) - other._roleAttr.GetVal(eRADodgeRating), LeastHitChance, 1);
        return Math.Max(1, blow) * hits * 1000 / GetAttackSpeedMS();
    }

    /// <summary>What its skills take beside that.</summary>
    public double SkillsAgainst(IRole other) => Castable.Sum(skill => (skill.BlowAgainst(other) * Critical + skill.LeftOn(other)) / skill.Pause);

    /// <summary>What its barriers and healing spare it that would lose so much health to another in so many seconds.</summary>
    public double SavedFrom(IRole other, double seconds, double lost) => Castable.Sum(skill => skill.SavedFrom(other, seconds, lost));
}
