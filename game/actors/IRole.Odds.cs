using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public abstract partial class IRole
{
    /// <summary>The health that its plain blows take from another in a second, on average.</summary>
    public double StrengthAgainst(IRole other)
    {
        double blow = (_roleAttr.GetVal(eRAAttackMinVal) + _roleAttr.GetVal(eRAAttackMaxVal)) / 2 * Slowness * (1 - other.GetPhysicEscapeHurtRate(this)) * GetDamageRate();
        blow *= 1 + Math.Clamp(_roleAttr.GetVal(eRADuntRate), 0, 1) * (GetHuntAddonPercent() - 1);
        foreach (var element in DamageShares.Elements)
            blow -= other.CalculateElementDamage(this, element, true, 0);
        float hits = Math.Clamp(CommonDefine._fDefaultHitRatePercent + _roleAttr.GetVal(eRAHitRatePercent) - other._roleAttr.GetVal(eRADodgeRating), LeastHitChance, 1);
        return Math.Max(1, blow) * hits * 1000 / GetAttackSpeedMS();
    }
}
